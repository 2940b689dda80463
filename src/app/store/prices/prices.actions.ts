import { createAction, props } from '@ngrx/store';
import type { EventItem, PackageId, PerformanceId, PriceGroup, QuotaId } from '@app/core/records';

export const PricesActions = {
  fetch: createAction(
    '[Prices] Fetch',
    props<{ performanceId: PerformanceId; packageId?: PackageId; quotaId?: QuotaId }>(),
  ),
  fetchSuccess: createAction(
    '[Prices] Fetch Success',
    props<{ performanceId: PerformanceId; ticketpriceGroups: PriceGroup[] }>(),
  ),
  fetchError: createAction('[Prices] Fetch Error', props<{ performanceId: PerformanceId }>()),
  clear: createAction('[Prices] Clear', props<{ performanceId: PerformanceId }>()),
  show: createAction(
    '[Tracking] Show Prices',
    props<{ eventItem: EventItem; performanceId: PerformanceId }>(),
  ),
};
