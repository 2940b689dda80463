/*
 * Defines the NgRx action that asks for the given promotions of one performance of an event.
 */
import { createAction, props } from '@ngrx/store';
import type { EventId, PerformanceId, PromotionId } from '@app/core/records';

export const PromotionActions = {
  fetch: createAction(
    '[Promotion] Fetch',
    props<{ performanceId: PerformanceId; eventId: EventId; promotionIds: PromotionId[] }>(),
  ),
};
