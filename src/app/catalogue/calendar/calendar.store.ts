import { computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withComputed, withHooks, withMethods, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  concat,
  concatMap,
  EMPTY,
  finalize,
  first,
  map,
  reduce,
  Subject,
  switchMap,
  toArray,
} from 'rxjs';
import type { EventFilter, EventItem, HostId, QueryOptions, QueryResult } from '@app/core/records';
import { DateContext, defaultCalendarFilter, LoadingState } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { injectClock } from '@app/core/streams/clock';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { FavouritesActions } from '@app/store/favourites/favourites.actions';
import { ContentProvider } from '../content.provider';
import { fetchPages$ } from '../fetch-pages';
import type { FilterResetOptions } from '../filters/set-filters-event';
import type { DatedEvent } from './dated-events';
import { addDates, toDayRows, upTo, windowAfter, withEntries, yearFrom } from './dated-events';

interface CalendarState {
  loadingState: LoadingState;
  /** The last load got no answer. */
  hasFailed: boolean;
  /** Nothing comes after the last event: the season is over, or not yet on sale. */
  isComplete: boolean;
  events: readonly DatedEvent[];
  defaultUri: string;
  eventFilter: EventFilter;
  /** A host's page shows only that host's events. */
  hostId: HostId | undefined;
}

type CalendarQuery = QueryOptions & { eventFilter: EventFilter };

interface LoadCallbacks {
  /** Called with true when the list has dates that it hadn't when they were asked for. */
  successCallback?: (hasNewDates: boolean) => void;
  errorCallback?: () => void;
}

/** The dates of one calendar page, loaded window by window, and the filter they are loaded with. */
export const CalendarStore = signalStore(
  withState((): CalendarState => {
    const hostId = inject(ActivatedRoute).snapshot.paramMap.get('hostId');
    return {
      loadingState: LoadingState.INIT,
      hasFailed: false,
      isComplete: false,
      events: [],
      defaultUri: '/events',
      eventFilter: { ...defaultCalendarFilter(), context: DateContext.CALENDAR },
      hostId: hostId ? Number(hostId) : undefined,
    };
  }),
  withComputed(({ loadingState, events, defaultUri, eventFilter, hostId }) => ({
    options: computed((): CalendarQuery => {
      return { defaultUri: defaultUri(), eventFilter: { ...eventFilter(), hostId: hostId() } };
    }),
    eventsByDay: computed(() => toDayRows(events())),
    now: injectClock(),
    loading: computed(() => loadingState() === LoadingState.LOADING),
  })),
  withMethods((store) => ({
    /** Adds the events to the list, and says whether that brought new dates. */
    updateEvents({ items }: QueryResult<EventItem>): boolean {
      const known = store.events();
      patchState(store, { events: addDates(known, items) });
      return store.events() !== known;
    },
    updateEventFilter(changes: Partial<EventFilter>): void {
      patchState(store, ({ eventFilter }) => ({ eventFilter: { ...eventFilter, ...changes } }));
    },
    resetEventFilter(): void {
      patchState(store, { eventFilter: defaultCalendarFilter() });
    },
  })),
  withMethods((store) => ({
    /**
     * With `reset` the dates begin today again, and what the options name is cleared: one category, or all of them. The
     * region and the context are no categories, so they stay.
     */
    handleUpdateEventFilter({
      reset,
      eventFilter = {},
      filterResetOptions,
    }: {
      reset: boolean;
      eventFilter?: Partial<EventFilter>;
      filterResetOptions?: FilterResetOptions;
    }): void {
      store.updateEventFilter(eventFilter);
      if (!reset) return;
      const category = filterResetOptions?.backendFilterAttribute;
      if (filterResetOptions?.reset && !category) {
        const { regions, context } = store.eventFilter();
        store.resetEventFilter();
        store.updateEventFilter({ regions, context });
      } else {
        store.updateEventFilter({ ...defaultCalendarFilter(), ...(category && { [category]: [] }) });
      }
    },
  })),
  withMethods((store) => {
    const appStore = inject(Store);
    const contentProvider = inject(ContentProvider);

    /** The loads run one after another, so that the last one requested is also the last one applied. */
    const loads = new Subject<() => Observable<unknown>>();
    loads
      .pipe(
        concatMap((load) => load()),
        takeUntilDestroyed(),
      )
      .subscribe();

    /** One answer doesn't hold all dates of a busy month. */
    const fetchDates$ = ({ eventFilter, ...query }: CalendarQuery) =>
      fetchPages$(
        (offset) => contentProvider.fetch$({ ...query, eventFilter: { ...eventFilter, offset } }),
        ({ selectedPerformance }) => selectedPerformance?.id,
      );

    /** Shows each page as soon as it is there. In the end, it says whether there were any new dates. */
    const addPages$ = (query: CalendarQuery) =>
      fetchDates$(query).pipe(
        map((result) => store.updateEvents(result)),
        reduce((hadNewDates, hasNewDates) => hadNewDates || hasNewDates),
      );

    const load$ = (query: CalendarQuery, { successCallback, errorCallback }: LoadCallbacks) => {
      patchState(store, { loadingState: LoadingState.LOADING, hasFailed: false });
      const eventFilter = { ...query.eventFilter, ...yearFrom(query.eventFilter) };

      // The year is only asked for when the window brought nothing.
      return concat(addPages$(query), addPages$({ ...query, eventFilter })).pipe(
        first((hasNewDates) => hasNewDates, false),
        tapResponse({
          next: (hasNewDates) => {
            patchState(store, { isComplete: !hasNewDates });
            successCallback?.(hasNewDates);
          },
          error: (error) => {
            console.error(error);
            patchState(store, { hasFailed: true, isComplete: false });
            errorCallback?.();
          },
          finalize: () => patchState(store, { loadingState: LoadingState.LOADED }),
        }),
      );
    };

    return {
      loadEvents({
        queryOptions,
        reset,
        ...callbacks
      }: LoadCallbacks & { queryOptions: CalendarQuery; reset: boolean }): void {
        loads.next(() => {
          if (reset) patchState(store, { events: [], isComplete: false });
          return load$(queryOptions, callbacks);
        });
      },

      /** Goes on from the last event to the end of the month after it, or to the given date. */
      loadMoreEvents({ until, ...callbacks }: LoadCallbacks & { until?: DateTime } = {}): void {
        const knownEnd = store.events().at(-1)?.selectedPerformance.id;
        // Earlier loads move the end of the list, so the window is chosen when it is this one's turn.
        loads.next(() => {
          const end = store.events().at(-1);
          const hasNewDates = end?.selectedPerformance.id !== knownEnd;
          if (hasNewDates || store.isComplete()) {
            callbacks.successCallback?.(hasNewDates);
            return EMPTY;
          }
          const { eventFilter, ...query } = store.options();
          const dates = end && windowAfter(end, until);
          return load$({ ...query, eventFilter: { ...eventFilter, ...dates } }, callbacks);
        });
      },

      /** Fetches the dates that are there once more, all at once, without those that are over. They stay if that fails. */
      renewEvents(): void {
        loads.next(() => {
          if (store.loadingState() === LoadingState.INIT) return EMPTY;
          const end = store.events().at(-1);
          const errorCallback = () => appStore.dispatch(NativeShellActions.renewListsError());
          const { dateFrom, dateUntil } = defaultCalendarFilter();
          store.updateEventFilter({ dateFrom, dateUntil });
          const { eventFilter, ...query } = store.options();
          if (!end) return load$({ eventFilter, ...query }, { errorCallback });
          patchState(store, { loadingState: LoadingState.LOADING });
          return fetchDates$({ ...query, eventFilter: { ...eventFilter, ...upTo(end, eventFilter) } }).pipe(
            toArray(),
            switchMap((results) => {
              const items = results.flatMap((result) => result.items);
              patchState(store, { events: addDates([], items), isComplete: false, hasFailed: false });
              // What comes next may lie beyond a summer break.
              return items.length ? EMPTY : load$({ eventFilter, ...query }, { errorCallback });
            }),
            catchError(() => {
              errorCallback();
              return EMPTY;
            }),
            finalize(() => patchState(store, { loadingState: LoadingState.LOADED })),
          );
        });
      },
    };
  }),
  withHooks({
    onInit(store) {
      const { selectFavourite, deselectFavourite } = FavouritesActions;
      const actions$ = inject(Actions).pipe(takeUntilDestroyed());
      // Hearts and lottery entries are a member's own.
      actions$
        .pipe(ofType(AuthActions.resetAfterAuth, NativeShellActions.renewLists))
        .subscribe(() => store.renewEvents());
      // The hearts of an event look the same on all its dates.
      actions$.pipe(ofType(selectFavourite, deselectFavourite)).subscribe(({ type, eventItem: { id } }) => {
        const favorised = type === selectFavourite.type;
        const events = store.events().map((event) => (event.id === id ? { ...event, favorised } : event));
        patchState(store, { events });
      });
      // An event is fetched anew when its lottery has been entered or left, or its tickets are paid.
      actions$.pipe(ofType(EventsActions.fetchSuccess)).subscribe(({ eventItem }) => {
        patchState(store, ({ events }) => ({ events: withEntries(events, eventItem) }));
      });
    },
  }),
);
