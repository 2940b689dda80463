import { DestroyRef, inject, InjectionToken } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { filter, take } from 'rxjs';
import type { EventId, PerformanceId, PerformanceReservation, QuotaId } from '@app/core/records';
import { createUuid, NO_QUOTA } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectRead } from '@app/store/inject-read';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';

interface Choice {
  quotaId: QuotaId;
  reservation: PerformanceReservation;
  /** The user has chosen or removed seats since they were fetched: each change bears a `uuid`. */
  hasChanged: boolean;
  /** Of the party, which may still have no seats. */
  numberOfTickets?: number;
}

/** Of the pages that have closed, by their date. What is reserved after that, in the cart for instance, takes their place. */
const LAST_CHOICES = new InjectionToken('LAST_CHOICES', {
  factory: () => {
    const choices = new Map<PerformanceId, Choice>();
    inject(Actions)
      .pipe(ofType(PerformanceReservationActions.reserveSuccess))
      .subscribe(({ performanceId }) => choices.delete(performanceId));
    return choices;
  },
});

/** What the user has chosen for a date, to be brought back later. */
function injectChoice(performanceId: PerformanceId) {
  const store = inject(Store);
  const read = injectRead();
  return {
    read(): Choice | undefined {
      const { selected: reservation, uuid } =
        read(PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId)) ?? {};
      const { numberOfTickets } = read(CartSelectors.selectCartPreferences(performanceId));
      const hasChanged = !!uuid;
      return (
        reservation && { quotaId: reservation.quotaId ?? NO_QUOTA, reservation, hasChanged, numberOfTickets }
      );
    },
    bringBack({ reservation: selected, numberOfTickets: set }: Choice): void {
      store.dispatch(
        PerformanceReservationActions.fetchSuccess({
          performanceId,
          performanceReservation: { selected, alternatives: List() },
          checkForAlternatives: false,
        }),
      );
      if (set) store.dispatch(CartActions.updateNumberOfTickets({ performanceId, set }));
      store.dispatch(
        PerformanceReservationActions.simulatePrice({
          performanceId,
          performanceReservation: selected,
          checkForAlternatives: true,
          uuid: createUuid(),
        }),
      );
    },
  };
}

/**
 * The store holds the seats of one quota. Whoever comes back to another finds what they have chosen there: `load` fetches
 * the seats of the quota that is chosen now.
 */
export function injectLoadOfQuota(performanceId: PerformanceId) {
  const store = inject(Store);
  const read = injectRead();
  const choice = injectChoice(performanceId);
  const chosenBefore = new Map<QuotaId, Choice>();
  let loadedId: QuotaId | undefined;
  return (quotaId: QuotaId | undefined, load: () => void): void => {
    if (quotaId === undefined) {
      // The quota of a link is still being checked, and loads its seats by itself.
      if (read(QuotaSelectors.selectQuotasFetching(performanceId))) return;
      // Whoever may not have it gets the regular ones, at their prices alone.
      store.dispatch(QuotaActions.resetSelectedQuota({ performanceId }));
      return;
    }
    const held = choice.read();
    // What is there at first belongs to a page below.
    const isSwitch = loadedId !== undefined && loadedId !== quotaId;
    loadedId = quotaId;
    load();
    if (!isSwitch || held?.quotaId === quotaId) return;
    // Nothing is held after the box office has refused the last quota.
    if (held) chosenBefore.set(held.quotaId, held);
    const before = chosenBefore.get(quotaId);
    chosenBefore.delete(quotaId);
    // The back end may still hold the seats of a choice that is empty by now.
    if (before?.hasChanged || before?.reservation.seatReservations.size) choice.bringBack(before);
  };
}

interface SeatPage {
  eventId: EventId;
  performanceId: PerformanceId;
  /** For a page that was left before it had a reservation. */
  reload: () => void;
}

/**
 * The seat plan and the best-seat page of one date share its reservation, and each takes it along when it closes. Brings
 * back what was chosen on the page below.
 */
export function keepSeats({ eventId, performanceId, reload }: SeatPage): void {
  const store = inject(Store);
  const read = injectRead();
  const choice = injectChoice(performanceId);
  const routerService = inject(RouterService);
  const path = routerService.currentPath;
  // A swipe back shows the page below before the router leads there, and may be broken off.
  const isHere = () => routerService.currentPath === path;
  let kept: Choice | undefined;

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => (kept = choice.read()));

  inject(Actions)
    .pipe(
      ofType(PerformanceReservationActions.reset),
      filter((closed) => closed.performanceId === performanceId && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      if (!kept) return reload();
      const { quotaId } = kept;
      if (read(QuotaSelectors.selectSelectedQuotaId(performanceId)) !== quotaId) {
        store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
      choice.bringBack(kept);
    });

  // The back end still holds the seats of the last visit to the payment, also those that were removed after it.
  const lastChoices = inject(LAST_CHOICES);
  const last = lastChoices.get(performanceId);
  lastChoices.delete(performanceId);
  inject(Actions)
    .pipe(
      ofType(PerformanceReservationActions.fetchSuccess),
      filter((answer) => answer.performanceId === performanceId),
      take(1),
      takeUntilDestroyed(),
    )
    .subscribe(({ performanceReservation: { selected: held } }) => {
      const isOfQuota = last?.quotaId === (held?.quotaId ?? NO_QUOTA);
      if (last && isOfQuota && held?.seatReservations.size) choice.bringBack(last);
    });

  // By then the listeners above have ended: the page doesn't hear itself.
  inject(DestroyRef).onDestroy(() => {
    const chosen = choice.read();
    if (chosen?.hasChanged) lastChoices.set(performanceId, chosen);
    store.dispatch(PerformanceReservationActions.reset({ performanceId }));
  });
}
