/*
 * Keeps the steps of a flow, the index of the active one and whether the header shows. Init starts
 * a flow and hides the header again, update moves the index without checking it against the
 * bubbles, and toggleHeader sets the given value rather than flipping the old one.
 */
import { createReducer, on } from '@ngrx/store';
import type { ProgressBubble } from './progress-indicator.actions';
import { ProgressIndicatorActions } from './progress-indicator.actions';

export interface ProgressIndicatorState {
  bubbles: ProgressBubble[];
  activeIndex: number;
  showHeader: boolean;
}

const initialProgressIndicatorState: ProgressIndicatorState = {
  bubbles: [],
  activeIndex: 0,
  showHeader: false,
};

export const progressIndicatorReducer = createReducer(
  initialProgressIndicatorState,
  on(ProgressIndicatorActions.init, (state, { bubbles, activeIndex }) => ({
    ...state,
    bubbles,
    activeIndex,
    showHeader: false,
  })),
  on(ProgressIndicatorActions.update, (state, { activeIndex }) => ({ ...state, activeIndex })),
  on(ProgressIndicatorActions.toggleHeader, (state, { show }) => ({ ...state, showHeader: show })),
);
