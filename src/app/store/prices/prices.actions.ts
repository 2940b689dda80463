/*
 * Declares the actions that ask for price lists, deliver, refuse or clear them; these carry the
 * whole query, from which the reducer derives the entry to change, while show names an event
 * instead.
 */
import { createAction, props } from '@ngrx/store';
import type { EventItem, PerformanceId, PriceGroup } from '@app/core/records';
import type { PricesQuery } from './prices-query';

export const PricesActions = {
  fetch: createAction('[Prices] Fetch', props<PricesQuery>()),
  fetchSuccess: createAction(
    '[Prices] Fetch Success',
    props<PricesQuery & { ticketpriceGroups: PriceGroup[] }>(),
  ),
  fetchError: createAction('[Prices] Fetch Error', props<PricesQuery>()),
  clear: createAction('[Prices] Clear', props<PricesQuery>()),
  show: createAction(
    '[Tracking] Show Prices',
    props<{ eventItem: EventItem; performanceId: PerformanceId }>(),
  ),
};
