/*
 * Turns the back end's answers about a reservation into the actions that should follow, which the
 * methods mostly return for the caller to dispatch. A successful reservation is checked for
 * alternatives and then led on to configuration, payment or a message; a failed one becomes an
 * alert whose codes are first matched to the texts that exist. The question for the number of
 * tickets runs over several awaits and therefore checks that the customer is still on the same
 * page. Branches that end on this page also dismiss the loading indicator through stay.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { PerformanceId } from '@app/core/records';
import {
  ErrorContext,
  ErrorStatusLabel,
  joinWithLastSeparator,
  maxTicketsInCart,
  NotBookableReason,
} from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import type { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { GapSeatsProvider } from './gap-seats.provider';
import { injectLoadingUntilNavigated } from './loading-until-navigated';
import { refusedPromotions } from './refused-promotions';
import { ReservationProvider } from './reservation.provider';
import { decideOnReserved } from './reserve-outcome';

/**
 * The payload without its action type, so that the answer to a reservation fits as well and
 * afterReserve can pass it on unchanged.
 */
type Answer = Omit<ReturnType<typeof PerformanceReservationActions.fetchSuccess>, 'type'>;
type Reserved = ReturnType<typeof PerformanceReservationActions.reserveSuccess>;
type Failure = ReturnType<typeof PerformanceReservationActions.handleError>;

/** Where the texts for the back end's codes stand. */
const TEXTS = ErrorContext.CART;

/** What follows from the back end's answers about a reservation. */
@Injectable({ providedIn: 'root' })
export class ReservationAnswersService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly gapSeats = inject(GapSeatsProvider);
  private readonly rememberPage = injectStillHere();
  private readonly keepLoadingUntilNavigated = injectLoadingUntilNavigated();

  /** `request` names the call that was answered; a second attempt takes the same one. */
  checkForAlternatives(answer: Answer, request?: { simulate: true } | { reserve: true }): Action[] {
    const { performanceId, performanceReservation, checkForAlternatives } = answer;
    // The promotions are looked up when the answer arrives, so the check works with those the
    // store holds at that moment.
    const promotions = PromotionSelectors.selectPromotionsForPerformance(performanceId);
    return this.reservationProvider.checkForAlternatives({
      performanceId,
      performanceReservation,
      promotions: this.read(promotions),
      checkForAlternatives,
      ...request,
    });
  }

  afterReserve(answer: Reserved): Action[] {
    // The actions from the check for alternatives come first, then those that lead on. Both parts
    // run before anything is returned, so leadOn may already have dismissed the loading indicator
    // when the caller gets the list.
    return [...this.checkForAlternatives(answer, { reserve: true }), ...this.leadOn(answer)];
  }

  /** A refusal names the promotions that it is about, as far as the seats have any. */
  explainFailure({ error, performanceReservation }: Failure): Action[] {
    const body = apiErrorOf(error);
    // The labels come from the untouched error, because withFittingCodes later replaces the seat
    // ids by a plain true. Two labels become "U27 or Students"; none gives an empty string, which
    // selects the texts for a nameless promotion.
    const labels = refusedPromotions(body, performanceReservation?.selected?.seatReservations);
    const promotionLabel = joinWithLastSeparator(labels, this.text('generic.labels.or'));
    const text = this.errorProvider.getErrorMessage(this.withFittingCodes(error, promotionLabel), TEXTS, {
      promotionLabel,
    });
    // This refusal can be resolved by the customer, so the text moves to the header and a button
    // to request another mail joins the OK.
    if (body.errorStatusLabel === ErrorStatusLabel.REQUIRED_EMAILVERIFICATION_MISSING) {
      const sendAgain = {
        text: this.text('auth.register.send-verification-mail'),
        handler: () => this.store.dispatch(ProfileActions.sendVerificationMail()),
      };
      return [AlertActions.create({ options: { header: text, buttons: [sendAgain, 'OK'] } })];
    }
    // An empty text yields no action, as an alert without words would only be in the way.
    return text ? [AlertActions.create({ options: { message: text, buttons: ['OK'] } })] : [];
  }

  /** Without an answer, the number of tickets stays as it is. Another number needs other seats. */
  async askForTicketAmount(performanceId: PerformanceId): Promise<Action> {
    // The page has to be remembered before the first await; afterwards the customer may already be
    // elsewhere.
    const isStillHere = this.rememberPage();
    // The defaults apply where the store has no value: one ticket held and the general maximum.
    // The seat id has no default, and its absence is handled below.
    const {
      numberOfTickets: held = 1,
      maxTicketsInCart: max = maxTicketsInCart,
      seedSeatId: seatId,
    } = this.read(CartSelectors.selectCartPreferences(performanceId));
    const texts = 'seatplan.persons.alert.';
    const alert = await this.alerts.show({
      header: `${texts}header`,
      subHeader: `${texts}message`,
      inputs: Array.from({ length: max }, (_, index) => {
        // The index starts at 0 and the number of tickets at 1, so a maximum of 6 offers 1 to 6.
        const number = index + 1;
        const label = this.text(`${texts}radio-label.${number === 1 ? 'singular' : 'plural'}`, { number });
        return { type: 'radio', label, value: number, checked: number === held };
      }),
      buttons: ['Ok'],
    });
    const { data } = await alert.onDidDismiss<{ values?: number }>();
    // A dialog that is closed without a button brings no data, and the held number counts as the
    // answer.
    const answer = data?.values ?? held;
    const change = (set: number) => CartActions.updateNumberOfTickets({ performanceId, set });
    // With no seat to start from, or with the same number as before, there is nothing to place
    // anew and setting the number is enough.
    if (!seatId || answer === held) return change(answer);
    // New seats need what install provides, and the customer on the same page. If either is
    // lacking, the held number is set again, so that number and seats still agree.
    if (!(await this.gapSeats.install()) || !isStillHere()) return change(held);
    // The number is dispatched before the seat is returned, so that the store holds it by the time
    // addFromSeatplan is handled. In the reverse order the seats would be placed for the old
    // number.
    this.store.dispatch(change(answer));
    return CartActions.addFromSeatplan({ performanceId, seatId });
  }

  private leadOn({ performanceId, performanceReservation, isBookable, navigation }: Reserved): Action[] {
    const { selected, alternatives } = performanceReservation;
    // Without a selected reservation there is nowhere to lead, but the loading indicator still has
    // to go.
    if (!selected) return this.stay();
    const { eventId, quotaId } = selected;
    const outcome = decideOnReserved(selected, alternatives, isBookable);
    switch (outcome.next) {
      case 'configuration':
        // The loading indicator is kept over the change of page, so this branch must not go
        // through stay, which would dismiss it at once.
        this.keepLoadingUntilNavigated();
        return [RouterActions.navigate(['cart', eventId, performanceId], { queryParams: { quotaId } })];
      case 'payment':
        // Payment does not dismiss the loading indicator here either. An answer without navigation
        // gets one whose redirectUrl is null.
        return [
          PaymentActions.isBookable({
            eventId,
            performanceId,
            navigation: navigation ?? { redirectUrl: null },
          }),
        ];
      case 'explanation':
        // The provider does the explaining, so no alert is returned; a second message would cover
        // the first.
        this.reservationProvider.missingSubscription(performanceReservation);
        return this.stay();
      case 'refusal': {
        const { reason, promotionLabel } = outcome;
        const message = this.text(TEXTS + this.codeFor(reason, promotionLabel), { promotionLabel });
        return this.stay(
          AlertActions.create({ options: { header: `${TEXTS}title`, message, buttons: ['OK'] } }),
        );
      }
      case 'stay':
        return this.stay();
    }
  }

  /**
   * The dismissal is not awaited, so the actions come back at once. Called without arguments it
   * gives an empty list.
   */
  private stay(...actions: Action[]): Action[] {
    void this.loadingProvider.dismiss();
    return actions;
  }

  /** Many texts name the promotion, and have a variant for when it has no name. A refusal never names memberships. */
  private codeFor(reason: string, promotionLabel?: string | null): string {
    if (reason === NotBookableReason.SUBSCRIPTION_REQUIRED) return 'USER_IS_MISSING_SUBSCRIPTION';
    const suffix = promotionLabel ? '' : '-nopromotion';
    // The variant is tried first, then the plain code, then UNKNOWN. SEATNOTAVAILABLE without a
    // name tries SEATNOTAVAILABLE-nopromotion and settles for SEATNOTAVAILABLE if only that has a
    // text. With a name the suffix is empty and both candidates are the same.
    return [reason + suffix, reason].find((code) => this.isKnown(code)) ?? `UNKNOWN${suffix}`;
  }

  private withFittingCodes(error: unknown, promotionLabel: string): unknown {
    const body = apiErrorOf(error);
    const { attachedObject, errorStatusLabel: label } = body;
    if (attachedObject) {
      // The codes become keys of a new object, so two codes that end at the same text, such as two
      // unknown ones, merge into one entry and the text is not repeated.
      const codes = Object.keys(attachedObject).map(
        (code) => [this.codeFor(code, promotionLabel), true] as const,
      );
      return { error: { ...body, attachedObject: Object.fromEntries(codes) } };
    }
    // A label without a text of its own is passed on unchanged and left to the error provider,
    // instead of being turned into UNKNOWN here.
    return label && this.isKnown(label)
      ? { error: { ...body, errorStatusLabel: this.codeFor(label, promotionLabel) } }
      : error;
  }

  private isKnown(code: string): boolean {
    // A missing translation comes back as its own key, so a text that equals the key means that
    // there is none.
    return this.text(TEXTS + code) !== TEXTS + code;
  }
}
