import { createAction, props } from '@ngrx/store';

/** One step of a multi-step flow, drawn as a bubble. */
export interface ProgressBubble {
  index: number;
  translateKey: string;
}

export const ProgressIndicatorActions = {
  init: createAction(
    '[Progress Indicator] Init',
    props<{ bubbles: ProgressBubble[]; activeIndex: number }>(),
  ),
  update: createAction('[Progress Indicator] Update', props<{ activeIndex: number }>()),
  toggleHeader: createAction('[Progress Indicator] Toggle Header', props<{ show: boolean }>()),
};
