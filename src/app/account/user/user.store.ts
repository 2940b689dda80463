/*
 * Holds the donations for the user page and the state of their loading. A call to
 * `loadContributions` passes the sign-in check, joins a queue, and then writes its progress and
 * its answer into the state that the page reads as signals.
 */
import { inject } from '@angular/core';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { concatMap, filter, pipe } from 'rxjs';
import type { Contribution } from '@app/core/records';
import { LoadingState } from '@app/core/records';
import { ContributionService } from '@app/payment/contribution.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';

interface UserState {
  /**
   * LOADED means that a request has ended, even by failing. Whether an answer ever came shows in
   * `contributions`, which is undefined until then.
   */
  loadingState: LoadingState;
  /** The user's donations. */
  contributions: Contribution[] | undefined;
}

const initialState: UserState = { loadingState: LoadingState.INIT, contributions: undefined };

/** What only the user tab shows. */
export const UserStore = signalStore(
  withState(initialState),
  withMethods((store) => {
    const contributionService = inject(ContributionService);
    // Read at each call, before the queue. A request that is already waiting isn't checked again.
    const authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);

    return {
      /** One request after another, so that the newest answer stays. A failure keeps what is known. */
      loadContributions: rxMethod<void>(
        pipe(
          filter(() => authenticated() === true),
          concatMap(() => {
            patchState(store, { loadingState: LoadingState.LOADING });
            // The error is caught inside the inner stream. If it reached the outer one, that would
            // end, and later calls would load nothing.
            return contributionService.fetchContributions$().pipe(
              tapResponse({
                next: (contributions) => patchState(store, { contributions }),
                error: (error) => console.error(error),
                finalize: () => patchState(store, { loadingState: LoadingState.LOADED }),
              }),
            );
          }),
        ),
      ),
    };
  }),
);
