/*
 * Keeps the state behind one event page: three ids, the outcome of the latest request, and the
 * event and package looked up with those ids. The ids start from the route, and a change of the
 * event or package id makes the effect in onInit fetch again. An answer passes through takeAnswer
 * into the app's NgRx store, and eventItem reads it back from there, so a record that is already
 * known shows before the answer comes. Booking takes a path of its own, from a check by
 * EventService to a navigation.
 */
import { computed, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, defer, EMPTY, exhaustMap, switchMap, tap } from 'rxjs';
import { isPast } from '@app/catalogue/booking-rules';
import { EventService } from '@app/catalogue/event.service';
import { rollbar } from '@app/core/errors/rollbar';
import { Api } from '@app/core/http/api';
import { ModalController } from '@app/core/overlays/modal-controller';
import type {
  BookingButtonLabels,
  EventId,
  EventItem,
  PackageId,
  Performance,
  PerformanceId,
} from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { injectClock } from '@app/core/streams/clock';
import { PackageProvider } from '@app/packages/package.provider';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { MonitoringActions } from '@app/store/app/monitoring.actions';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectSelect } from '@app/store/inject-select';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { withDevtools } from '@app/store/with-devtools';
import { withInputBindings } from '@app/store/with-input-bindings';

interface EventPageState {
  eventId: EventId | null;
  performanceId: PerformanceId | null;
  packageId: PackageId | null;
}

/** The event of one event page, and the way from there to its booking options. */
export const EventStore = signalStore(
  withInputBindings((): EventPageState => {
    const { paramMap } = inject(ActivatedRoute).snapshot;
    // Keeps a missing parameter null, since Number(null) would turn it into the id 0. The
    // performance id stays a string, as in '45'.
    const toNumber = (id: string | null) => (id === null ? null : Number(id));
    return {
      eventId: toNumber(paramMap.get('eventId')),
      performanceId: paramMap.get('performanceId'),
      packageId: toNumber(paramMap.get('packageId')),
    };
  }),
  // What became of the latest request. The event may be known from a list already.
  withState<{ request: 'running' | 'answered' | 'failed' }>({ request: 'running' }),
  withProps(() => ({ now: injectClock() })),
  withComputed(({ eventId, performanceId, packageId, request, now }) => {
    const store = inject(Store);
    const select = injectSelect();
    const eventService = inject(EventService);
    const packageProvider = inject(PackageProvider);

    // The selectors take a number, so 0 stands in for an id that is null. A new performance id
    // selects again without a request.
    const eventItem = select(() => EventItemsSelectors.selectEventAtDate(eventId() ?? 0, performanceId()));
    const packageItem = select(() => PackageSelectors.selectPackage(packageId() ?? 0));
    return {
      eventItem,
      packageItem,
      /** Why there is no event, as long as there is none. */
      contentState: computed((): ContentState =>
        eventId() && request() === 'running' ? 'loading' : 'failed',
      ),
      fetching: store.selectSignal(EventItemsSelectors.selectFetching),
      bookingButton: computed((): BookingButtonLabels => {
        const [event, pkg] = [eventItem(), packageItem()];
        // A presale or a lottery may start or end while the page is open.
        now();
        if (event && pkg) {
          return packageProvider.getBookingButtonLabels({ packageItem: pkg });
        }
        if (event) {
          const overrideLabels = { bookingButtonLabel: 'button.select-date' };
          return eventService.getBookingButtonLabels({ eventItem: event, overrideLabels });
        }
        // Reached only without an event. With a package id the button stays enabled; without one
        // there is nothing to book, so it is disabled.
        return packageId()
          ? { primaryLabel: 'package.performance.button.footer', disabled: false }
          : { primaryLabel: 'performance.not-bookable.no-performance', disabled: true };
      }),
    };
  }),
  withMethods((store) => {
    const appStore = inject(Store);
    const eventService = inject(EventService);
    const modalController = inject(ModalController);
    const navController = inject(NavController);
    const routerService = inject(RouterService);
    const route = inject(ActivatedRoute);
    const { channel } = inject(Api);
    const reporting = inject(rollbar);
    /**
     * The id that an answer has named in place of the requested one. It isn't replaced in turn: two ids that the back
     * end answers with one another would be fetched for ever.
     */
    let adoptedId: EventId | undefined;
    // The event last reported by trackEvent. It lives as long as this store, so a new page reports
    // its event afresh.
    let viewedId: EventId | undefined;

    function updateEventId(eventId: EventId): void {
      patchState(store, { eventId });
    }

    // Ignores null and undefined, so a caller without a date can't erase a chosen one. The renewal
    // in onInit clears the date with patchState for that reason.
    function updatePerformanceId(performanceId?: PerformanceId | null): void {
      if (performanceId) patchState(store, { performanceId });
    }

    function takeAnswer(eventItem: EventItem, requestedId: EventId): void {
      // An address without a date leaves the choice to the back end.
      const performanceId = store.performanceId() ?? eventItem.selectedPerformance?.id;
      updatePerformanceId(performanceId);
      // If 5 was requested and the answer has the id 8, 8 is adopted and the effect fetches it.
      // Should 8 then be answered with 5, the requested id equals adoptedId and nothing is
      // replaced. The comparison with store.eventId() keeps a late answer from overwriting an id
      // that has changed since.
      if (eventItem.id !== requestedId && requestedId === store.eventId() && requestedId !== adoptedId) {
        adoptedId = eventItem.id;
        updateEventId(adoptedId);
      }
      // The record goes in before the request counts as answered: contentState reads 'failed' once
      // the request no longer runs and there is still no event.
      appStore.dispatch(EventsActions.fetchSuccess({ eventItem, performanceId }));
      patchState(store, { request: 'answered' });

      const { partnerId } = eventItem.basicEventInfo;
      appStore.dispatch(MonitoringActions.checkPartnerStatus({ partnerIds: [partnerId] }));
      void trackEvent(eventItem, performanceId);
    }

    /** Reports no event in a modal, where it only accompanies another page, and none that is merely fetched again. */
    async function trackEvent(eventItem: EventItem, performanceId?: PerformanceId): Promise<void> {
      // A modal on top returns before viewedId is set, so a later fetch without the modal can
      // still report the event.
      if ((await modalController.getTop()) || eventItem.id === viewedId) return;
      viewedId = eventItem.id;
      appStore.dispatch(EventTrackingActions.showEvent({ eventItem, performanceId }));
    }

    async function openBookingOptions(performance?: Performance): Promise<void> {
      const eventItem = store.eventItem();
      // A falsy result from the check ends the attempt here, without a navigation.
      if (!eventItem || !(await eventService.notBookableEventActions(eventItem, performance, route))) return;
      // Event 1 with the date '45' leads to booking/1/45 behind the prefix, and without a date to
      // booking/1.
      const ids = performance ? [store.eventId(), performance.id] : [store.eventId()];
      await navController.navigateForward([routerService.getPrefix(), 'booking', ...ids], {
        relativeTo: route,
        queryParams: { fromEventPage: true },
      });
    }

    return {
      updateEventId,
      updatePerformanceId,
      fetchEventItem: rxMethod<void>(
        switchMap(() => {
          // The ids are read when the fetch starts, so callers must patch them first. A newer call
          // makes switchMap drop the request that still runs, and its answer no longer arrives.
          const [eventId, performanceId] = [store.eventId(), store.performanceId()];
          if (!eventId) return EMPTY;
          patchState(store, { request: 'running' });
          const query = singlePerformanceQuery({ eventId, performanceId, saleschannel: channel });
          return eventService.fetchPerformance$(query).pipe(
            tap((eventItem) => takeAnswer(eventItem, eventId)),
            catchError((error: unknown) => {
              // Caught inside the inner stream: an error that reached the outer one would end it,
              // and later calls of fetchEventItem would do nothing. Errors thrown in takeAnswer
              // end up here too.
              reporting.info('The event could not be fetched.', error);
              patchState(store, { request: 'failed' });
              return EMPTY;
            }),
          );
        }),
      ),
      /** Further taps do nothing until the first has led somewhere. */
      book: rxMethod<{ performance?: Performance }>(
        exhaustMap(({ performance }) =>
          defer(() => openBookingOptions(performance)).pipe(
            catchError((error: unknown) => {
              // Completing the inner stream lets exhaustMap accept the next tap after a failure.
              reporting.error('The booking options could not be opened.', error);
              return EMPTY;
            }),
          ),
        ),
      ),
    };
  }),
  withHooks((store) => {
    const packageProvider = inject(PackageProvider);
    // Prices, the heart and followed artists belong to a member, and dates pass while the app is away.
    const renewals$ = inject(Actions).pipe(
      ofType(AuthActions.resetAfterAuth, NativeShellActions.renewLists),
      takeUntilDestroyed(),
    );
    return {
      onInit(): void {
        effect(() => {
          // Only these two ids are tracked, and a change of either one repeats both fetches.
          const [eventId, packageId] = [store.eventId(), store.packageId()];
          // fetchEventItem reads the performance id while it is being called. If that were
          // tracked, an answer that fills in the date, from null to '45' for example, would start
          // the same fetch again.
          untracked(() => {
            if (eventId) store.fetchEventItem();
            if (packageId) packageProvider.fetchPackage(packageId, true, false);
          });
        });
        renewals$.subscribe(() => {
          // In place of a date that is over, the back end chooses the next.
          const { selectedPerformance } = store.eventItem() ?? {};
          // Must come before the fetch, which reads the id at once. With null, the request names
          // no date and takeAnswer adopts the one that the answer has selected.
          if (isPast(selectedPerformance?.date)) patchState(store, { performanceId: null });
          store.fetchEventItem();
        });
      },
    };
  }),
  withDevtools('EventStore'),
);
