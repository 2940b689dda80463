/*
 * Reads the progress indicator's state field by field. Its reducer has to be registered under the
 * key progressIndicator; otherwise the feature state is undefined and destructuring it throws.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { ProgressIndicatorState } from './progress-indicator.reducer';

const selectProgressIndicatorState = createFeatureSelector<ProgressIndicatorState>('progressIndicator');

export const ProgressIndicatorSelectors = {
  selectActiveIndex: createSelector(selectProgressIndicatorState, ({ activeIndex }) => activeIndex),
  selectBubbles: createSelector(selectProgressIndicatorState, ({ bubbles }) => bubbles),
  selectShowHeader: createSelector(selectProgressIndicatorState, ({ showHeader }) => showHeader),
};
