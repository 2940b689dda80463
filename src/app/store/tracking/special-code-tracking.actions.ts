import { createAction, props } from '@ngrx/store';

export const SpecialCodeTrackingActions = {
  addSuccess: createAction('[Tracking] Add Specialcode Success', props<{ specialCode: string }>()),
  addError: createAction(
    '[Tracking] Add Specialcode Error',
    props<{ error: unknown; specialCode?: string }>(),
  ),
};
