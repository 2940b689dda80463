/*
 * Answers event actions from the store by calling `EventService` or the system browser, and turns
 * each outcome into another action. The service is loaded on demand, and each request runs in an
 * inner stream with its own `catchError`, so a failure becomes an error action and the effect
 * keeps listening. Fetches may overlap, whereas changes of favourites wait for each other.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, concatMap, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { playlistAddress } from './playlist-address';

@Injectable()
export class EventsEffects {
  private readonly actions$ = inject(Actions);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly systemBrowser = inject(SystemBrowserPort);
  /**
   * The dynamic import keeps the service out of the code loaded with the effects. A static import
   * of its class for use as a value would undo that.
   */
  private readonly eventService$ = injectOnDemand(async () => (await import('./event.service')).EventService);

  readonly fetchPerformance$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.fetch),
      mergeMap(({ queryData }) => {
        // Kept for the answer: both the success and the error action refer to the ids that were
        // asked for.
        const { eventId, performanceId } = queryData;
        // `mergeMap` lets fetches for several events run side by side, and a later one cancels
        // none. The event may come back under another id: asked for 3 and given 5, the success
        // action carries `formerId: 3`. With equal ids, spreading `false` adds no key at all.
        return this.eventService$.pipe(
          switchMap((eventService) => eventService.fetchPerformance$(queryData)),
          map((eventItem) =>
            EventsActions.fetchSuccess({
              eventItem,
              performanceId: performanceId ?? eventItem.selectedPerformance?.id,
              ...(eventItem.id !== eventId && { formerId: eventId }),
            }),
          ),
          catchError(() => of(EventsActions.fetchError({ eventId, performanceId }))),
        );
      }),
    ),
  );

  /** The changes go out one after another: of two quick taps on a heart, the last one has to arrive last. */
  readonly changeFavourites$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.addFavourite, EventsActions.removeFavourite),
      concatMap(({ type, eventItem }) => {
        // Decided once from the action's type, so the call, the success and the error all belong
        // to the same kind of change.
        const isAdded = type === EventsActions.addFavourite.type;
        // The next change starts only when this stream completes, so a service stream that stayed
        // open would hold up all later taps. On success the service has already updated the
        // favourite in the store before the success action follows.
        return this.eventService$.pipe(
          switchMap((eventService) =>
            isAdded ? eventService.addFavourite(eventItem) : eventService.removeFavorite(eventItem),
          ),
          map(() =>
            isAdded
              ? EventsActions.addFavouriteSuccess({ eventItem })
              : EventsActions.removeFavouriteSuccess({ eventItem }),
          ),
          catchError(() =>
            of(
              isAdded
                ? EventsActions.addFavouriteError({ eventItem })
                : EventsActions.removeFavouriteError({ eventItem }),
            ),
          ),
        );
      }),
    ),
  );

  readonly openPlaylist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EventsActions.openPlaylist),
      tap(({ eventItem }) => {
        // The address is worked out at the time of the tap, from the event and the player's
        // configured address.
        const address = playlistAddress(eventItem, this.saleschannelConfig().services.idagioUrl);
        // Without an address nothing opens, yet the `map` below still sends the tracking action.
        // Opening isn't awaited, so tracking doesn't depend on its result.
        if (address) void this.systemBrowser.open(address);
      }),
      map(({ eventItem }) => EventTrackingActions.openPlaylist({ eventItem })),
    ),
  );
}
