/*
 * Turns a store action into analytics events and hands each one to the service it is addressed to.
 * The table maps an action's type to a build function; track looks that up, awaits the events
 * built from the action and its state, checks the user's consent and passes them one by one to
 * send. Building and sending share one try block, so an error in either is reported to the error
 * provider instead of rejecting the caller's promise.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { EventProvider } from '@app/catalogue/event.provider';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { SocialAnalyticsPort } from '@app/core/platform/social-analytics.port';
import { ErrorContext } from '@app/core/records';
import { UserSelectors } from '@app/store/user/user.selectors';
import { BranchProvider } from '../branch.provider';
import { CleverTapProvider } from '../clever-tap.provider';
import { AccountTrackingEffects } from './account-tracking.effects';
import { BookingTrackingEffects } from './booking-tracking.effects';
import { ContentTrackingEffects } from './content-tracking.effects';
import { EventTrackingEffects } from './event-tracking.effects';
import { InvitationTrackingEffects } from './invitation-tracking.effects';
import { PackageTrackingEffects } from './package-tracking.effects';
import { PaymentTrackingEffects } from './payment-tracking.effects';
import { PreOrderTrackingEffects } from './pre-order-tracking.effects';
import { RatingTrackingEffects } from './rating-tracking.effects';
import { ReservationTrackingEffects } from './reservation-tracking.effects';
import { SearchTrackingEffects } from './search-tracking.effects';
import { SeatplanTrackingEffects } from './seatplan-tracking.effects';
import { SubscriptionTrackingEffects } from './subscription-tracking.effects';
import { TicketTrackingEffects } from './ticket-tracking.effects';
import type { TrackingEvent } from './tracking-events';
import { withoutAbsent } from './tracking-records';
import type { TrackingContext } from './tracking-table';

/** What is told of which action. */
const rows = new Map(
  [
    AccountTrackingEffects,
    BookingTrackingEffects,
    ContentTrackingEffects,
    EventTrackingEffects,
    InvitationTrackingEffects,
    PackageTrackingEffects,
    PaymentTrackingEffects,
    PreOrderTrackingEffects,
    RatingTrackingEffects,
    ReservationTrackingEffects,
    SearchTrackingEffects,
    SeatplanTrackingEffects,
    SubscriptionTrackingEffects,
    TicketTrackingEffects,
  ]
    .flat()
    .map(({ type, build }) => [type, build]),
);

/** Tells the analytics services what has happened. Whatever fails here disturbs nobody. */
@Injectable({ providedIn: 'root' })
export class TrackingService {
  private readonly branchProvider = inject(BranchProvider);
  private readonly cleverTapProvider = inject(CleverTapProvider);
  private readonly socialAnalytics = inject(SocialAnalyticsPort);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly eventProvider = inject(EventProvider);
  /**
   * A signal, so that track can read the current value at the moment of sending and not one
   * remembered from the start.
   */
  private readonly allowTracking = inject(Store).selectSignal(UserSelectors.allowTracking);

  /** `state` is what the action has led to. */
  async track(action: Action, state: object): Promise<void> {
    // The map keeps one build per action type: if two rows had the same type, the later one would
    // replace the earlier. Actions without a row end here.
    const build = rows.get(action.type);
    if (!build) return;
    try {
      // Building may take a while, for instance when it fetches an event. Its selectors still read
      // the state passed in, even if the store has moved on in the meantime.
      const events = await build(action, this.createContext(state));
      // The user may have changed their mind since.
      if (this.allowTracking()) events.forEach((event) => this.send(event));
    } catch (error) {
      // Also reached when send throws, in which case the remaining events of the same action are
      // not sent.
      this.errorProvider.captureException(`Tracking of "${action.type}" failed`, error);
    }
  }

  private createContext(state: object): TrackingContext {
    return {
      read: (selector) => selector(state),
      errorMessage: (error) =>
        this.errorProvider.getErrorMessage(error, ErrorContext.SEATPLAN, undefined, true),
      // Takes the first value and rejects if the stream fails or completes without one. A build
      // that awaits this passes the rejection on to the catch in track.
      fetchEvent: (eventId) =>
        firstValueFrom(
          this.eventProvider.fetchEvent$(String(eventId), {
            includeBasicInfo: true,
            includeAdditonalInfo: true,
          }),
        ),
    };
  }

  private send({ to, name, parameters, valueToSum }: TrackingEvent): void {
    // Events without parameters stay without them, as withoutAbsent is called just where there are
    // some.
    const present = parameters && withoutAbsent(parameters);
    switch (to) {
      case 'branch':
        return this.branchProvider.sendBranchEvent(name, present);
      case 'cleverTap':
        return this.cleverTapProvider.recordEvent(name, present);
      case 'facebook':
        // The one target that takes valueToSum; for the other two it is dropped.
        return this.socialAnalytics.logEvent(name, present, valueToSum);
    }
  }
}
