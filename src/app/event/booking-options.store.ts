import { computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { patchState, signalStore, withComputed, withMethods, withProps, withState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { EventService } from '@app/catalogue/event.service';
import type {
  BookingButtonLabels,
  EventId,
  EventItem,
  Performance,
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  Promotion,
} from '@app/core/records';
import type { Notifier } from '@app/core/streams';
import { createNotifier } from '@app/core/streams';
import { injectClock } from '@app/core/streams/clock';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { withDevtools } from '@app/store/with-devtools';

interface BookingOptionsState {
  eventId: EventId | undefined;
  performanceId: PerformanceId | null | undefined;
  fromEventPage: boolean;
  /** The dates of a day that has several, as long as the user chooses among them. */
  multiplePerformancesPerDay: PerformanceId[] | null;
  presaleAvailable: Notifier;
  presaleTimer: ReturnType<typeof setTimeout> | null;
}

/** What somebody wants to book, as they tap it. */
export interface BookingRequest {
  eventId: EventId;
  performance?: Performance;
  promotion?: Promotion;
  priceListGroup?: PriceGroup;
}

/** The date that the user looks at on a booking-options page, and what a tap on one of its buttons leads to. */
export const BookingOptionsStore = signalStore(
  withState((): BookingOptionsState => {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    return {
      eventId: Number(paramMap.get('eventId')) || undefined,
      performanceId: paramMap.get('performanceId') || undefined,
      fromEventPage: queryParamMap.get('fromEventPage') === 'true',
      multiplePerformancesPerDay: [],
      presaleAvailable: createNotifier(),
      presaleTimer: null,
    };
  }),
  withProps(() => ({ now: injectClock() })),
  withComputed(({ eventId, performanceId, multiplePerformancesPerDay, presaleAvailable }) => {
    const store = inject(Store);
    const eventService = inject(EventService);
    const authenticated = store.selectSignal(AuthSelectors.authenticated);
    const userSubscriptions = store.selectSignal(SubscriptionsSelectors.selectMySubscriptions);

    const eventItem = computed((): EventItem | undefined =>
      store.selectSignal(EventItemsSelectors.selectEventItem(eventId() ?? 0))(),
    );
    const performances = computed(() => eventItem()?.relevantPerformances ?? []);
    const performance = computed(() => performances().find(({ id }) => id === performanceId()));
    return {
      eventItem,
      performance,
      userSubscriptions,
      multiplePerformances: computed(() =>
        performances().filter(({ id }) => multiplePerformancesPerDay()?.includes(id)),
      ),
      performanceIndex: computed(() =>
        Math.max(
          0,
          performances().findIndex(({ id }) => id === performanceId()),
        ),
      ),
      bookingButton: computed((): BookingButtonLabels => {
        presaleAvailable().listen();
        const [event, date] = [eventItem(), performance()];
        return event && date
          ? eventService.getBookingButtonLabels({
              eventItem: event,
              performance: date,
              authenticated: authenticated(),
              userSubscriptions: userSubscriptions(),
            })
          : { primaryLabel: 'performance.not-bookable.no-performance', disabled: true };
      }),
      prices: computed(() =>
        store.selectSignal(PricesSelectors.selectAllPriceGroupsForPerformance(performance()?.id ?? ''))(),
      ),
      pricesFetching: computed(() =>
        store.selectSignal(PricesSelectors.isFetching(performance()?.id ?? ''))(),
      ),
    };
  }),
  withMethods((store) => ({
    /** Takes the dates of a chosen day, or the one that was tapped. */
    updateSelectedPerformance({ performanceIds }: { performanceIds: PerformanceId[] }): void {
      const [id] = performanceIds;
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
    checkBookingPreConditions(_request: BookingRequest): void {
      // Follows.
    },
    openLottery(): void {
      // Follows.
    },
    openPriceGroup(_tap: Event, _priceGroupId: PriceGroupId): void {
      // Follows.
    },
  })),
  withDevtools('BookingOptionsStore'),
);
