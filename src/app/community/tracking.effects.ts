import { inject, Injectable } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { concatMap, first, retry, shareReplay, switchMap, tap } from 'rxjs';
import { whenDownloadsRest } from '@app/core/streams';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { whileTrackingAllowed } from '@app/store/tracking/while-tracking-allowed';
import { UserSelectors } from '@app/store/user/user.selectors';

const RETRY_MS = 30_000;

/** Hands over to the analytics services what happens while the user agrees. What they are told stands in `tracking/`. */
@Injectable()
export class TrackingEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject<Store<object>>(Store);
  private readonly trackingService$ = injectOnDemand(
    async () => (await import('./tracking/tracking.service')).TrackingService,
  );

  /** The service loads after the first page. Until then actions wait, each with the state that it has led to. */
  private readonly loaded$ = whenDownloadsRest().pipe(
    switchMap(() => this.trackingService$),
    retry({ delay: RETRY_MS }),
    shareReplay(1),
  );

  readonly track$ = createEffect(
    () =>
      this.actions$.pipe(
        whileTrackingAllowed<Action>(this.store.select(UserSelectors.allowTracking)),
        concatLatestFrom(() => this.store),
        concatMap(([action, state]) =>
          this.loaded$.pipe(
            first(),
            tap((service) => void service.track(action, state)),
          ),
        ),
      ),
    { dispatch: false },
  );
}
