import { DestroyRef, inject, InjectionToken } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { filter } from 'rxjs';
import type { EventId, PerformanceId, PerformanceReservation, QuotaId } from '@app/core/records';
import { createUuid, NO_QUOTA } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectRead } from '@app/store/inject-read';
import { isSameReservation } from '@app/store/performance-reservation/is-same-reservation';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';

interface Choice {
  reservation: PerformanceReservation;
  /** How many people come along. They may still have no seats. */
  numberOfTickets?: number;
}

const keyOf = (performanceId: PerformanceId, quotaId?: QuotaId) => `${performanceId}/${quotaId ?? NO_QUOTA}`;

/**
 * What the user has chosen since the last reservation, by date and quota. Until the next one the back end still tells of the
 * seats before, also of those that were removed.
 */
const CHOICES = new InjectionToken('CHOICES', {
  factory: () => {
    const choices = new Map<string, Choice>();
    const read = injectRead();
    const actions$ = inject(Actions);
    actions$
      .pipe(ofType(PerformanceReservationActions.simulatePrice))
      .subscribe(({ performanceId, performanceReservation: reservation }) => {
        const { numberOfTickets } = read(CartSelectors.selectCartPreferences(performanceId));
        choices.set(keyOf(performanceId, reservation.quotaId), { reservation, numberOfTickets });
      });
    actions$
      .pipe(ofType(PerformanceReservationActions.reserveSuccess))
      .subscribe(({ performanceId, performanceReservation: reserved }) => {
        const latest = read(PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId));
        if (isSameReservation(latest, reserved)) {
          choices.delete(keyOf(performanceId, reserved.selected?.quotaId));
        }
      });
    return choices;
  },
});

interface SeatPage {
  eventId: EventId;
  performanceId: PerformanceId;
  /** For a page that was left before it had a reservation. */
  reload: () => void;
}

/**
 * Keeps what is chosen on a page of seats. The store has room for one reservation of a date: another quota takes its place,
 * and so do answers of the back end, and the seat plan or the best-seat page that lies above. Returns what loads the seats of
 * a quota.
 */
export function keepSeats({ eventId, performanceId, reload }: SeatPage) {
  const store = inject(Store);
  const read = injectRead();
  const choices = inject(CHOICES);
  /** Choices from earlier pages. They only replace seats that the back end holds: without any, a visit begins anew. */
  const earlier = new Set(choices.values());
  const routerService = inject(RouterService);
  const path = routerService.currentPath;
  // A swipe back shows the page below before the router leads there, and may be broken off.
  const isHere = () => routerService.currentPath === path;
  let left: Choice | undefined;

  function bringBack({ reservation: selected, numberOfTickets: set }: Choice): void {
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
  }

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      const reservation = read(PerformanceReservationSelectors.selectSelected(performanceId));
      const { numberOfTickets } = read(CartSelectors.selectCartPreferences(performanceId));
      left = reservation && { reservation, numberOfTickets };
    });

  const actions$ = inject(Actions);
  // The page above has closed, and has taken the reservation along.
  actions$
    .pipe(
      ofType(PerformanceReservationActions.reset),
      filter((closed) => closed.performanceId === performanceId && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      if (!left) return reload();
      const quotaId = left.reservation.quotaId ?? NO_QUOTA;
      if (read(QuotaSelectors.selectSelectedQuotaId(performanceId)) !== quotaId) {
        store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
      bringBack(left);
    });

  actions$
    .pipe(
      ofType(PerformanceReservationActions.fetchSuccess),
      filter((answer) => answer.performanceId === performanceId),
      takeUntilDestroyed(),
    )
    .subscribe(({ performanceReservation: { selected: held } }) => {
      const choice = choices.get(keyOf(performanceId, held?.quotaId));
      if (choice && held?.seatReservations.size && earlier.delete(choice)) bringBack(choice);
    });

  // By then the listeners above have ended: the page doesn't hear itself.
  inject(DestroyRef).onDestroy(() => store.dispatch(PerformanceReservationActions.reset({ performanceId })));

  return (quotaId: QuotaId | undefined, load: () => void): void => {
    if (quotaId === undefined) {
      // The quota of a link is still being checked, and loads its seats by itself.
      if (read(QuotaSelectors.selectQuotasFetching(performanceId))) return;
      // The link's quota isn't open to this customer. The regular seats take its place, without its prices.
      store.dispatch(QuotaActions.resetSelectedQuota({ performanceId }));
      return;
    }
    load();
    const choice = choices.get(keyOf(performanceId, quotaId));
    if (!choice || earlier.has(choice)) return;
    const { selected, uuid } =
      read(PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId)) ?? {};
    const isOfQuota = !!selected && (selected.quotaId ?? NO_QUOTA) === quotaId;
    // An empty one may be that of the best-seat page above, which is about to close.
    const isToldByBackEnd = !uuid && !!selected?.seatReservations.size;
    if (!isOfQuota || isToldByBackEnd) bringBack(choice);
  };
}
