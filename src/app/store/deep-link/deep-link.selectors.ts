/*
 * Reads the link waiting in the `deepLink` state, or undefined when there is none.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { DeepLinkState } from './deep-link.reducer';

const selectDeepLinkState = createFeatureSelector<DeepLinkState>('deepLink');

export const DeepLinkSelectors = {
  selectDeepLinkData: createSelector(selectDeepLinkState, ({ deepLinkData }) => deepLinkData),
};
