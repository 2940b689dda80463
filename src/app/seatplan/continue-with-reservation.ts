import type { Signal } from '@angular/core';
import { DestroyRef, inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, defer, exhaustMap, filter, first, switchMap, takeUntil, tap, timeout } from 'rxjs';
import { BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { EventItem, PerformanceId } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';

/** The longest wait for a price. A request without an answer gives up before that. */
const LIMIT_MS = BOX_OFFICE_TIMEOUT_MS + 5000;

interface SeatChoice {
  performanceId: PerformanceId;
  eventItem: Signal<EventItem | undefined>;
  /** The translation key of a title and a message for somebody who has chosen nothing yet. */
  noTickets: string;
}

/**
 * Leads on from the choice of seats, once their price is known. The loading overlay keeps further taps away, and stays for
 * the checks before the cart. Whoever goes to another page meanwhile is left alone.
 */
export function injectContinueWithReservation({ performanceId, eventItem, noTickets }: SeatChoice) {
  const store = inject(Store);
  const loadingProvider = inject(LoadingProvider);
  const alerts = inject(AlertService);
  const leaving$ = inject(Router).events.pipe(filter((event) => event instanceof NavigationStart));
  const reservation = store.selectSignal(PerformanceReservationSelectors.selectSelected(performanceId));
  // The checks before the cart may still run when somebody goes back.
  inject(DestroyRef).onDestroy(() => void loadingProvider.dismiss());

  async function checkOut(): Promise<void> {
    const [selected, event] = [reservation(), eventItem()];
    if (selected?.seatReservations.size && event) {
      store.dispatch(
        PerformanceReservationActions.continueWithReservationHooks({ performanceId, eventItem: event }),
      );
      return;
    }
    await loadingProvider.dismiss();
    if (!selected) return;
    await alerts.show({ header: `${noTickets}.title`, message: `${noTickets}.message`, buttons: ['OK'] });
  }

  async function giveUp(): Promise<void> {
    await loadingProvider.dismiss();
    store.dispatch(showToast('loading.failed'));
  }

  return rxMethod<void>(
    exhaustMap(() =>
      defer(() => loadingProvider.present()).pipe(
        switchMap(() => store.select(PerformanceReservationSelectors.isFetching)),
        first((isFetching) => !isFetching),
        timeout(LIMIT_MS),
        switchMap(checkOut),
        catchError(giveUp),
        tap({ unsubscribe: () => void loadingProvider.dismiss() }),
        takeUntil(leaving$),
      ),
    ),
  );
}
