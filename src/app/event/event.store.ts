import { computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { patchState, signalStore, withComputed, withMethods, withProps } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { EventService } from '@app/catalogue/event.service';
import type {
  BookingButtonLabels,
  EventId,
  EventItem,
  PackageId,
  Performance,
  PerformanceId,
} from '@app/core/records';
import { injectClock } from '@app/core/streams/clock';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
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
    const toNumber = (id: string | null) => (id === null ? null : Number(id));
    return {
      eventId: toNumber(paramMap.get('eventId')),
      performanceId: paramMap.get('performanceId'),
      packageId: toNumber(paramMap.get('packageId')),
    };
  }),
  withProps(() => ({ now: injectClock() })),
  withComputed(({ eventId }) => {
    const store = inject(Store);
    const eventService = inject(EventService);
    const eventItem = computed((): EventItem | undefined =>
      store.selectSignal(EventItemsSelectors.selectEventItem(eventId() ?? 0))(),
    );
    return {
      eventItem,
      fetching: store.selectSignal(EventItemsSelectors.selectFetching),
      bookingButton: computed((): BookingButtonLabels => {
        const event = eventItem();
        return event
          ? eventService.getBookingButtonLabels({
              eventItem: event,
              overrideLabels: { bookingButtonLabel: 'button.select-date' },
            })
          : { primaryLabel: 'performance.not-bookable.no-performance', disabled: true };
      }),
    };
  }),
  withMethods((store) => ({
    updateEventId(eventId: EventId): void {
      patchState(store, { eventId });
    },
    updatePerformanceId(performanceId?: PerformanceId | null): void {
      if (performanceId) patchState(store, { performanceId });
    },
    fetchEventItem(): void {
      // Follows.
    },
    book(_request: { performance?: Performance }): void {
      // Follows.
    },
  })),
  withDevtools('EventStore'),
);
