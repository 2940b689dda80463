/*
 * Takes the customer through a fixed row of checks and dialogs, and ends in the actions that
 * reserve the seats, which the caller has to dispatch. Each step can end the way, and the result
 * is then an empty array. The store is the shared state: it can change while a dialog is open, so
 * the reservation is read from it again after the dialogs instead of being handed from step to
 * step. Only the renewal of prices after a sign-in dispatches by itself.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, PerformanceId, PerformanceReservation } from '@app/core/records';
import { createUuid, joinWithLastSeparator } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { EntryRegulationsModalComponent } from './entry-regulations-modal/entry-regulations-modal.component';
import { ReservationProvider } from './reservation.provider';

type Start = ReturnType<typeof PerformanceReservationActions.continueWithReservationHooks>;

/**
 * What stands between the chosen seats and their reservation: required promotions, the sign-in, the organiser's entry
 * regulations, and questions about the customer. The loading overlay gives way to each dialog, and is up again after it.
 */
@Injectable({ providedIn: 'root' })
export class ReservationHooksService {
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly loginService = inject(LoginService);
  private readonly modalController = inject(ModalController);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  /** Gives the actions that reserve the seats, or none when the way ends before that. */
  async run({ performanceId, eventItem }: Start): Promise<Action[]> {
    // A signal and not a snapshot: each call of `selected()` gives what the store holds at that
    // moment. `chosen` is the state at the start, and serves as a fallback until the last check.
    const selected = this.store.selectSignal(PerformanceReservationSelectors.selectSelected(performanceId));
    const chosen = selected();
    if (!chosen) return [];
    // Comes before the sign-in, so that nobody signs in for a choice that can't go on anyway.
    if (lacksRequiredPromotion(chosen)) {
      await this.nameRequiredPromotions(chosen);
      return [];
    }
    // Customers who are signed in already skip both the dialog and the new prices.
    if (!this.authenticated()) {
      await this.loadingProvider.dismiss();
      if (!(await this.loginService.loginWithModal())) return [];
      // Only dispatches, and goes on without waiting for the answer. `selected()` is read again
      // further down and gives the prices that the store has by then.
      this.renewPrices(performanceId, selected() ?? chosen);
    }
    if (!(await this.acceptEntryRegulations(eventItem))) return [];

    void this.loadingProvider.present();
    const asked = selected() ?? chosen;
    const answered = await this.reservationProvider.checkCustomerForm(
      // Drops an earlier refusal as long as there is a form, so that it is shown again.
      asked.contactForm ? { ...asked, refusedContact: undefined } : asked,
    );
    // Seats may have been lost, and prices have changed, while a dialog was open.
    const reservation = selected();
    // Has no fallback to `chosen`, unlike the reads above: that could reserve seats which the
    // store has lost in the meantime. A reservation with an empty seat list ends the way as well.
    if (!answered || !reservation?.seatReservations.size) return [];
    void this.loadingProvider.present();

    const { quotaId, seatReservations } = reservation;
    // Only `refusedContact` comes from the answer to the form; seats and prices are those of the
    // store after it. This is the one place here that reserves with `isBookable: true` and a
    // redirect to the checkout.
    return [
      SeatplanActions.selectedTickets({
        eventItems: [eventItem],
        performanceId,
        ticketCount: seatReservations.size,
      }),
      PerformanceReservationActions.reserve({
        performanceId,
        performanceReservation: { ...reservation, refusedContact: answered.refusedContact },
        checkForAlternatives: false,
        uuid: createUuid(),
        isBookable: true,
        navigation: {
          redirectUrl: ['payment', 'checkout', eventItem.id, performanceId],
          navigationOptions: { queryParams: { quotaId } },
        },
      }),
    ];
  }

  private async nameRequiredPromotions({ requiredPromotions = [] }: PerformanceReservation): Promise<void> {
    await this.loadingProvider.dismiss();
    const promotionLabels = joinWithLastSeparator(
      requiredPromotions.map(({ promotionLabel }) => promotionLabel),
      this.text('generic.labels.or'),
    );
    // Two or more promotions take the plural text, a single one the singular, so both keys need a
    // translation.
    const text = requiredPromotions.length > 1 ? 'promotion-plural' : 'promotion-singular';
    await this.alerts.show({
      header: 'promotion.required-promotion.header',
      subHeader: this.text(`promotion.required-promotion.message.${text}`, {
        promotionLabels,
      }),
      buttons: ['OK'],
    });
  }

  /** Customers may pay other prices than visitors, and see them even if they stop at the next dialog. */
  private renewPrices(performanceId: PerformanceId, performanceReservation: PerformanceReservation): void {
    const { quotaId } = performanceReservation;
    // `followUpOf` falls back on the previous reservation after a refusal, and that one was priced
    // before the sign-in, so it is cleared before new prices are asked for.
    this.store.dispatch(PerformanceReservationActions.clearPreviousReservation({ performanceId }));
    this.store.dispatch(PricesActions.fetch({ performanceId, quotaId }));
    // Lets a cheaper version of the seats be taken, which the final reservation in `run` turns
    // off.
    this.store.dispatch(
      PerformanceReservationActions.simulatePrice({
        performanceId,
        performanceReservation,
        checkForAlternatives: true,
        uuid: createUuid(),
      }),
    );
  }

  /**
   * Gives true when there is nothing to agree to, and otherwise what the customer answers in the
   * dialog.
   */
  private async acceptEntryRegulations({ additionalEventInfo }: EventItem): Promise<boolean> {
    const partnerInformation = additionalEventInfo?.partnerInformation;
    const { consentRequired, entryRegulationsText, entryRegulationsLink } = partnerInformation ?? {};
    // Consent that is required without a text or a link has nothing to show, and passes without a
    // dialog. One of the two is enough to open it.
    if (!consentRequired || !(entryRegulationsText || entryRegulationsLink)) return true;

    await this.loadingProvider.dismiss();
    const modal = await this.modalController.create({
      component: EntryRegulationsModalComponent,
      componentProps: { partnerInformation },
    });
    const { data } = await answerOf<{ canContinue: boolean }>(modal, 'onWillDismiss');
    // A dialog that closes without data counts as a refusal.
    return data?.canContinue ?? false;
  }
}

/** Seats that only stay free beside the tickets can't have one. */
function lacksRequiredPromotion({ requiredPromotions, seatReservations }: PerformanceReservation): boolean {
  // One required promotion per seat is enough, but each seat that isn't a gap seat needs one. With
  // 7 and 8 required, seats with 7 and 8 pass, while a seat with 7 beside one without a promotion
  // doesn't. An empty or absent list requires nothing.
  return (
    !!requiredPromotions?.length &&
    seatReservations.some(
      ({ gapSeat, promotionId }) => !gapSeat && !requiredPromotions.some(({ id }) => id === promotionId),
    )
  );
}
