/*
 * Sends reservations of a performance to the back end and turns the answers into state, follow-up
 * actions and messages. Fetching, simulating and reserving return an immutable state; a caller
 * then passes the answer to checkForAlternatives and gets back the actions that follow from it.
 * Two fields connect one call with the next: the uuid of the last request the app caused itself,
 * which keeps follow-ups from repeating, and the current toast, which gives way to a newer one.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List, Map } from 'immutable';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { injectCustomerForm } from '@app/account/customer-form';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { Api, BOX_OFFICE_TIMEOUT_MS, refuseWithout } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectToastController } from '@app/core/overlays/overlay-controllers';
import { injectOverlayTexts } from '@app/core/overlays/overlay-texts';
import type {
  ApplicabilityFailReason,
  PaymentInfo,
  PerformanceId,
  PerformanceReservation,
  PerformanceReservationResponse,
  PerformanceReservationState,
  QuotaId,
  SeatReservation,
  SubscriptionOption,
} from '@app/core/records';
import {
  createUuid,
  ErrorContext,
  NO_QUOTA,
  NotBookableReason,
  PromotionErrorCode,
  SpecialSubscription,
  toImmutableReservationState,
} from '@app/core/records';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PromotionProvider } from './promotion.provider';
import type { FollowUp, ReservationAnswer } from './reservation-follow-ups';
import {
  followUpOf,
  isAtDefaultPrice,
  isRefused,
  restoreNumber,
  updatePromotions,
  toAction,
} from './reservation-follow-ups';
import type { SeatValidationErrors } from './validate-reservation';
import { userHasOneOfNeededSubscriptions, validateReservation } from './validate-reservation';

/**
 * Shared by the requests below, which spread it and add their own settings.
 */
const OPTIONS = { type: 'performancereservation', timeout: BOX_OFFICE_TIMEOUT_MS } as const;

/** The back end's reservation of one performance, and what the app makes of the answers. */
@Injectable({ providedIn: 'root' })
export class ReservationProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly promotionProvider = inject(PromotionProvider);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly texts = injectOverlayTexts();
  private readonly toastController = injectToastController();
  private readonly askForCustomerValues = injectCustomerForm();
  private readonly uri = '/v2/reservation/performance';
  /**
   * Stays set after the toast has run out, until replaceToast puts the next one here.
   */
  private activeToast?: HTMLIonToastElement;
  /** The request that the app has sent last without being asked, and those that led to it. */
  private lastFollowUp: { uuid: string; kinds: FollowUp['kind'][] } = { uuid: '', kinds: [] };

  /** `bestSeat` asks the box office to choose the seats. */
  fetchReservation$({
    performanceId,
    bestSeat,
    quotaId,
  }: {
    performanceId: PerformanceId;
    bestSeat?: boolean;
    /**
     * NO_QUOTA asks for regular seats and drops those of a quota. Undefined takes whatever comes.
     */
    quotaId?: QuotaId;
  }): Observable<PerformanceReservationState> {
    // Only a quota above zero is sent, so the back end isn't told about NO_QUOTA. That is why the
    // answer is compared with the original `quotaId` afterwards: asked for NO_QUOTA, an answer
    // with quota 7 loses its seats.
    return this.api
      .get<PerformanceReservationResponse>(`${this.uri}/${performanceId}`, {
        ...OPTIONS,
        params: { ...(quotaId && quotaId > 0 && { quotaId }), bestSeat },
        withChannel: true,
      })
      .pipe(map((answer) => inQuota(toImmutableReservationState(answer), quotaId)));
  }

  calculateSimulatedPrice$(state: PerformanceReservationState): Observable<PerformanceReservationState> {
    return this.post$('simulateprice', state);
  }

  reserve$(state: PerformanceReservationState): Observable<PerformanceReservationState> {
    return this.post$('reserve', state);
  }

  isBookable$(performanceId: PerformanceId): Observable<PaymentInfo> {
    // An answer without a reservation becomes an error, so subscribers needn't check for it.
    return this.api
      .get<PaymentInfo>(`${this.uri}/${performanceId}/isbookable`, { ...OPTIONS, withChannel: true })
      .pipe(refuseWithout('reservation'));
  }

  /** Buys a performance that has no seats to choose. */
  simpleReservation$({ performanceId }: { performanceId: PerformanceId }): Observable<PaymentInfo> {
    // This is a GET that buys, so it carries the same `changes` mark as reserving does.
    // isBookable$ merely asks and goes without.
    return this.api
      .get<PaymentInfo>(`${this.uri}/simple/${performanceId}`, {
        ...OPTIONS,
        withChannel: true,
        changes: true,
      })
      .pipe(refuseWithout('reservation'));
  }

  readonly userHasOneOfNeededSubscriptions = userHasOneOfNeededSubscriptions;
  readonly updatePromotions = updatePromotions;

  /** What the user has yet to tell about the tickets, by the seat's id. */
  validate(
    state: PerformanceReservationState | undefined,
    performanceId: PerformanceId,
  ): SeatValidationErrors {
    // Without a reservation there is nothing to ask, which an empty map expresses.
    if (!state?.selected) return Map();
    const { quotaId } = state.selected;
    // The quota belongs to the whole reservation, the promotion to the seat. Seats without a
    // promotion skip the lookup.
    const findPromotion = ({ promotionId, externalId: seatId }: SeatReservation) =>
      promotionId
        ? this.promotionProvider.getPromotion({ promotionId, performanceId, quotaId, seatId })
        : undefined;
    return validateReservation(state.selected, findPromotion, this.text);
  }

  /** Asks for what the organiser wants to know of the buyer. Undefined when the user would rather not go on. */
  async checkCustomerForm(reservation: PerformanceReservation): Promise<PerformanceReservation | undefined> {
    const { contactForm } = reservation;
    // Data wanted per ticket is not asked for here, so such a reservation passes unchanged.
    if (!contactForm || contactForm.perTicket) return reservation;
    // A form that fails to open leaves `result` undefined. The user sees a toast, and the method
    // ends as if the form had been closed.
    const result = await this.askForCustomerValues(contactForm).catch(() => {
      this.store.dispatch(showToast('loading.failed'));
    });
    if (result?.canContinue) return reservation;
    // Refusing still lets the purchase go on, with a mark on a copy of the reservation. Closing
    // the form stops it.
    return result?.refuse ? { ...reservation, refusedContact: true } : undefined;
  }

  /** The actions that follow from an answer. */
  checkForAlternatives(answer: ReservationAnswer): Action[] {
    const { performanceReservation: state, promotions } = answer;
    this.checkForPromotionDeactivated(state);
    const actions = this.updatePromotions(state, promotions, []);

    // Follow-ups already sent count only if this answer carries the uuid of the last one. Any
    // other answer starts a new chain. For example, after one follow-up its answer arrives with
    // one kind in `sent`, and followUpOf can avoid choosing that kind again.
    const sent = state.uuid === this.lastFollowUp.uuid ? this.lastFollowUp.kinds : [];
    const followUp = followUpOf(state, answer, sent);
    const uuid = createUuid();
    const action = followUp && toAction(followUp, answer, uuid);
    // Without an action the remembered chain stays as it is, and only the promotion updates are
    // returned.
    if (!action) return actions;
    // Must be stored before the action is returned, since its answer is recognised by this uuid.
    this.lastFollowUp = { uuid, kinds: [...sent, followUp.kind] };
    if (followUp.kind === 'take alternative') void this.showPromotionActivated();
    // The request comes last, after the updates that precede it.
    return [...actions, ...restoreNumber(followUp, answer.performanceId), action];
  }

  /** Tells that the event is for members, and shows the way to a membership. */
  missingSubscription({
    selected,
    requiredSubscriptionOptions: options = [],
  }: PerformanceReservationState): void {
    const error = selected?.errors?.[0];
    // Options without a label drop out, as flatMap flattens the empty array away, so no stray
    // commas appear.
    const subscriptions = options.flatMap(({ label }) => label || []).join(', ');
    const isForMembers = error === NotBookableReason.SUBSCRIPTION_REQUIRED;
    // The usual text names the memberships. Without any names another text is needed.
    const code = isForMembers && !subscriptions ? 'USER_IS_MISSING_SUBSCRIPTION' : error;
    const buttons = [
      { text: this.text('button.cancel'), role: 'cancel' },
      { text: this.text('button.get-access'), handler: () => this.openSignUp(options) },
    ];
    // The way to a membership is offered only if there is an option to open. openSignUp relies on
    // that, because it reads the first option.
    void this.alerts.show({
      header: `${ErrorContext.CART}title`,
      message: this.errorProvider.getErrorMessage(code, ErrorContext.CART, { subscriptions }, true),
      buttons: isForMembers && options.length ? buttons : ['Ok'],
    });
  }

  /** Tells about a discount that the back end has taken away. One that the user has picked stays with the seat. */
  checkForPromotionDeactivated({ selected, previous }: PerformanceReservationState): void {
    if (!selected) return;
    // One toast is enough, so the first refused seat at its default price speaks for all. A
    // refused seat with another price is passed over.
    const seat = selected.seatReservations.find((each) => isRefused(each) && isAtDefaultPrice(each));
    if (seat) void this.showPromotionDeactivated(seat.applicabilityFailReasons?.[0], seat.promotionLabel);
    // The promotion of the whole reservation shows its loss only by comparison: it was there
    // before and is missing now. Its label must come from the earlier state.
    if (!selected.promotionId && previous?.promotionId) {
      void this.showPromotionDeactivated(selected.applicabilityFailReasons?.[0], previous.promotionLabel);
    }
  }

  async showPromotionDeactivated(
    reason?: ApplicabilityFailReason,
    promotionLabel?: string | null,
  ): Promise<void> {
    // A code that hasn't been entered yet is no loss of a discount, so nothing is said.
    if (reason === PromotionErrorCode.EMPTY_PROMOTION_CODE) return;
    // For example, TOO_MANY_TICKETS without a label ends in "TOO_MANY_TICKETS-nopromotion".
    const keyOf = (code?: string) => `${ErrorContext.CART}${code}${promotionLabel ? '' : '-nopromotion'}`;
    const text = this.text(keyOf(reason), { promotionLabel });
    // A text equal to its key means that there is no translation. This also covers a missing
    // reason, whose key contains "undefined"; both fall back to UNKNOWN.
    await this.replaceToast(text === keyOf(reason) ? this.text(keyOf('UNKNOWN'), { promotionLabel }) : text);
  }

  showPromotionActivated(): Promise<void> {
    // Passes a key instead of a finished text; toHtml in replaceToast resolves it.
    return this.replaceToast('cart-configuration.toast.alternative');
  }

  private openSignUp(subscriptionOptions: SubscriptionOption[]): void {
    const specialType = SpecialSubscription.RequiredSubscription;
    this.store.dispatch(
      subscriptionOptions.length > 1
        ? RouterActions.navigate(['subscription-options'], { state: { subscriptionOptions, specialType } })
        : RouterActions.navigate(this.subscriptionProvider.getSignUpRoute(subscriptionOptions[0])),
    );
  }

  private async replaceToast(message: string): Promise<void> {
    const controller = await this.toastController();
    const toast = await controller.create({
      message: this.texts.toHtml(message),
      duration: 4000,
      position: 'top',
    });
    // Nothing is awaited between reading the old toast and storing the new one. Two calls at once
    // therefore each dismiss their own predecessor, and no toast is forgotten.
    const replaced = this.activeToast;
    this.activeToast = toast;
    await Promise.all([replaced?.dismiss(), toast.present()]);
  }

  private post$(
    action: 'simulateprice' | 'reserve',
    state: PerformanceReservationState,
  ): Observable<PerformanceReservationState> {
    // The whole state is posted, including its uuid, which the answer must bring back. Only
    // reserving is marked as a change; a simulation isn't.
    return (
      this.api
        .post<PerformanceReservationResponse>(`${this.uri}/${action}`, state, {
          ...OPTIONS,
          changes: action === 'reserve',
        })
        // An answer counts only with the mark of its request. Without any, nothing would ever follow.
        .pipe(refuseWithout('uuid'), map(toImmutableReservationState))
    );
  }
}

/**
 * Some back ends keep one cart for a date. Its seats of another quota can't be booked with those of the quota that was
 * asked for, so they don't count.
 */
function inQuota(state: PerformanceReservationState, quotaId?: QuotaId): PerformanceReservationState {
  const { selected } = state;
  // A missing or zero quota in the answer counts as NO_QUOTA. On a mismatch the other details of
  // the performance stay, but seats, price, promotion, reasons and alternatives go, because they
  // belong to the other quota's cart.
  if (!selected || !quotaId || (selected.quotaId || NO_QUOTA) === quotaId) return state;
  return {
    selected: {
      ...selected,
      quotaId: quotaId === NO_QUOTA ? undefined : quotaId,
      seatReservations: List(),
      executedPriceBrutto: 0,
      promotionId: undefined,
      applicabilityFailReasons: undefined,
    },
    alternatives: List(),
  };
}
