import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { apiErrorOf, isLost } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { NetworkPort } from '@app/core/platform/network.port';
import type { ApiError, OrderReminder, OrderRequest, PaymentInfo } from '@app/core/records';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { CartCheckService, TAKEN_OUT } from './cart-check.service';
import { injectInsist } from './insist';
import type { StartedOrderReminder } from './order-memory';
import { hasStarted, isFor, isUnanswered, waitsFor } from './order-memory';
import { ANSWER_LOST, hasFailed, isPaid } from './order-progress/progress-view';
import { injectIsRefused, isOverrun } from './payment-refusal';
import { PaymentService } from './payment.service';
import { identityOf } from './same-cart';
import { loadThanks } from './steps-after-progress';

const actions = PaymentActions;

const CONCURRENT = 'ConcurrentBookingException';

/** What an order is refused with when there is nothing to buy, maybe as it has been bought a moment ago. */
const CART_IS_GONE = ['EMPTYCART', 'INVALIDITEM'];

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
  /** The cart of the last order. */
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
    const running = await this.findRunningOrder(paymentInfo, earlier).catch(() => 'unknown' as const);
    // No order has been sent, and the earlier one stays remembered.
    if (running === 'unknown') return [actions.handleError({ error: ANSWER_LOST })];
    if (running) return [actions.openOrderProgressModal(running)];

    let cart: PaymentInfo | undefined;
    let doubt: unknown;
    try {
      cart = await this.cartCheck.confirm(paymentInfo, CART_HAS_CHANGED);
    } catch (error) {
      // An order that waited for the customer at a provider may have been paid just now.
      const paid = await this.findRunningOrder(paymentInfo, earlier).catch(() => undefined);
      if (paid) return [actions.openOrderProgressModal(paid)];
      const isOffline = isLost(error) && !(await this.network.getStatus()).connected;
      if (isOffline || error === TAKEN_OUT) return [this.explainMissingCart(error, paymentInfo, earlier)];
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
      this.lastCart = identityOf(paymentInfo);
      const { reservationKey, currency = orderRequest.currency } = cart;
      const order$ = this.paymentService.startOrderRequest$({ ...orderRequest, reservationKey, currency });
      const response = await firstValueFrom(order$);
      const { errorCode = '' } = response;
      if (CART_IS_GONE.includes(errorCode)) throw refusalFor(errorCode);
      if (!errorCode) resolve?.(response.externalTransactionId);
      return [
        actions.startOrderRequestSuccess({ orderRequest, response, ...attempt }),
        ...markCardAsUsed(orderRequest),
      ];
    } catch (error) {
      const { errorStatusLabel = '' } = apiErrorOf(error);
      // A browser sends an order again by itself when the connection breaks. The first one has then bought the cart.
      const mayBeBought =
        CART_IS_GONE.includes(errorStatusLabel) &&
        !this.isRefused(doubt) &&
        !isTooLate(paymentInfo) &&
        !(await this.cartCheck.isStillThere(paymentInfo));
      const isRefused = !mayBeBought && (this.isRefused(error) || isOverrun(error));
      // The order that is running already may be this one, too.
      const mayRun = errorStatusLabel === CONCURRENT && !earlier;
      if (isRefused && !mayRun) await this.paymentService.giveUpOrder();
      // The customer is told here. The tickets are looked for when they leave the payment.
      else await this.paymentService.rememberOrderAttempt({ ...attempt, status: 'lost' });
      if (!isRefused) return [actions.handleError({ error: ANSWER_LOST })];
      return [
        this.explainRefusal(error, orderRequest, paymentInfo, { earlier, isConfirmed: !doubt }),
        // Another purchase may have spent them.
        ...(this.read(CreditsSelectors.selectSelectedCredits).size ? [CreditsActions.fetch()] : []),
      ];
    }
  }

  /**
   * Finds an order for the same cart that the app has lost sight of: another one would be refused, or paid as well. One
   * that waits for a provider whose page was closed doesn't count, nor one that has bought an earlier cart which looked
   * the same. Fails when nobody can tell.
   */
  private async findRunningOrder(
    cart: PaymentInfo,
    reminder: OrderReminder | undefined,
  ): Promise<StartedOrderReminder | undefined> {
    if (!hasStarted(reminder) || !isFor(cart, reminder)) return undefined;
    const state = await firstValueFrom(this.paymentService.findOrderState$(reminder.response.orderId!));
    if (!state) return undefined;
    const obstacle = waitsFor(reminder, state);
    if (obstacle === 'customer') return undefined;
    if (obstacle === 'consent') this.insist(this.paymentService.repeatConsent$(reminder));
    // Its e-mail may have failed, but what is paid is not paid again.
    const isOver = isPaid(state) ? this.lastCart !== identityOf(cart) : hasFailed(state);
    return isOver ? undefined : reminder;
  }

  /** Says why the cart is gone. An earlier attempt whose answer got lost has probably bought it. */
  private explainMissingCart(error: unknown, cart: PaymentInfo, earlier?: OrderReminder): Action {
    const wasLost = !!earlier && isUnanswered(earlier) && isFor(cart, earlier);
    if (wasLost) return actions.handleError({ error: isLost(error) ? error : ANSWER_LOST });
    if (!isTooLate(cart)) return actions.handleError({ error });
    void this.loadingProvider.dismiss();
    return TOO_LATE_FOR_WINNER;
  }

  private explainRefusal(
    error: unknown,
    orderRequest: OrderRequest,
    cart: PaymentInfo,
    { earlier, isConfirmed }: { earlier?: OrderReminder; isConfirmed: boolean },
  ): Action {
    const { errorStatusLabel } = apiErrorOf(error);
    const { paymentProcessingType, totalAmount, reservationKey } = orderRequest;
    if (errorStatusLabel !== CONCURRENT) {
      return isConfirmed && !isTooLate(cart)
        ? actions.handleError({ error })
        : this.explainMissingCart(error, cart, earlier);
    }

    this.rollbar.error(errorStatusLabel, { paymentProcessingType, totalAmount, reservationKey });
    // The progress of another cart would lead away from this one, as if it had been bought.
    return hasStarted(earlier) && isFor(cart, earlier)
      ? actions.openOrderProgressModal(earlier)
      : actions.handleError({ error });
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

/** Marks a new card as known, so that the next order with it doesn't store it again. */
const markCardAsUsed = ({ creditCardInfo }: OrderRequest): Action[] =>
  creditCardInfo?.pseudocardpan
    ? [
        actions.updateCreditCardInfo({
          creditCardInfo: { ...creditCardInfo, newCreditcard: false, saveCreditCard: false },
        }),
      ]
    : [];
