import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { apiErrorOf, isLost } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { NetworkPort } from '@app/core/platform/network.port';
import type {
  ApiError,
  OrderProcessState,
  OrderReminder,
  OrderRequest,
  PaymentInfo,
} from '@app/core/records';
import { isMembership } from '@app/core/records';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { CartCheckService, TAKEN_OUT } from './cart-check.service';
import { injectInsist } from './insist';
import type { OrderAttempt, StartedOrderReminder } from './order-memory';
import { hasStarted, isFor, isUnanswered, waitsFor } from './order-memory';
import { ANSWER_LOST, hasFailed, isPaid } from './order-progress/progress-view';
import { injectIsRefused, isOverrun } from './payment-refusal';
import { PaymentService } from './payment.service';
import { WALLETS } from './purchase.service';
import { identityOf } from './same-cart';
import { loadThanks } from './steps-after-progress';

const actions = PaymentActions;

const CONCURRENT = 'ConcurrentBookingException';

/** What an order is refused with when there is nothing to buy, maybe as it has been bought a moment ago. */
const CART_IS_GONE = ['EMPTYCART', 'INVALIDITEM', 'SEATNOTAVAILABLE'];

const CART_HAS_CHANGED = AlertActions.create({
  options: { header: 'payment.cart.changed', message: 'payment.cart.check', buttons: ['OK'] },
});

const TOO_LATE_FOR_WINNER = AlertActions.create({
  options: { message: 'lottery-ticket-list.payment-too-late', buttons: ['OK'] },
});

/** Sends an order, if its cart is still there and unpaid. Otherwise it says what stands in the way. */
@Injectable({ providedIn: 'root' })
export class OrderStartService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly rollbar = inject(rollbar);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly network = inject(NetworkPort);
  private readonly paymentService = inject(PaymentService);
  private readonly cartCheck = inject(CartCheckService);
  private readonly insist = injectInsist();
  private readonly isRefused = injectIsRefused();

  private starting?: StartingOrder;
  /** The cart of the last order that was sent, once its start has ended. */
  private lastCart?: unknown;

  /** An order is on its way, and the back end hasn't answered yet. */
  get isStarting(): boolean {
    return !!this.starting;
  }

  /**
   * Starts one order at a time. While one that was sent waits for its answer, another one is refused. One that has yet
   * to be sent gives way to the order of another cart: the customer has left its payment.
   */
  async start(request: OrderStart, paymentInfo: PaymentInfo): Promise<Action[]> {
    const { starting } = this;
    // The second of two taps.
    if (starting?.paymentInfo.reservation === paymentInfo.reservation) return [];
    if (starting?.isSent) return [actions.handleError({ error: CONCURRENT })];
    const order: StartingOrder = { paymentInfo, isSent: false };
    this.starting = order;
    try {
      return await this.order(request, order);
    } finally {
      if (order.isSent) this.lastCart = identityOf(paymentInfo);
      if (this.starting === order) this.starting = undefined;
    }
  }

  private async order(
    { orderRequest, paymentProcessingType, resolve }: OrderStart,
    order: StartingOrder,
  ): Promise<Action[]> {
    const { paymentInfo } = order;
    // Once the order runs, its progress and the thanks have to be shown, whatever the network does then.
    await Promise.all([import('./order-progress/order-progress.component'), loadThanks(paymentInfo)]);

    const earlier = await this.paymentService.getOrderReminder();
    let mayBeBought = !!earlier && isUnanswered(earlier) && isFor(paymentInfo, earlier);
    try {
      const running = await this.findRunningOrder(paymentInfo, earlier);
      if (running) return [actions.openOrderProgressModal(running)];
    } catch {
      // No order has been sent, and the earlier one stays remembered.
      if (!earlier?.hasTurnedAway) return [actions.handleError({ error: ANSWER_LOST })];
      // The customer wants to pay in another way. The back end is asked for the cart next.
      mayBeBought = true;
    }

    let cart: PaymentInfo | undefined;
    let doubt: unknown;
    try {
      cart = await this.cartCheck.confirm(paymentInfo, CART_HAS_CHANGED);
    } catch (error) {
      // An order that waited for the customer at a provider may have been paid just now.
      const paid = await this.findRunningOrder(paymentInfo, earlier).catch(() => undefined);
      if (paid) return [actions.openOrderProgressModal(paid)];
      const isOffline = isLost(error) && !(await this.network.getStatus()).connected;
      // A membership may still be on sale beside the cart that the answer speaks of.
      const isTakenOut = error === TAKEN_OUT && !isMembership(paymentInfo.eventInfo);
      if (isOffline || isTakenOut) return [this.explainMissingCart(error, paymentInfo, mayBeBought)];
      // The question was only a precaution. The order itself tells whether the cart can be had.
      doubt = error;
      cart = this.cartCheck.isOpen(paymentInfo) ? paymentInfo : undefined;
    }
    if (this.starting !== order) return [];
    if (!cart) {
      await this.loadingProvider.dismiss();
      return [];
    }
    // A credit or a donation that was on its way has changed the sum since the customer agreed to it.
    if (this.read(PaymentSelectors.selectAmountToPay) !== orderRequest.totalAmount) {
      void this.loadingProvider.dismiss();
      return [CART_HAS_CHANGED];
    }

    order.isSent = true;
    // From now on the seats are the order's. Whoever returns to the plan below sees there what they still hold.
    const performanceId = paymentInfo.eventInfo?.selectedPerformance?.id;
    if (performanceId) this.store.dispatch(PerformanceReservationActions.reset({ performanceId }));
    // If the app is closed before the answer, its next start tells what has become of the order.
    const attempt = { paymentInfo, paymentProcessingType };
    void this.paymentService.rememberOrderAttempt({ ...attempt, status: 'sent' });
    try {
      const { reservationKey, currency = orderRequest.currency } = cart;
      const order$ = this.paymentService.startOrderRequest$({ ...orderRequest, reservationKey, currency });
      const answer = await firstValueFrom(order$);
      const { errorCode = '' } = answer;
      // Credits or a wallet pay without the page of a provider, even if there is one.
      const needsPage = orderRequest.totalAmount > 0 && !WALLETS[paymentProcessingType.type];
      const response = needsPage ? answer : { ...answer, redirectUrl: undefined };
      if (CART_IS_GONE.includes(errorCode)) throw refusalFor(errorCode);
      if (!errorCode) resolve?.(response.externalTransactionId);
      return [
        actions.startOrderRequestSuccess({ orderRequest, response, ...attempt }),
        ...markCardAsUsed(orderRequest),
      ];
    } catch (error) {
      return this.explainFailure(error, { orderRequest, attempt, earlier, mayBeBought, doubt });
    }
  }

  /**
   * Finds an order for the same cart that the app has lost sight of: another one would be refused, or paid as well. One
   * that waits for a provider whose page was closed doesn't count. Fails when nobody can tell.
   */
  private async findRunningOrder(
    cart: PaymentInfo,
    reminder: OrderReminder | undefined,
  ): Promise<StartedOrderReminder | undefined> {
    if (!hasStarted(reminder) || !isFor(cart, reminder)) return undefined;
    const state = await this.findOpenState(cart, reminder);
    const obstacle = state && waitsFor(reminder, state);
    if (obstacle === 'consent') this.insist(this.paymentService.repeatConsent$(reminder));
    return state && obstacle !== 'customer' ? reminder : undefined;
  }

  /** Where an order stands. Undefined when it is over: it has failed, or has bought an earlier cart that looked the same. */
  private async findOpenState(
    cart: PaymentInfo,
    { response }: StartedOrderReminder,
  ): Promise<OrderProcessState | undefined> {
    const state = await firstValueFrom(this.paymentService.findOrderState$(response.orderId!));
    // Its e-mail may have failed, but what is paid is not paid again.
    const isOver = !state || (isPaid(state) ? this.lastCart !== identityOf(cart) : hasFailed(state));
    return isOver ? undefined : state;
  }

  /** Says why an order has not been taken, or that nobody knows. */
  private async explainFailure(error: unknown, order: SentOrder): Promise<Action[]> {
    const { attempt, mayBeBought, doubt } = order;
    const { paymentInfo } = attempt;
    const { errorStatusLabel } = apiErrorOf(error);
    if (errorStatusLabel === CONCURRENT) return [await this.explainConcurrence(error, order)];
    if (await this.mayHaveGoneThrough(error, order)) {
      // The customer is told here. The tickets are looked for when they leave the payment.
      await this.paymentService.rememberOrderAttempt({ ...attempt, status: 'lost' });
      return [actions.handleError({ error: ANSWER_LOST })];
    }
    await this.paymentService.giveUpOrder();
    return [
      doubt || isTooLate(paymentInfo)
        ? this.explainMissingCart(error, paymentInfo, mayBeBought)
        : actions.handleError({ error }),
      // Another purchase may have spent them.
      ...(this.read(CreditsSelectors.selectSelectedCredits).size ? [CreditsActions.fetch()] : []),
    ];
  }

  /**
   * Another order is running, the one before or this very one: when the connection breaks, a browser sends an order again
   * by itself.
   */
  private async explainConcurrence(error: unknown, order: SentOrder): Promise<Action> {
    const { attempt, earlier } = order;
    const { paymentProcessingType, totalAmount, reservationKey } = order.orderRequest;
    this.rollbar.error(CONCURRENT, { paymentProcessingType, totalAmount, reservationKey });
    const { paymentInfo } = attempt;
    const isBlocked = hasStarted(earlier) && (await this.isInTheWay(earlier, order).catch(() => false));
    if (!isBlocked) {
      await this.paymentService.rememberOrderAttempt({ ...attempt, status: 'lost' });
      return actions.handleError({ error });
    }
    await this.paymentService.giveUpOrder();
    // The progress of another cart would lead away from this one, as if it had been bought.
    return isFor(paymentInfo, earlier)
      ? actions.openOrderProgressModal(earlier)
      : actions.handleError({ error });
  }

  /** Whether the back end has refused an order because of the one before. */
  private async isInTheWay(earlier: StartedOrderReminder, order: SentOrder): Promise<boolean> {
    const { paymentInfo } = order.attempt;
    const state = await this.findOpenState(paymentInfo, earlier);
    if (!state) return false;
    if (waitsFor(earlier, state) !== 'customer' || this.wasGoneBefore(order)) return true;
    // One that waits for its customer leaves the cart alone. If that has gone since, the new order has bought it.
    return this.cartCheck.isStillThere(paymentInfo);
  }

  /** Whether an order may have gone through that nobody has answered, or whose cart has gone with it. */
  private async mayHaveGoneThrough(error: unknown, order: SentOrder): Promise<boolean> {
    const { errorStatusLabel = '' } = apiErrorOf(error);
    if (CART_IS_GONE.includes(errorStatusLabel) && !this.wasGoneBefore(order)) {
      return !(await this.cartCheck.isStillThere(order.attempt.paymentInfo));
    }
    return !this.isRefused(error) && !isOverrun(error);
  }

  /** Whether the cart could not be had any more when the order was sent. */
  private wasGoneBefore({ attempt, doubt }: SentOrder): boolean {
    return this.isRefused(doubt) || isTooLate(attempt.paymentInfo);
  }

  /** Says why the cart is gone. An earlier order of which nobody has heard since has probably bought it. */
  private explainMissingCart(error: unknown, cart: PaymentInfo, mayBeBought: boolean): Action {
    if (mayBeBought) return actions.handleError({ error: isLost(error) ? error : ANSWER_LOST });
    if (!isTooLate(cart)) return actions.handleError({ error });
    void this.loadingProvider.dismiss();
    return TOO_LATE_FOR_WINNER;
  }
}

/** Whether the time is over in which something that was won in a lottery can be paid. */
const isTooLate = ({ preOrder }: PaymentInfo): boolean =>
  Date.parse(preOrder?.paymentDueDate ?? '') <= Date.now();

/** The error of a failed call, for a back end that refuses an order in a successful answer. */
const refusalFor = (errorStatusLabel: string) =>
  Object.assign(new Error(errorStatusLabel), { error: { errorStatusLabel } satisfies ApiError });

type OrderStart = ReturnType<typeof actions.startOrderRequest>;

/** An order from the tap until the back end has answered. */
interface StartingOrder {
  paymentInfo: PaymentInfo;
  isSent: boolean;
}

/** An order that the back end hasn't taken, as far as anybody knows. */
interface SentOrder {
  orderRequest: OrderRequest;
  attempt: Omit<OrderAttempt, 'status'>;
  earlier?: OrderReminder;
  /** An earlier order for the same cart may have gone through. */
  mayBeBought: boolean;
  /** Why the back end hasn't confirmed the cart before. */
  doubt: unknown;
}

/** Marks a new card as known, so that the next order with it doesn't store it again. */
const markCardAsUsed = ({ creditCardInfo }: OrderRequest): Action[] =>
  creditCardInfo?.pseudocardpan
    ? [
        actions.updateCreditCardInfo({
          creditCardInfo: { ...creditCardInfo, newCreditcard: false, saveCreditCard: false },
        }),
      ]
    : [];
