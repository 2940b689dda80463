/*
 * Asks whether a cart can be paid and turns the answer into store actions. The observable methods
 * put the question to the back end. A positive answer goes through preparePayment, which lays out
 * the payment method and the credits and then navigates; a refusal goes through explainRefusal,
 * which picks one action in reply. Both return their actions instead of dispatching them, so the
 * caller has to pass them to the store in the order given. The loading overlay is the exception,
 * as it is handled here directly.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { concat } from 'rxjs';
import { ReferralProvider } from '@app/community/referral.provider';
import { apiErrorOf } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PaymentInfo, PerformanceId } from '@app/core/records';
import { ErrorStatusLabel, isSpendable, purposeOf } from '@app/core/records';
import { PaymentService } from '@app/payment/payment.service';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PurchaseChoicesService } from '@app/store/payment/purchase-choices.service';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { injectLoadingUntilNavigated } from './loading-until-navigated';
import { ReservationProvider } from './reservation.provider';

/** The last question before the payment page: can this be paid? */
@Injectable({ providedIn: 'root' })
export class BookabilityService {
  private readonly read = injectRead();
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly paymentService = inject(PaymentService);
  private readonly referralProvider = inject(ReferralProvider);
  private readonly choices = inject(PurchaseChoicesService);
  private readonly keepLoadingUntilNavigated = injectLoadingUntilNavigated();

  /** Vouchers and donations lie in a cart without a performance. */
  isBookable$(performanceId?: PerformanceId): Observable<PaymentInfo> {
    // concat subscribes to the question once credited$ has completed, so credits from a referral
    // are counted in the answer. An error in credited$ ends the stream before the question is
    // asked.
    return concat(
      // The answer proposes the credits that there are.
      this.referralProvider.credited$,
      performanceId
        ? this.reservationProvider.isBookable$(performanceId)
        : this.paymentService.fetchPaymentInfo$(),
    );
  }

  buyWithoutSeats$(performanceId: PerformanceId): Observable<PaymentInfo> {
    return this.reservationProvider.simpleReservation$({ performanceId });
  }

  /** Lays out what the payment page starts with, and leads there. */
  preparePayment({ paymentInfo, navigation }: ReturnType<typeof PaymentActions.isBookableSuccess>): Action[] {
    // An answer without payment info lays out nothing, and below it doesn't navigate either.
    const actions = paymentInfo ? this.layOut(paymentInfo) : [];
    // With payment info but no target, or an empty one, the layout still reaches the store and the
    // user stays on the page, so the overlay has to close here.
    if (!paymentInfo || !navigation.redirectUrl?.length) {
      void this.loadingProvider.dismiss();
      return actions;
    }
    // The overlay stays up until the navigation is over. The layout comes before the navigation,
    // so that the payment page finds its state ready.
    this.keepLoadingUntilNavigated();
    return [...actions, RouterActions.navigate(navigation.redirectUrl, navigation.navigationOptions)];
  }

  /** An organiser may want to know more about the customer, who can go on to the payment once they have told it. */
  explainRefusal(refusal: ReturnType<typeof PaymentActions.isBookableError>): Action {
    const { error, eventId, performanceId } = refusal;
    const event = this.read(EventItemsSelectors.selectEventItem(eventId ?? 0));
    const performanceReservation = this.read(
      PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId ?? ''),
    );
    // The partner named by the refusal goes before the one of the event.
    const partnerId = refusal.partnerId ?? event?.additionalEventInfo?.partnerInformation?.id;
    const { errorStatusLabel } = apiErrorOf(error);
    // Without a partner there is no one to collect the values for, so even a refusal for missing
    // values is then handled as an ordinary error.
    if (errorStatusLabel !== ErrorStatusLabel.MISSING_REQUIRED_CUSTOMER_VALUES || !partnerId) {
      return PerformanceReservationActions.handleError({
        error,
        performanceReservation: performanceReservation ?? null,
      });
    }
    // With event 1 and performance '12' the target is payment, checkout, 1, '12'. If either id is
    // missing, it is the bare checkout page.
    const page = ['payment', 'checkout'];
    const question = PaymentActions.isBookable({
      eventId,
      performanceId,
      partnerId: refusal.partnerId,
      navigation: {
        redirectUrl: eventId && performanceId ? [...page, eventId, performanceId] : page,
        navigationOptions: { queryParams: { quotaId: performanceReservation?.selected?.quotaId } },
      },
    });
    // A purchase that was already under way is continued as it was. Otherwise the question above
    // is asked again, now with the customer's values filled in.
    return ProfileActions.updateRequiredCustomerValues({
      partnerId,
      continueAction: refusal.purchase ?? question,
    });
  }

  /** The back end proposes a way to pay and some credits. What the customer has chosen before goes first. */
  private layOut(paymentInfo: PaymentInfo): Action[] {
    const { existingCredits, selectedCredits, paymentProcessingTypes } = paymentInfo;
    const { paymentMethod: chosen, credits } = this.choices.of(purposeOf(paymentInfo));
    // Stays undefined when no payment types are listed, and the preferred type of the back end is
    // then used.
    const isOffered = paymentProcessingTypes?.some(({ type }) => type === chosen);
    const paymentMethod = this.paymentService.checkPreferredPaymentMethod(
      isOffered ? chosen : paymentInfo.preferredPaymentProcessingType,
      paymentProcessingTypes,
    );
    // If the amount is missing or 0, no credit counts as too large.
    const { executedTicketPriceAmount: ticketAmount } = paymentInfo.reservation;
    // What was applied to a dearer cart may need more tickets than are left.
    const tooLarge = existingCredits?.filter((credit) => ticketAmount && !isSpendable(credit, ticketAmount));
    // Only an explicit false drops a proposed credit. With choices of 1 as false and nothing noted
    // for 2, a proposal of 1 and 2 leaves 2.
    const proposed = (selectedCredits ?? []).filter(
      ({ id }) => credits.get(id) !== false && !tooLarge?.some((credit) => credit.id === id),
    );
    // The credits have to be in the store before they are selected by id. The customer's earlier
    // choices are repeated last, on top of the proposal.
    return [
      PaymentActions.updatePaymentMethod({ paymentMethod }),
      ...(existingCredits?.length ? [CreditsActions.fetchSuccess({ credits: existingCredits })] : []),
      ...proposed.map(({ id }) => CreditsActions.select({ id })),
      ...this.choices.repeat(paymentInfo),
    ];
  }
}
