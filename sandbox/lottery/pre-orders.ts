/*
 * Serves the calls with which a customer lists, makes, cancels and changes lottery entries. Each
 * call finds the account through customerOf and looks for entries only there, and toPreOrder
 * shapes the answer. A new entry passes all checks of readEntry before it is added to the account.
 * From then on, cancelling it or changing its card is possible only while its status is NEW, and
 * the draw itself happens in settleLotteries.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type {
  AccessibilityRequest,
  CreditCard,
  PreOrder,
  PreOrderListResponse,
} from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import type { Account } from '../account/accounts.ts';
import { checkCustomerValues } from '../booking/check-out.ts';
import { findDate } from '../catalogue/events.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { LotteryPrice, LotteryTerms } from '../season/lotteries.ts';
import { canBeEntered, rareTerms, termsByArea, toPreOrderType, usualTerms } from '../season/lotteries.ts';
import { toPerformance } from '../season/records/performances.ts';
import { Fault, invalid, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { languageOf, listOf, oneOf, optional, readBody, record, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { lotteryAccess } from './access.ts';
import { lotteryTime } from './draws.ts';
import type { LotteryEntry } from './entries.ts';
import { toPreOrder } from './to-pre-order.ts';

const { New, Cancelled } = PreOrderStatus;

const MINUTE_MS = 60_000;

/** Entries in ticket lotteries. */
export function preOrderCalls(state: State): Hono {
  function findEntry(c: Context): LotteryEntry {
    const id = wholeNumber(c.req.param(), 'id');
    const entry = customerOf(state, c).lotteryEntries?.find((each) => each.id === id);
    if (!entry) throw notFound(`You have no lottery entry ${id}.`);
    return entry;
  }

  /** Nothing can be changed any more once the draw has begun. */
  function findOpenEntry(c: Context): LotteryEntry {
    const entry = findEntry(c);
    if (entry.status !== New) throw new Fault(400, 'PROCESSING_DATE_INVALID', 'The draw has begun.');
    return entry;
  }

  // The account is looked up again for each answer, and toPreOrder reads its bookings then, so
  // changes made earlier in the call are included.
  const answer = (c: Context, entry: LotteryEntry) =>
    c.json<PreOrder>(toPreOrder(state, c, customerOf(state, c))(entry));

  return new Hono()
    .get('/preorders', (c) => {
      const account = customerOf(state, c);
      return c.json<PreOrderListResponse>({
        preOrders: (account.lotteryEntries ?? []).map(toPreOrder(state, c, account)),
        preOrderTypes: [usualTerms, rareTerms, termsByArea].map((terms) =>
          toPreOrderType(terms, languageOf(c)),
        ),
      });
    })
    .get('/preorders/:id', (c) => answer(c, findEntry(c)))
    .post('/preorders', async (c) => {
      const account = customerOf(state, c);
      // The body is read before readEntry starts. From its checks to the new list below nothing is
      // awaited, so no other request can slip in between and enter the same lottery twice.
      const entry = readEntry(state, c, account, await readBody(c));
      account.lotteryEntries = [...(account.lotteryEntries ?? []), entry];
      return answer(c, entry);
    })
    .delete('/preorders/:id', (c) => {
      // The entry stays in the list as cancelled. It no longer counts as running, which makes room
      // under the maximum for another one.
      findOpenEntry(c).status = Cancelled;
      return c.body(null, 204);
    })
    .put('/preorders/:id/addautopayment', async (c) => {
      const entry = findOpenEntry(c);
      const body = await readBody(c);
      oneOf({ StripeCC: PaymentProcessingType.StripeCC })(body, 'paymentProcessingType');
      // Replaces a card that was given before. If the card isn't found, the error comes before the
      // assignment and the entry keeps the old one.
      entry.card = findCard(customerOf(state, c), record(body, 'creditCardInfo'));
      return answer(c, entry);
    })
    .put('/preorders/:id/removeautopayment', (c) => {
      const entry = findOpenEntry(c);
      entry.card = undefined;
      return answer(c, entry);
    });
}

/**
 * Checks go from the date to the customer to the cart, and the first that fails is the one
 * reported. Nothing is stored here, so a refused entry leaves no trace.
 */
function readEntry(state: State, c: Context, account: Account, body: Fields): LotteryEntry {
  const date = findDate(state, text(body, 'performanceId'));
  const { lottery, production } = date;
  // The time of the lotteries, not the clock, so that a lottery also closes when a journey has set
  // it forward.
  const now = lotteryTime(state);
  if (!lottery || !canBeEntered(lottery, now)) {
    throw new Fault(400, 'PROCESSING_DATE_INVALID', 'This lottery takes no entries now.');
  }
  const refusal = lotteryAccess(account, toPerformance(date, languageOf(c)))?.preOrderNotAvailableError;
  if (refusal) throw new Fault(400, refusal, 'You can’t enter this lottery.');
  checkCustomerValues(account, production);

  // A price is taken from the terms of the lottery, never from the request, which only picks one
  // by label and amount.
  const items = listOf(record)(body, 'items').map((item) => findPrice(lottery.terms, item, languageOf(c)));
  if (items.length < 1 || items.length > lottery.terms.maxTickets) {
    throw invalid(`An entry is for 1 to ${lottery.terms.maxTickets} tickets.`);
  }
  const card = optional(record, body, 'providedCreditCard');
  const request = optional(record, body, 'accessibilityRequest');
  // Ids are counted over all accounts, because pay makes the number of an order from them: entry
  // 610 becomes order 8610, and a shared id would give two customers the same one.
  const earlier = [...state.accounts.values()].flatMap(({ lotteryEntries = [] }) => lotteryEntries);
  // A lottery with a fixed outcome draws a minute from now, any other at its own time.
  return {
    id: 1 + Math.max(...earlier.map(({ id }) => id)),
    date,
    status: New,
    items,
    accessibilityRequest: request && readRequest(request, items.length),
    card: card && findCard(account, card),
    drawnAt: lottery.outcome ? now + MINUTE_MS : lottery.draw.toMillis(),
  };
}

/** Its label tells a price from another one of the same amount. */
function findPrice({ prices }: LotteryTerms, wanted: Fields, language: Language): LotteryPrice {
  const [label, amount] = [text(wanted, 'label'), wanted['selectedPriceBrutto']];
  // The amount must be the same number, as "19" in quotes doesn't match 19. The label is compared
  // in the language of the request, so it has to be sent as that language shows it.
  const price = prices.find((each) => each.price === amount && inLanguage(each.label, language) === label);
  if (!price) throw notFound(`This lottery has no price "${label}" of ${String(amount)}.`);
  return price;
}

function readRequest(request: Fields, tickets: number): AccessibilityRequest {
  const numberOfWheelchairSeats = wholeNumber(request, 'numberOfWheelchairSeats');
  const numberOfADANonWheelchairSeats = wholeNumber(request, 'numberOfADANonWheelchairSeats');
  // Both kinds of seats count together: with two tickets, one of each is accepted, but two and one
  // are not.
  if (numberOfWheelchairSeats + numberOfADANonWheelchairSeats > tickets) {
    throw invalid('There are more wheelchairs than tickets.');
  }
  const comment = optional(text, request, 'comment') ?? '';
  return { comment, numberOfWheelchairSeats, numberOfADANonWheelchairSeats };
}

function findCard({ cards = [] }: Account, wanted: Fields): CreditCard {
  const id = wholeNumber(wanted, 'id');
  // A card that is no longer active is treated like one that the customer doesn't have.
  const card = cards.find((each) => each.id === id && each.paymentInfoState === 'ACTIVE');
  if (!card) throw notFound(`You have no card ${id} that is still good.`);
  return card;
}
