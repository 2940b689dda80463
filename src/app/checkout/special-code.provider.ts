/*
 * Turns a code into a credit, a promotion or a verdict on what it is good for, by asking the back
 * end and dispatching to the store what the answer changes. Validation, promotion and credit share
 * one path: get$ sends the request, and explain turns a failure into a message and a completed
 * stream, so callers must be ready for completion without a value. An invitation goes through a
 * deep link click instead and handles its own errors. Selections and open credits live in the
 * store and are read when needed.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { InterpolationParameters } from '@ngx-translate/core';
import type { Map } from 'immutable';
import type { Observable } from 'rxjs';
import {
  catchError,
  debounceTime,
  EMPTY,
  finalize,
  first,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { DeepLinkProvider } from '@app/community/deep-link.provider';
import { ReferralProvider } from '@app/community/referral.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiErrorOf, ErrorProvider, isRejected } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS, Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type {
  Credit,
  CreditCodeRedemption,
  CreditId,
  EventId,
  Html,
  PerformanceId,
  PromotionCodeRedemption,
  SpecialCodeValidation,
} from '@app/core/records';
import { ErrorContext, toImmutableReservationState } from '@app/core/records';
import { filterNotNull, unlessDone } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { SpecialCodeTrackingActions } from '@app/store/tracking/special-code-tracking.actions';

/**
 * The customer's credits, and the codes that bring a credit or a promotion. A refused code is explained to the user
 * here, and its call ends without a value.
 */
@Injectable({ providedIn: 'root' })
export class SpecialCodeProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly alerts = inject(AlertService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly deepLinkProvider = inject(DeepLinkProvider);
  private readonly referralProvider = inject(ReferralProvider);

  fetchOpenCredits(): Observable<Credit[]> {
    return this.api.getList<Credit>('/credit/open', { withChannel: true }).pipe(map(({ items }) => items));
  }

  isCreditSelected(id: CreditId): boolean {
    return this.read(CreditsSelectors.isCreditSelected(id));
  }

  getSelectedCredits(): Map<CreditId, Credit> {
    return this.read(CreditsSelectors.selectSelectedCredits);
  }

  toggleCredit(id: CreditId): void {
    this.store.dispatch(CreditsActions.toggle({ id }));
  }

  /** Finds out what a code is good for. */
  validateCode$(
    specialCode: string,
    performanceId?: PerformanceId | null,
  ): Observable<SpecialCodeValidation> {
    // The failure has to be recorded before explain swallows it; behind catchError the tap would
    // see no error any more.
    return this.get$<SpecialCodeValidation>('validate', { specialCode, performanceId }).pipe(
      tap({
        error: (error: unknown) =>
          this.store.dispatch(SpecialCodeTrackingActions.addError({ error, specialCode })),
      }),
      catchError(this.explain),
    );
  }

  /** Reports a code that was given out elsewhere. No page of this app asks for one. */
  validateCodeExternal$(secretCode: string, eventId: EventId): Observable<unknown> {
    // There is no explain in this call, so a failure reaches the subscriber as an error.
    const body = { secretCode, currentSalesChannelKey: this.api.channel, eventId };
    return this.api.post('/specialcode/external', body, { type: 'specialcode', unread: true });
  }

  /** Applies a promotion to the cart. */
  redeemPromotionCode$(
    specialCode: string,
    eventId?: EventId,
    performanceId?: PerformanceId | null,
  ): Observable<PromotionCodeRedemption> {
    // A change of the tickets that is still on its way would take the promotion back.
    const redemption$ = this.store.select(PerformanceReservationSelectors.isFetching).pipe(
      debounceTime(0),
      first((isFetching) => !isFetching),
      switchMap(() => this.get$<PromotionCodeRedemption>('redeem/promotion', { specialCode, performanceId })),
    );
    // The overlay covers the wait for the tickets as well as the request. debounceTime(0) puts the
    // check off to a later task, so that a fetch started in the same turn is still seen, and first
    // allows a single request however often the flag changes. The store is updated before the
    // subscriber gets the redemption.
    return this.whileLoading(redemption$).pipe(
      tap((redemption) => this.applyPromotion(redemption, eventId)),
      catchError(this.explain),
    );
  }

  /** Adds a credit to the account. */
  redeemCreditCode$(specialCode: string): Observable<Credit> {
    // A rejection is final, so EMPTY leaves the failure to explain. After another failure, such as
    // a broken connection, findGained$ looks for the credit in a fresh list, and a find goes on
    // like a regular answer.
    return this.get$<CreditCodeRedemption>('redeem/credit', { specialCode }).pipe(
      unlessDone((failure) => (isRejected(failure) ? EMPTY : this.findGained$(specialCode))),
      catchError(this.explain),
      // Also after a failure: the answer may have got lost on its way, but not the credit.
      finalize(() => this.store.dispatch(CreditsActions.fetch())),
      mergeMap(({ credit, voucherCode }) => {
        // An answer can be successful and still carry no credit. It is then refused without a
        // reason.
        if (!credit) {
          this.showRefusal();
          return [];
        }
        // Tracks the code as the answer spells it, or the one passed in if findGained$ has built
        // the redemption.
        this.store.dispatch(SpecialCodeTrackingActions.addSuccess({ specialCode: voucherCode }));
        this.showToast('specialcode.credits.added');
        return [credit];
      }),
    );
  }

  /** Follows another customer's invitation, which earns the welcome credit. */
  redeemInvitation$(referralId: string): Observable<unknown> {
    // Taken at the call, not at the subscription, so waiting for the user does not shift the time
    // of the click.
    const timestamp = new Date().toISOString();
    const url = `${this.saleschannelConfig().DEEPLINK_URL}/${referralId}`;
    // Waits until a user is there; take(1) keeps a later change of the user from registering a
    // second click. The timeout starts with the subscription and so includes that wait, but not
    // the creation of the credit further down.
    return this.store.select(AuthSelectors.selectUser).pipe(
      filterNotNull(),
      take(1),
      switchMap((user) => this.deepLinkProvider.createLinkClick({ timestamp, url }, user)),
      switchMap((click) => this.deepLinkProvider.registerLinkClick$(click)),
      timeout(ANSWER_TIMEOUT_MS),
      switchMap(({ id }) => {
        if (id) return this.referralProvider.createReferralCredit$(id);
        this.showRefusal();
        return EMPTY;
      }),
      tap(() => this.referralProvider.showCreditReceivedAlert()),
      catchError((error: unknown) => {
        void this.errorProvider.presentErrorAlert(error, ErrorContext.REFERRAL);
        return EMPTY;
      }),
    );
  }

  showToast(key: string, params?: InterpolationParameters): void {
    const message = this.text(key, params);
    this.store.dispatch(showToast(message, { duration: 2000 }));
  }

  /** The code is used up, even if its answer got lost. Nothing but the longer list tells what it has brought. */
  private findGained$(voucherCode: string): Observable<CreditCodeRedemption | false> {
    // With no list to compare with, credits already held would pass for new ones.
    if (this.read(CreditsSelectors.areUnknown)) return of(false);
    // Read before the request goes out. If 1 was held and the list has 1 and 9, credit 9 is the
    // gain; with none or several new ones the result is false, as the code can't be matched to one
    // of them.
    const held = this.read(CreditsSelectors.selectOpenCredits);
    return this.fetchOpenCredits().pipe(
      map((credits) => credits.filter(({ id }) => !held.has(id))),
      map(([credit, ...others]) => !!credit && !others.length && { credit, voucherCode }),
    );
  }

  /**
   * Marks every path but the validation as one that changes something; a new path counts as
   * changing unless it is excepted here.
   */
  private get$<Answer>(path: string, params: object): Observable<Answer> {
    return this.api.get<Answer>(`/specialcode/${path}`, {
      params,
      withChannel: true,
      changes: path !== 'validate',
    });
  }

  /** The reservation on the screen and the event's promotions change with the code. */
  private applyPromotion(redemption: PromotionCodeRedemption, eventId?: EventId): void {
    const { promotionCode, performancePromotion, performanceReservationWrapper } = redemption;
    this.store.dispatch(SpecialCodeTrackingActions.addSuccess({ specialCode: promotionCode }));
    if (eventId && performancePromotion) {
      this.store.dispatch(EventsActions.fetchPerformancePromotionSuccess({ eventId, performancePromotion }));
    }
    // Without a selected performance the reservation in the store stays as it is. The action takes
    // the id as a string, so a numeric 7 in the answer becomes '7'.
    if (performanceReservationWrapper?.selected) {
      this.store.dispatch(
        PerformanceReservationActions.fetchSuccess({
          performanceId: String(performanceReservationWrapper.selected.performanceId),
          performanceReservation: toImmutableReservationState(performanceReservationWrapper),
          checkForAlternatives: false,
        }),
      );
    }
    this.showToast('specialcode.popup.success');
    this.store.dispatch(CreditsActions.fetch());
  }

  /**
   * An arrow function in a field, since catchError gets it without its object and a method would
   * lose its "this". The back end's own reason goes into the refusal; a failure without one goes
   * to the general error alert.
   */
  private readonly explain = (error: unknown): Observable<never> => {
    const reason = apiErrorOf(error).promotionClientDescription;
    if (reason) this.showRefusal(reason);
    else void this.errorProvider.presentErrorAlert(error, ErrorContext.SPECIALCODE);
    return EMPTY;
  };

  private showRefusal(reason?: Html): void {
    const texts = 'specialcode.error';
    void this.alerts.show({
      header: `${texts}.title`,
      subHeader: `${texts}.subTitle`,
      message: reason,
      buttons: ['OK'],
    });
  }
}
