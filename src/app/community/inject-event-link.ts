import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, distinctUntilChanged, from, of, startWith, switchMap } from 'rxjs';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import type { EventItem } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { BranchProvider } from './branch.provider';

/**
 * What the links to an event's chosen date are made from. They name the user, so whoever signs in gets others.
 * Undefined without a date, a user or Branch.
 */
export function injectEventLink(
  eventItem: Signal<EventItem | undefined>,
): Signal<BranchUniversalObject | undefined> {
  const branchProvider = inject(BranchProvider);
  // `BranchProvider` waits for a user too, but would go on after the component has gone.
  const userId$ = inject(Store).select(AuthSelectors.selectUserId).pipe(filterNotNull());

  return toSignal(
    toObservable(eventItem).pipe(
      distinctUntilChanged(isSameDate),
      switchMap((event) =>
        event?.selectedPerformance
          ? userId$.pipe(
              switchMap(() =>
                from(branchProvider.createBranchUniversalObjectFromEvent(event)).pipe(
                  catchError(() => of(undefined)),
                ),
              ),
              startWith(undefined),
            )
          : of(undefined),
      ),
    ),
  );
}

const isSameDate = (one?: EventItem, other?: EventItem) =>
  one?.id === other?.id && one?.selectedPerformance?.id === other?.selectedPerformance?.id;
