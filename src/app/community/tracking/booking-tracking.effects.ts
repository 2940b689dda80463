/*
 * Lists what is reported when booking options are shown or tickets requested. Each row builds its
 * parameters from the action alone, and without an event item the first reports nothing.
 */
import { BookingTrackingActions } from '@app/store/tracking/booking-tracking.actions';
import { toBoth } from './tracking-events';
import { eventTrackingParams } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

/**
 * The promotion's id is sent as text. The check before `String` keeps a missing promotion from
 * becoming the text `undefined`.
 */
export const BookingTrackingEffects: TrackingRow[] = [
  track(BookingTrackingActions.showBookingOptions, ({ eventItem, performanceId, fromEventPage }) =>
    eventItem
      ? toBoth('Show Booking Options', { fromEventPage, ...eventTrackingParams(eventItem, performanceId) })
      : [],
  ),
  track(BookingTrackingActions.getTickets, ({ eventId, performance, promotion, priceListGroup, quota }) =>
    toBoth('Get Tickets', {
      eventId,
      performanceId: performance?.id,
      promotionId: promotion && String(promotion.id),
      promotionLabel: promotion?.promotionLabel,
      ticketPriceListId: priceListGroup?.id,
      ticketPriceListGroupName: priceListGroup?.groupName,
      quotaId: quota?.id,
      quotaName: quota?.label,
    }),
  ),
];
