import type { Signal } from '@angular/core';
import { computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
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
import { Store } from '@ngrx/store';
import { concat, filter, map, merge, of, switchAll, timer } from 'rxjs';
import { seatStateIn } from '@app/catalogue/booking-rules';
import { EventService } from '@app/catalogue/event.service';
import { ANSWER_TIMEOUT_MS, Api } from '@app/core/http/api';
import type { BookingButtonLabels, EventId, Performance, PerformanceId, QuotaId } from '@app/core/records';
import { singlePerformanceQuery } from '@app/core/records';
import type { Notifier } from '@app/core/streams';
import { createNotifier } from '@app/core/streams';
import { injectClock } from '@app/core/streams/clock';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectSelect } from '@app/store/inject-select';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { BookingTrackingActions } from '@app/store/tracking/booking-tracking.actions';
import { withDevtools } from '@app/store/with-devtools';
import { injectBookingCheck } from './booking-check';
import { presaleDelay } from './booking-decision';
import { injectLotteryEntry } from './lottery-entry';
import { injectPriceGroupModal } from './price-group-modal';
import { injectRenewedPrices } from './renewed-prices';

interface BookingOptionsState {
  eventId: EventId | undefined;
  performanceId: PerformanceId | null | undefined;
  fromEventPage: boolean;
  /** The dates of a day that has several, as long as the user chooses among them. */
  multiplePerformancesPerDay: PerformanceId[] | null;
  presaleAvailable: Notifier;
  presaleTimer: ReturnType<typeof setTimeout> | null;
}

/** The date that the user looks at on a booking-options page, and what a tap on one of its buttons leads to. */
export const BookingOptionsStore = signalStore(
  { protectedState: false },
  withState((): BookingOptionsState => {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    return {
      eventId: Number(paramMap.get('eventId')) || undefined,
      performanceId: (queryParamMap.get(CHOSEN_DATE) ?? paramMap.get('performanceId')) || undefined,
      fromEventPage: queryParamMap.get('fromEventPage') === 'true',
      multiplePerformancesPerDay: [],
      presaleAvailable: createNotifier(),
      presaleTimer: null,
    };
  }),
  withProps(({ eventId }) => {
    const user = inject(Store).selectSignal(AuthSelectors.selectUser);
    return {
      now: injectClock(),
      _customerId: computed(() => (user()?.authenticated ? user()?.id : undefined)),
      _request: injectLatestRequest(eventId),
    };
  }),
  withComputed((state) => {
    const store = inject(Store);
    const select = injectSelect();
    const { channel: saleschannel } = inject(Api);
    const userSubscriptions = store.selectSignal(SubscriptionsSelectors.selectMySubscriptions);
    const previousUserSubscriptions = linkedSignal<Memberships, Memberships>({
      source: userSubscriptions,
      computation: (current, last) => last?.source ?? current,
    });

    const eventItem = select(() => EventItemsSelectors.selectEventItem(state.eventId() ?? 0));
    const performances = computed(() => eventItem()?.relevantPerformances ?? []);
    const performance = computed(() => performances().find(({ id }) => id === state.performanceId()));
    return {
      /** Asks for everything about the event, with the customer's own entry in the lottery. */
      eventQuery: computed(() => {
        const [eventId, performanceId] = [state.eventId(), state.performanceId()];
        return eventId ? singlePerformanceQuery({ eventId, performanceId, saleschannel }) : undefined;
      }),
      eventItem,
      /** The event, or the date that the page is about, is missing, and no request for it is running. */
      hasFailed: computed(() => {
        const isKnown = state.performanceId() ? !!performance() : performances().length > 0;
        return !isKnown && state._request() !== 'running';
      }),
      performance,
      /** The event no longer has the date that the page is about. */
      isGone: computed(() => !!state.performanceId() && !performance() && state._request() === 'answered'),
      userSubscriptions,
      /** The memberships before their latest change. */
      previousUserSubscriptions: previousUserSubscriptions.asReadonly(),
      multiplePerformances: computed(() =>
        performances().filter(({ id }) => state.multiplePerformancesPerDay()?.includes(id)),
      ),
      performanceIndex: computed(() =>
        Math.max(
          0,
          performances().findIndex(({ id }) => id === state.performanceId()),
        ),
      ),
    };
  }),
  withMethods((store) => {
    const eventService = inject(EventService);
    const authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
    return {
      /** What the button says that leads to the seats of these quotas. Without any, it leads to the regular price. */
      getBookingButton(quotaIds?: readonly QuotaId[]): BookingButtonLabels {
        store.presaleAvailable().listen();
        // A presale may start or end while the page is open.
        store.now();
        const [eventItem, performance] = [store.eventItem(), store.performance()];
        return eventItem && performance
          ? eventService.getBookingButtonLabels({
              eventItem,
              performance: { ...performance, seatState: seatStateIn(performance, quotaIds) },
              authenticated: authenticated(),
              userSubscriptions: store.userSubscriptions(),
            })
          : { primaryLabel: 'performance.not-bookable.no-performance', disabled: true };
      },
    };
  }),
  withComputed(({ getBookingButton }) => ({
    /** What the button says that leads to the seats at the regular price. */
    bookingButton: computed(() => getBookingButton()),
  })),
  withProps(({ performance, _customerId }) => {
    const performanceId = computed(() => performance()?.id);
    const { prices, isFetching, haveFailed, fetch } = injectRenewedPrices(performanceId, _customerId);
    return { prices, pricesFetching: isFetching, pricesFailed: haveFailed, fetchPrices: fetch };
  }),
  withMethods((store) => {
    const appStore = inject(Store);
    const nameInAddress = injectNameInAddress();
    return {
      checkBookingPreConditions: injectBookingCheck(store.eventItem),
      openLottery: injectLotteryEntry(store),
      openPriceGroup: injectPriceGroupModal(store),

      fetchEventItem(): void {
        const queryData = store.eventQuery();
        if (queryData) appStore.dispatch(EventsActions.fetch({ queryData }));
      },

      /** Takes the dates of a chosen day, or the one that was tapped. */
      updateSelectedPerformance({ performanceIds }: { performanceIds: PerformanceId[] }): void {
        const [id, ...others] = performanceIds;
        // A second tap must not end the way to the seats, whose page may still be loading.
        if (id && (others.length || id !== store.performanceId())) nameInAddress(others.length ? '' : id);
        patchState(store, ({ multiplePerformancesPerDay }) =>
          performanceIds.length === 1
            ? {
                performanceId: id,
                multiplePerformancesPerDay: multiplePerformancesPerDay?.includes(id)
                  ? multiplePerformancesPerDay
                  : null,
              }
            : {
                performanceId: null,
                multiplePerformancesPerDay: performanceIds.length ? performanceIds : null,
              },
        );
      },

      /** Lets the page notice a presale that starts within the hour. */
      setPresaleTrigger(): void {
        const performance = store.performance();
        if (!performance) return;
        clearTimeout(store.presaleTimer() ?? undefined);
        const delay = presaleDelay(performance);
        const start = () => {
          store.presaleAvailable().notify();
          appStore.dispatch(showToast('performance.presaleStart', { duration: 2000 }));
        };
        patchState(store, { presaleTimer: delay === undefined ? null : setTimeout(start, delay) });
      },
    };
  }),
  withMethods((store) => ({
    /** Fetches again what the page lacks. */
    retry(): void {
      if (store.hasFailed()) store.fetchEventItem();
      if (store.pricesFailed()) store.fetchPrices();
    },
  })),
  withHooks({
    onInit(store) {
      const appStore = inject(Store);
      const subscriptionProvider = inject(SubscriptionProvider);

      const needsMembership = ({ requiredSubscriptionOptionRests }: Performance) =>
        !!requiredSubscriptionOptionRests?.length;
      effect(() => {
        if (!store.eventItem()?.relevantPerformances?.some(needsMembership)) return;
        untracked(() => appStore.dispatch(SubscriptionActions.fetchMy()));
      });

      // A membership may bring an earlier presale.
      effect(() => {
        const [before, now] = [store.previousUserSubscriptions(), store.userSubscriptions()];
        if (store.performance() && subscriptionProvider.someSubscriptionStateHasChanged(before, now)) {
          untracked(() => store.setPresaleTrigger());
        }
      });

      const idOfDateWithQuotas = computed(() => {
        const performance = store.performance();
        return performance?.promotions?.some(({ quotaIds }) => quotaIds?.length) ? performance.id : undefined;
      });
      effect(() => {
        const [eventId, performanceId] = [store.eventId(), idOfDateWithQuotas()];
        if (!eventId || !performanceId) return;
        untracked(() => appStore.dispatch(QuotaActions.fetch({ eventId, performanceId })));
      });

      // Lottery and favourites are the customer's own. The memberships come with every sign-in.
      let customerId = store._customerId();
      effect(() => {
        if (store._customerId() === customerId) return;
        customerId = store._customerId();
        untracked(() => store.fetchEventItem());
      });

      const actions$ = inject(Actions);
      // Dates pass while the app is away.
      actions$
        .pipe(ofType(NativeShellActions.renewLists), takeUntilDestroyed())
        .subscribe(() => store.fetchEventItem());
      // An old link may name an id that the event no longer has.
      actions$
        .pipe(ofType(EventsActions.fetchSuccess), takeUntilDestroyed())
        .subscribe(({ eventItem, formerId }) => {
          if (formerId && formerId === store.eventId()) patchState(store, { eventId: eventItem.id });
        });

      store.fetchEventItem();
      const [eventId, eventItem] = [store.eventId(), store.eventItem()];
      if (eventId) appStore.dispatch(PerformanceAlertsActions.fetchPerformanceAlertEvent({ eventId }));
      appStore.dispatch(
        BookingTrackingActions.showBookingOptions({
          eventItem,
          performanceId: store.performance()?.id,
          fromEventPage: store.fromEventPage(),
        }),
      );
    },
    onDestroy: ({ presaleTimer }) => clearTimeout(presaleTimer() ?? undefined),
  }),
  withDevtools('BookingOptionsStore'),
);

/**
 * The query parameter that names the chosen date: one page shows all dates, so its path stays the same. It is empty
 * while the user chooses among the dates of a day.
 */
const CHOSEN_DATE = 'performanceId';

/**
 * Puts the chosen date into the address, where it outlives a reload of this page or of a later one. That adds no step
 * to the history.
 */
function injectNameInAddress() {
  const router = inject(Router);
  const relativeTo = inject(ActivatedRoute);
  const first = relativeTo.snapshot.paramMap.get('performanceId');
  return (id: PerformanceId): void =>
    void router.navigate([], {
      relativeTo,
      queryParams: { [CHOSEN_DATE]: id === first ? null : id },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
}

type Memberships = ReturnType<typeof SubscriptionsSelectors.selectMySubscriptions>;

/** What has become of the latest request for the event. Without an answer in time it has failed. */
function injectLatestRequest(
  eventId: Signal<EventId | undefined>,
): Signal<'running' | 'answered' | 'failed'> {
  const actions$ = inject(Actions);
  const request$ = merge(
    actions$.pipe(
      ofType(EventsActions.fetch),
      filter(({ queryData }) => queryData.eventId === eventId()),
      map(() => concat(of('running' as const), timer(ANSWER_TIMEOUT_MS).pipe(map(() => 'failed' as const)))),
    ),
    actions$.pipe(
      ofType(EventsActions.fetchSuccess),
      filter(({ eventItem: { id }, formerId = id }) => [id, formerId].includes(eventId() ?? 0)),
      map(() => of('answered' as const)),
    ),
    actions$.pipe(
      ofType(EventsActions.fetchError),
      filter((request) => request.eventId === eventId()),
      map(() => of('failed' as const)),
    ),
  ).pipe(switchAll());
  return toSignal(request$, { initialValue: eventId() ? 'running' : 'failed' });
}
