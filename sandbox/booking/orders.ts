/*
 * Takes an order from the request to its end. Starting one reads it, stores it in the shared state
 * and then refuses it, runs it at once or leaves it waiting for the customer, depending on its
 * card, amount and payment method. A waiting order moves on when a later call here, or a
 * provider's page, passes it to approve or cancel. The state of an order can be asked for in
 * between, and the lookups search the orders of the calling customer.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import type {
  BluecodeCancellation,
  Contribution,
  OrderProgress,
  PaymentCancellation,
  PaymentConfirmationResponse,
  QueryResult,
  StartOrderResponse,
} from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { inLanguage } from '../season/language.ts';
import { Fault, notFound } from '../server/errors.ts';
import { languageOf, readBody, readQuery, text, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { outcomeOf } from './card-outcomes.ts';
import { readOrder } from './order-request.ts';
import type { Order } from './order-run.ts';
import { approve, cancel, ordersOf, progressOf, refuse, run } from './order-run.ts';
import { pagePathOf } from './provider-pages.ts';

const { PP, Sofort, StripeSofort, PayoneBluecode, PaypalImmediateCapture, StripeApplePay, StripeGooglePay } =
  PaymentProcessingType;

/** Buys what lies in the cart. */
export function orderCalls(state: State): Hono {
  /** Finds an order by its own id, or by the one that a provider has for the payment. */
  function findOrder(c: Context, id: string): Order {
    // Ids in a path are strings, so the numeric id is compared as text. The search covers the
    // caller's own orders, so somebody else's id ends in the same "not found" as an unknown one.
    const order = ordersOf(state, customerOf(state, c)).find(
      (each) => String(each.id) === id || each.transactionId === id,
    );
    if (!order) throw notFound(`You have no order ${id}.`);
    return order;
  }

  function approveOnly(methods: PaymentProcessingType[], order: Order): void {
    // The method is checked first, so approve isn't called for an order that is paid in another
    // way.
    if (!methods.includes(order.paymentProcessingType) || !approve(state, order)) {
      throw new Fault(400, 'approve_with_id', 'There is nothing to approve.');
    }
  }

  return new Hono()
    .post('/booking/startorder', async (c) => {
      const body = await readBody(c);
      const others = ordersOf(state, customerOf(state, c));
      // An order with a purchase blocks a new one, while orders without a purchase are cancelled
      // further down.
      if (others.some(({ purchase }) => purchase)) {
        throw new Fault(400, 'ConcurrentBookingException', 'Another order of yours is still running.');
      }
      // Reading comes before cancelling: if the request is invalid and this throws, the earlier
      // orders stay as they were.
      const order = readOrder(state, c, body);
      // The customer has left a provider's page without paying.
      others.forEach(cancel);
      // Stored before the outcome is known, so that a refused order can be found by its id as
      // well.
      state.orders.set(order.id, order);
      // A refusal travels in a normal answer next to the order id, not as a thrown fault.
      const { refusal } = outcomeOf(order.card);
      if (refusal) {
        refuse(order);
        return c.json<StartOrderResponse>({ orderId: order.id, ...refusal });
      }
      // Without a request there is nothing to wait for, so the order runs now. Otherwise it stays
      // put until the customer approves or cancels. The progress is read after this, so the answer
      // includes what run has changed.
      const request = requestToCustomer(order, c);
      if (!request) run(state, order);
      return c.json<StartOrderResponse>({ orderId: order.id, state: progressOf(order), ...request });
    })
    .get('/booking/reservation/:id', (c) =>
      c.json<OrderProgress>({ currentProcessState: progressOf(findOrder(c, c.req.param('id'))) }),
    )
    .post('/payment/confirm', async (c) => {
      const body = await readBody(c);
      const order = findOrder(c, text(body, 'paymentIntent'));
      // The payment intent finds the order, and the id in the body must belong to the same one.
      if (order.id !== wholeNumber(body, 'id')) throw notFound('This payment is for another order.');
      return c.json<PaymentConfirmationResponse>(
        approve(state, order) ? {} : { errorCode: 'payment_intent_authentication_failure' },
      );
    })
    .post('/paypal/approve/:id', (c) => {
      approveOnly([PaypalImmediateCapture], findOrder(c, c.req.param('id')));
      return c.body(null, 204);
    })
    .post('/payment/approve/:id', (c) => {
      approveOnly([StripeApplePay, StripeGooglePay], findOrder(c, c.req.param('id')));
      return c.body(null, 204);
    })
    .post('/payment/cancel/:id', (c) => {
      // An order that can't be cancelled any more still gets a normal answer, with an error code
      // and this text in the customer's language.
      const customerMessage = inLanguage(tooLate, languageOf(c));
      return c.json<PaymentCancellation>(
        cancel(findOrder(c, c.req.param('id'))) ? {} : { errorCode: 'TOOLATE', customerMessage },
      );
    })
    .post('/payone/bluecode/cancel', (c) =>
      c.json<BluecodeCancellation>({ cancelled: cancel(findOrder(c, text(readQuery(c), 'orderId'))) }),
    )
    .get('/order/contributions', (c) => {
      const { contributions = [] } = customerOf(state, c);
      return c.json<QueryResult<Contribution>>(pageOf(c, contributions, (contribution) => contribution));
    });
}

const tooLate = {
  de: 'Die Buchung kann nicht mehr abgebrochen werden.',
  en: 'The booking can no longer be cancelled.',
};

/** What the customer has to agree to at a provider, unless credits have paid for everything. */
function requestToCustomer(order: Order, c: Context): StartOrderResponse | undefined {
  const { totalAmount, paymentProcessingType, transactionId, card } = order;
  // A total of 0 skips every method below, so even a PayPal order runs without a redirect.
  if (!totalAmount) return undefined;
  const stripeClientSecret = `${transactionId}_secret_${randomUUID()}`;
  switch (paymentProcessingType) {
    case PP:
    case Sofort:
    case StripeSofort:
    case PayoneBluecode:
      // The path starts with a slash, so it replaces the whole path of the request and keeps its
      // scheme, host and port.
      return { redirectUrl: new URL(pagePathOf(order), c.req.url).href };
    case PaypalImmediateCapture:
      return { externalTransactionId: transactionId };
    case StripeApplePay:
    case StripeGooglePay:
      return { externalTransactionId: transactionId, stripeClientSecret };
    default:
      // Other methods depend on the card: one whose bank asks back yields a client secret to
      // confirm with, and any other yields nothing, which lets the order run at once.
      return outcomeOf(card).asksBank ? { stripeStatus: 'requires_action', stripeClientSecret } : undefined;
  }
}
