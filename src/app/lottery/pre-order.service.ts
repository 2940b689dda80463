import { inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { OrderedMap } from 'immutable';
import type { Observable, Subscription } from 'rxjs';
import { catchError, EMPTY, finalize, map, of } from 'rxjs';
import { isRejected, isUnknown } from '@app/core/errors/error.provider';
import { Api, BOX_OFFICE_TIMEOUT_MS, refuseWithout } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type {
  AutoPaymentInfo,
  CreditCard,
  LotteryCart,
  PaymentInfo,
  PerformanceId,
  PerformanceReservationResponse,
  PreOrder,
  PreOrderId,
  PreOrderListResponse,
} from '@app/core/records';
import { createUuid, PaymentProcessingType, PreOrderStatus } from '@app/core/records';
import { unlessDone } from '@app/core/streams';
import { atMoment$ } from '@app/core/streams/at-moment';
import { injectOpenCardForm } from '@app/payment/open-card-form';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { isNear } from './is-near';

type PreOrders = OrderedMap<PreOrderId, PreOrder>;

const RESERVATION = { type: 'performancereservation', timeout: BOX_OFFICE_TIMEOUT_MS } as const;

/** Entries in ticket lotteries, as the back end holds them. */
@Injectable({ providedIn: 'root' })
export class PreOrderService {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertService);
  private readonly openCardForm = injectOpenCardForm();
  private readonly text = injectText();
  private readonly uri = '/v2/reservation/performance';

  /** The dates whose carts are on their way. What would be changed in them now wouldn't take part. */
  readonly datesBeingEntered = signal<readonly PerformanceId[]>([]);

  /** What waits for a draw, and for the end of the time to pay. */
  private preOrderTriggers: Subscription[] = [];
  private paymentTriggers: Subscription[] = [];

  fetchPreOrderList(): Observable<PreOrderListResponse> {
    return this.api.get('/preorders', { isUpdate: true, empty: { preOrders: [] } });
  }

  /** Null for an entry that the back end has forgotten. */
  fetchPreOrderById(id: PreOrderId): Observable<PreOrder | null> {
    return this.api.get(`/preorders/${id}`, { empty: null });
  }

  create(preOrder: LotteryCart): Observable<PreOrder> {
    const isOpen = ({ performanceId, status }: PreOrder) =>
      performanceId === preOrder.performanceId && status === PreOrderStatus.New;
    const made$ = this.fetchPreOrderList().pipe(map(({ preOrders }) => preOrders.find(isOpen)));
    // A refusal says what is missing, or that there is an entry already.
    const look = (failure: unknown) => (isRejected(failure) ? EMPTY : made$);
    const { performanceId } = preOrder;
    this.datesBeingEntered.update((dates) => [...dates, performanceId]);
    return this.api.post<PreOrder>('/preorders', preOrder).pipe(
      unlessDone(look),
      finalize(() => this.datesBeingEntered.update((dates) => dates.filter((id) => id !== performanceId))),
    );
  }

  /** An entry that the back end doesn't know any more has been left already, perhaps on another device. */
  delete(id: PreOrderId): Observable<unknown> {
    const isGone$ = this.fetchPreOrderById(id).pipe(
      map((preOrder) => !preOrder || preOrder.status === PreOrderStatus.Cancelled),
      catchError((failure) => of(isUnknown(failure))),
    );
    return this.api
      .delete(`/preorders/${id}`, { unread: true })
      .pipe(unlessDone((failure) => (isUnknown(failure) ? of(true) : isGone$)));
  }

  addAutoPayment$(preOrderId: PreOrderId, autoPaymentInfo: AutoPaymentInfo): Observable<PreOrder> {
    return this.api
      .put<PreOrder>(`/preorders/${preOrderId}/addautopayment`, autoPaymentInfo)
      .pipe(unlessDone(() => this.findPaidBy$(preOrderId, autoPaymentInfo.creditCardInfo)));
  }

  removeAutoPayment$(preOrderId: PreOrderId): Observable<PreOrder> {
    return this.api
      .put<PreOrder>(`/preorders/${preOrderId}/removeautopayment`, {})
      .pipe(unlessDone(() => this.findPaidBy$(preOrderId)));
  }

  /** Takes the drawn seats to the box office. */
  reserve$(selected: PreOrder['performanceReservation']): Observable<PerformanceReservationResponse> {
    return this.api.post(`${this.uri}/reserve`, { selected, uuid: createUuid() }, RESERVATION);
  }

  isBookable$(reservation: {
    performanceId: PerformanceId;
    reservationId?: number;
  }): Observable<PaymentInfo> {
    const { performanceId, reservationId } = reservation;
    const path = `${this.uri}/${performanceId}/isbookable/${reservationId}`;
    return this.api
      .get<PaymentInfo>(path, { ...RESERVATION, withChannel: true })
      .pipe(refuseWithout('reservation'));
  }

  /**
   * Asks for each entry again after its draw or its deadline. Thousands wait for the same draw, so each of them is some
   * seconds late. A draw that should be over by now gets as much time again.
   */
  setPreOrderTriggers(preOrders: {
    activeSuccessfulPreOrders?: PreOrders;
    activeUpcomingPreOrders?: PreOrders;
  }): void {
    for (const trigger of [...this.preOrderTriggers, ...this.paymentTriggers]) trigger.unsubscribe();
    const toPay = preOrders.activeSuccessfulPreOrders?.filter(
      ({ paymentDueDate }) => Date.parse(paymentDueDate ?? '') > Date.now(),
    );
    this.preOrderTriggers = this.fetchAfter('processingDate', preOrders.activeUpcomingPreOrders);
    this.paymentTriggers = this.fetchAfter('paymentDueDate', toPay);
  }

  /** Gives the role of the button that was chosen. */
  presentMissingCreditCardAlert(): Promise<string | undefined> {
    const texts = 'lottery-select-tickets.auto-payment.error-alert.';
    return this.alerts.ask({
      header: `${texts}title`,
      message: `${texts}message`,
      buttons: [
        { text: this.text('button.cancel'), role: 'cancel' },
        { text: this.text(`${texts}buttons.add-card`), role: 'add-card' },
      ],
    });
  }

  /** The card that was added, if any. */
  addNewCreditCard(): Promise<CreditCard | undefined> {
    return this.openCardForm(PaymentProcessingType.StripeCC, { remember: false, saveWithoutPayment: true });
  }

  /** The entry if exactly this card pays for it, or no card where none is given. False otherwise. */
  private findPaidBy$(id: PreOrderId, card?: CreditCard): Observable<PreOrder | false> {
    return this.fetchPreOrderById(id).pipe(
      map((preOrder) => !!preOrder && preOrder.providedCreditCard?.id === card?.id && preOrder),
    );
  }

  private fetchAfter(date: 'processingDate' | 'paymentDueDate', preOrders?: PreOrders): Subscription[] {
    return [...(preOrders?.values() ?? [])].flatMap(({ id, [date]: isoDate = '' }) => {
      const moment = Date.parse(isoDate);
      if (!isNear(moment)) return [];
      const lateness = (Math.floor(Math.random() * 41) + 10) * 100;
      const delay = Math.abs(moment - Date.now() + lateness);
      return atMoment$(Date.now() + delay).subscribe(() =>
        this.store.dispatch(PreOrdersActions.fetchPreOrder({ id })),
      );
    });
  }
}
