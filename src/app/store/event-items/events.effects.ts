/*
 * Carries out the event actions that reach outside the store: requests through the event service,
 * and opening a playlist in the system browser. Each request ends in a success or an error action,
 * which reducers and other listeners pick up. Errors are caught inside the inner stream of each
 * request, so that a failed one doesn't end the effect for those that follow.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { playlistAddress } from '@app/catalogue/playlist-address';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { injectOnDemand } from '../inject-on-demand';
import { EventTrackingActions } from '../tracking/event-tracking.actions';
import { EventsActions } from './events.actions';

@Injectable()
export class EventsEffects {
  private readonly actions$ = inject(Actions);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly systemBrowser = inject(SystemBrowserPort);
  /**
   * The dynamic import lets the bundler put the service into a chunk of its own, so the effects
   * don't pull it in when they are created.
   */
  private readonly eventService$ = injectOnDemand(
    async () => (await import('@app/catalogue/event.service')).EventService,
  );

  /**
   * Requests run side by side, as several events may be asked for at once; switchMap on the
   * outside would cancel the earlier ones. When no performance was asked for, the success action
   * names the one that the answer has selected.
   */
  readonly fetchPerformance$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.fetch),
      mergeMap(({ queryData }) => {
        // Taken out here so that the error action can still say what was asked for.
        const { eventId, performanceId } = queryData;
        return this.eventService$.pipe(
          switchMap((eventService) => eventService.fetchPerformance$(queryData)),
          map((eventItem) =>
            EventsActions.fetchSuccess({
              eventItem,
              performanceId: performanceId ?? eventItem.selectedPerformance?.id,
            }),
          ),
          catchError(() => of(EventsActions.fetchError({ eventId, performanceId }))),
        );
      }),
    ),
  );

  /**
   * Both outcomes carry the event that was sent, as the answer of the service itself is not passed
   * on.
   */
  readonly addFavourite$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.addFavourite),
      mergeMap(({ eventItem }) =>
        this.eventService$.pipe(
          switchMap((eventService) => eventService.addFavourite(eventItem)),
          map(() => EventsActions.addFavouriteSuccess({ eventItem })),
          catchError(() => of(EventsActions.addFavouriteError({ eventItem }))),
        ),
      ),
    ),
  );

  readonly removeFavourite$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.removeFavourite),
      mergeMap(({ eventItem }) =>
        this.eventService$.pipe(
          switchMap((eventService) => eventService.removeFavorite(eventItem)),
          map(() => EventsActions.removeFavouriteSuccess({ eventItem })),
          catchError(() => of(EventsActions.removeFavouriteError({ eventItem }))),
        ),
      ),
    ),
  );

  /**
   * Opening is a side effect that nothing waits for; the action is then turned into one for
   * tracking, which the effect dispatches.
   */
  readonly openPlaylist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.openPlaylist),
      tap(({ eventItem }) => {
        // The configuration is read at the moment of the action, so a change after start-up is
        // taken into account.
        const address = playlistAddress(eventItem, this.saleschannelConfig().services.idagioUrl);
        if (address) void this.systemBrowser.open(address);
      }),
      map(({ eventItem }) => EventTrackingActions.openPlaylist({ eventItem })),
    ),
  );
}
