import { createAction, props } from '@ngrx/store';
import type {
  EventId,
  EventItem,
  Performance,
  PerformanceId,
  PriceGroup,
  Promotion,
  Quota,
} from '@app/core/records';

export const BookingTrackingActions = {
  showBookingOptions: createAction(
    '[Tracking] Show Booking Options',
    props<{ eventItem?: EventItem; performanceId?: PerformanceId; fromEventPage: boolean }>(),
  ),
  getTickets: createAction(
    '[Tracking] Get Tickets',
    props<{
      eventId: EventId;
      performance: Performance;
      promotion?: Promotion;
      priceListGroup?: PriceGroup;
      quota?: Quota;
    }>(),
  ),
};
