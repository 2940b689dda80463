import { inject, Injectable } from '@angular/core';
import type { AlertButton } from '@ionic/angular';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { exhaustMap, first, firstValueFrom, timeout, timer } from 'rxjs';
import { ReferralProvider } from '@app/community/referral.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { OtherWindowsPort } from '@app/core/platform/other-windows.port';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type {
  EventItem,
  OrderId,
  OrderProcessState,
  OrderReminder,
  PaymentInfo,
  RouteCommands,
} from '@app/core/records';
import { CartType, isMembership, PaymentProcessingType } from '@app/core/records';
import {
  hasStarted,
  hasUnheardConsent,
  isAskedByApp,
  isFailureNews,
  isUnanswered,
  mayBeNews,
  waitsFor,
} from '@app/payment/order-memory';
import { hasFailed, isPaid } from '@app/payment/order-progress/progress-view';
import { PaymentService } from '@app/payment/payment.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { OrderProvider } from './order.provider';

const POLL_MS = 3000;
const LONGEST_RUN_MS = 120_000;
/** The back end may take a moment to cancel an order. */
const WITHDRAWAL_MS = 10_000;
/** The list of tickets may be some minutes behind. */
const LISTING_MS = 300_000;

/**
 * "open" as long as the order waits for the customer, or the tickets may still come. What becomes of vouchers, only the
 * e-mail tells, and so it is with an order that has been "lost" before the back end had named it.
 */
type Outcome = 'booked' | 'failed' | 'open' | 'vouchers' | 'lost';

/** Tells customers what became of an order that the app has lost sight of, because it was closed or loaded anew. */
@Injectable({ providedIn: 'root' })
export class InterruptedOrderService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly toText = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly alerts = inject(AlertService);
  private readonly webView = inject(WebViewPort);
  private readonly otherWindows = inject(OtherWindowsPort);
  private readonly orderProvider = inject(OrderProvider);
  private readonly paymentService = inject(PaymentService);
  private readonly referralProvider = inject(ReferralProvider);

  /**
   * Tells of the last attempt to order: once, and only after it has ended. Fails when the back end can't be asked; the
   * attempt then stays remembered for the next time.
   */
  async checkForUnfinishedOrder(): Promise<Action[]> {
    // A message on the screen may be telling it just now.
    await this.alerts.allClosed();
    const reminder = await this.paymentService.getOrderReminder();
    if (!reminder || (await this.isBeingPaid(reminder))) return [];

    const isNews = mayBeNews(reminder, this.read(AuthSelectors.selectUser));
    const outcome = isNews ? await this.findOutcome(reminder) : undefined;
    // By now the customer may follow it themselves.
    if (outcome === 'open' || (await this.isBeingPaid(reminder))) return [];
    // A newer attempt may have taken its place meanwhile.
    if ((await this.paymentService.getOrderReminder())?.date !== reminder.date) return [];

    if (outcome === 'lost') await this.tellOfLoss(reminder);
    if (outcome === 'vouchers') await this.tellOfVouchers();
    if (outcome === 'failed' && isFailureNews(reminder)) await this.tellOfFailure(reminder);
    if (outcome === 'booked') {
      await this.tellOfSuccess();
      // It may earn a friend's credit, like any other order.
      this.referralProvider.reportFinishedOrder();
    }
    const { orderId } = reminder.response ?? {};
    if (outcome === 'booked') await this.paymentService.removeOrderReminder(orderId);
    // The order before may still be paid, and is looked for the next time.
    else await this.paymentService.giveUpOrder(orderId);
    return outcome === 'booked' && !this.isListed(reminder) ? [OrdersActions.fetchCurrent(FIRST_PAGE)] : [];
  }

  /** The payment page or the order's progress is still open, maybe in another window, and tells what becomes of it. */
  private async isBeingPaid({ paymentInfo }: OrderReminder): Promise<boolean> {
    return (
      (await this.otherWindows.isOrderFollowed()) ||
      this.paymentService.openStations > 0 ||
      this.read(PaymentSelectors.selectPaymentInfo)?.reservationKey === paymentInfo.reservationKey
    );
  }

  private async findOutcome(reminder: OrderReminder): Promise<Outcome | undefined> {
    const { paymentInfo } = reminder;
    const { bookingType } = paymentInfo.reservation;
    const isForVouchers = bookingType === CartType.VOUCHER;
    // Once the customer has turned away, vouchers are news only if they have been paid after all.
    if (isForVouchers && isFailureNews(reminder)) {
      return hasUnheardConsent(await this.repeatConsent(reminder)) ? 'open' : 'vouchers';
    }
    if (!bookingType) return undefined;
    if (isUnanswered(reminder)) return 'lost';
    if (this.isListed(reminder)) return 'booked';
    if (!hasStarted(reminder)) return 'failed';

    const orderId = Number(reminder.response.orderId);
    const latest = await this.repeatConsent(reminder);
    const isOpen = (each: OrderProcessState) => waitsFor(latest, each) === 'customer';
    let state = await this.followToEnd(orderId, isOpen);
    if (state && isOpen(state)) {
      // What the app had asked the customer is gone with it. Only on the page of a provider can they still pay.
      if (!isAskedByApp(latest)) return 'open';
      await this.withdraw(latest);
      const end = Date.now() + WITHDRAWAL_MS;
      state = await this.followToEnd(orderId, (each) => isOpen(each) && Date.now() >= end);
      if (state && isOpen(state)) return 'open';
      // Some back ends forget what they have cancelled. Without tickets there is no list that may still name it.
      if (!state && !hasTickets(paymentInfo)) return 'failed';
    }
    if (state && isPaid(state)) return isForVouchers ? 'vouchers' : 'booked';
    if (!hasTickets(paymentInfo)) return state && 'failed';
    // The tickets may be for a date on a later page.
    const isFound = (await this.isOnSomePage(orderId)) || (await this.isInLatestArchive(orderId));
    if (isFound) return 'booked';
    const isRecent = Date.now() - Date.parse(reminder.date) < LISTING_MS;
    return !state && isRecent ? 'open' : 'failed';
  }

  private isListed({ response }: OrderReminder): boolean {
    const orderId = Number(response?.orderId);
    return this.read(OrdersSelectors.selectOrders(false)).some((orderItem) => orderItem.orderId === orderId);
  }

  /** The app may have been closed before the back end had heard that the customer agrees to pay. */
  private async repeatConsent(reminder: OrderReminder): Promise<OrderReminder> {
    // Whether it has arrived or not, the order's progress tells the rest.
    await firstValueFrom(this.paymentService.repeatConsent$(reminder)).catch(() => undefined);
    return (await this.paymentService.getOrderReminder()) ?? reminder;
  }

  /** Where the order has come to rest; undefined when the back end doesn't know it any more. */
  private followToEnd(
    orderId: OrderId,
    isOpen: (state: OrderProcessState) => boolean,
  ): Promise<OrderProcessState | undefined> {
    return firstValueFrom(
      timer(0, POLL_MS).pipe(
        exhaustMap(() => this.paymentService.findOrderState$(orderId)),
        first((state) => !state || hasFailed(state) || isOpen(state) || isPaid(state)),
        timeout(LONGEST_RUN_MS),
      ),
    );
  }

  /**
   * Cancels an order that waits in vain. The answer doesn't say what becomes of it: the back end may have heard of the payment
   * all the same.
   */
  private async withdraw({ response, paymentProcessingType: { type } }: OrderReminder): Promise<void> {
    const { orderId, externalTransactionId } = response!;
    const id = type === PaymentProcessingType.PaypalImmediateCapture ? externalTransactionId : orderId;
    await firstValueFrom(this.paymentService.withdraw$(id!)).catch(() => undefined);
  }

  private async isOnSomePage(orderId: OrderId): Promise<boolean> {
    const { limit } = FIRST_PAGE;
    for (let offset = 0; ; offset += limit) {
      const { items, resultsCount } = await this.fetchOrders(false, offset);
      if (items.some((orderItem) => orderItem.orderId === orderId)) return true;
      if (resultsCount < limit) return false;
    }
  }

  /** Looks for tickets whose evening is over by now. */
  private async isInLatestArchive(orderId: OrderId): Promise<boolean> {
    const { items } = await this.fetchOrders(true, 0);
    return items.some((orderItem) => orderItem.orderId === orderId);
  }

  private fetchOrders(archive: boolean, offset: number) {
    const page$ = this.orderProvider.fetchOrderList$({ archive, offset, limit: FIRST_PAGE.limit });
    return firstValueFrom(page$);
  }

  private tellOfSuccess(): Promise<unknown> {
    return this.alerts.show({
      header: 'interrupted-order.success.message',
      buttons: [this.cancelButton(), this.ticketsButton()],
    });
  }

  private tellOfLoss({ paymentInfo }: OrderReminder): Promise<unknown> {
    return this.alerts.show({
      header: 'interrupted-order.lost.header',
      subHeader: 'interrupted-order.lost.message',
      buttons: hasTickets(paymentInfo) ? ['Ok', this.ticketsButton()] : ['Ok'],
    });
  }

  private tellOfVouchers(): Promise<unknown> {
    return this.alerts.show({
      header: 'interrupted-order.voucher.header',
      subHeader: 'interrupted-order.voucher.message',
      buttons: ['Ok'],
    });
  }

  private tellOfFailure({ paymentInfo: { eventInfo, reservation } }: OrderReminder): Promise<unknown> {
    const { SUPPORT_MAIL = '' } = this.saleschannelConfig();
    const { packageId } = reservation;
    const wayBack = packageId
      ? this.routeButton('failure.ctaPackage', ['app', 'home', 'package', packageId])
      : eventInfo?.id && this.routeButton('failure.ctaEvent', pageOf(eventInfo));
    return this.alerts.show({
      header: 'interrupted-order.failure.header',
      subHeader: [this.text('failure.message'), ...(wayBack ? [this.text('failure.tryagain')] : [])].join(
        ' ',
      ),
      buttons: [
        this.cancelButton(),
        {
          text: this.text('failure.ctaContact'),
          handler: () => this.webView.load(`mailto:${SUPPORT_MAIL}`),
        },
        wayBack || 'Ok',
      ],
    });
  }

  private cancelButton(): AlertButton {
    return { text: this.toText('button.cancel'), role: 'cancel' };
  }

  private ticketsButton(): AlertButton {
    return this.routeButton('success.cta', ['app', 'user', 'order-overview']);
  }

  private routeButton(key: string, route: RouteCommands): AlertButton {
    return { text: this.text(key), handler: () => this.store.dispatch(RouterActions.navigate(route)) };
  }

  private text(key: string): string {
    return this.toText(`interrupted-order.${key}`);
  }
}

/** Vouchers, donations and memberships are in no list of tickets. */
const hasTickets = ({ eventInfo, reservation }: PaymentInfo): boolean =>
  !!reservation.packageId || (!!eventInfo && !isMembership(eventInfo));

/** The page on which the event can be bought. */
function pageOf(event: EventItem): RouteCommands {
  const { id, selectedPerformance } = event;
  if (isMembership(event)) return ['app', 'home', 'subscription-info', 'event', id];
  return ['app', 'home', 'performances', id, ...(selectedPerformance ? [selectedPerformance.id] : [])];
}
