/*
 * Tells Branch and CleverTap that a ticket was sent to Passbook. The order item's id is added to
 * the fields of its event.
 */
import { PassbookTrackingActions } from '@app/store/tracking/passbook-tracking.actions';
import { toBoth } from './tracking-events';
import { eventTrackingParams } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const TicketTrackingEffects: TrackingRow[] = [
  track(PassbookTrackingActions.sendToPassbook, ({ orderItem: { id, eventItem } }) =>
    toBoth('Send to Passbook', { ...eventTrackingParams(eventItem), orderItemId: id }),
  ),
];
