/*
 * Follows the way from a seatplan to the cart: plan shown, loaded or failed, and tickets selected.
 * The loading rows have just an event id and look the event up in the store; if it is not there,
 * its fields are left out and the loading time is still told. The price page reports under the
 * same name as the seatplan, to Branch and CleverTap.
 */
import { apiErrorOf } from '@app/core/errors/error.provider';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toCleverTap, toFacebook } from './tracking-events';
import { eventTrackingParams, facebookContentParams } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

const { EVENT_NAME_ADDED_TO_CART, EVENT_PARAM_NUM_ITEMS } = SocialAnalyticsEventName;

export const SeatplanTrackingEffects: TrackingRow[] = [
  track(SeatplanActions.show, ({ eventItem, performanceId }) => {
    if (!eventItem) return [];
    const parameters = eventTrackingParams(eventItem, performanceId);
    return [
      ...toBoth('Show Seatplan', parameters),
      toFacebook('Show Seatplan', { ...parameters, ...facebookContentParams([eventItem]) }),
    ];
  }),
  track(SeatplanActions.fetchSuccess, ({ eventId, performanceId, timing }, { read }) => [
    toCleverTap('Loaded Seatplan', {
      ...eventTrackingParams(read(EventItemsSelectors.selectEventItem(eventId)), performanceId),
      loadingTimeInMs: timing,
    }),
  ]),
  track(SeatplanActions.fetchError, ({ eventId, performanceId, timing, error }, { read }) =>
    toBoth('Failed Loading Seatplan', {
      ...eventTrackingParams(read(EventItemsSelectors.selectEventItem(eventId)), performanceId),
      error: describe(error),
      loadingTimeInMs: timing,
    }),
  ),
  // The best-seat page shows prices in place of a plan.
  track(PricesActions.show, ({ eventItem, performanceId }) =>
    toBoth('Show Seatplan', eventTrackingParams(eventItem, performanceId)),
  ),
  track(SeatplanActions.selectedTickets, ({ eventItems, performanceId, ticketCount }) => {
    // A count of 0 is falsy, so a selection of no tickets tells nothing.
    if (!ticketCount || !eventItems) return [];
    // The first event stands for the whole selection in the shared fields. Facebook gets the ids
    // of all the events, as a product group when there is more than one.
    const parameters = { ...eventTrackingParams(eventItems[0], performanceId), seats: ticketCount };
    return [
      ...toBoth('Add to Cart', parameters),
      toFacebook(EVENT_NAME_ADDED_TO_CART, {
        ...parameters,
        ...facebookContentParams(eventItems),
        [EVENT_PARAM_NUM_ITEMS]: ticketCount,
      }),
    ];
  }),
];

function describe(error: unknown): string | undefined {
  const { errorStatusLabel, errorMessage } = apiErrorOf(error);
  // Without a status label the error's own message is used, such as 'Offline'. The cast checks
  // nothing at run time, hence the optional access.
  if (!errorStatusLabel) return (error as Error | undefined)?.message;
  // 'CLOSED' with 'Come back later' gives 'CLOSED | Come back later'; without a message the label
  // stands alone.
  return errorMessage ? `${errorStatusLabel} | ${errorMessage}` : errorStatusLabel;
}
