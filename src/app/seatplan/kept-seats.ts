import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { EventId, PerformanceId, PerformanceReservation } from '@app/core/records';
import { createUuid, NO_QUOTA } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { injectRead } from '@app/store/inject-read';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';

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
  const routerService = inject(RouterService);
  const path = routerService.currentPath;
  // A swipe back shows the page below before the router leads there, and may be broken off.
  const isHere = () => routerService.currentPath === path;
  let kept: PerformanceReservation | undefined;

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => (kept = read(PerformanceReservationSelectors.selectSelected(performanceId))));

  inject(Actions)
    .pipe(
      ofType(PerformanceReservationActions.reset),
      filter((closed) => closed.performanceId === performanceId && isHere()),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      if (!kept) return reload();
      const quotaId = kept.quotaId ?? NO_QUOTA;
      if (read(QuotaSelectors.selectSelectedQuotaId(performanceId)) !== quotaId) {
        store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
      store.dispatch(
        PerformanceReservationActions.simulatePrice({
          performanceId,
          performanceReservation: kept,
          checkForAlternatives: true,
          uuid: createUuid(),
        }),
      );
    });

  // By then the listeners above have ended: the page doesn't hear itself.
  inject(DestroyRef).onDestroy(() => store.dispatch(PerformanceReservationActions.reset({ performanceId })));
}
