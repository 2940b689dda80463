import { createFeatureSelector, createSelector } from '@ngrx/store';
import { CookiesSelectors } from '../cookies/cookies.selectors';
import type { RegionsState } from './regions.reducer';

const selectRegionState = createFeatureSelector<RegionsState>('regions');
/** Under the name that the list has for it: a region may be renamed, or have another name in another language. */
const selectSelectedRegion = createSelector(
  selectRegionState,
  ({ selectedRegion, availableRegions }) =>
    availableRegions.find(({ id }) => id === selectedRegion?.id) ?? selectedRegion,
);

export const RegionsSelectors = {
  selectRegionState,
  selectSelectedRegion,
  selectAvailableRegions: createSelector(selectRegionState, ({ availableRegions }) => availableRegions),
  selectSelectedRegionId: createSelector(selectSelectedRegion, (region) => region?.id),
  /** The region to ask the back end about. Undefined before there is a session, which such a call needs. */
  selectSessionRegionId: createSelector(
    CookiesSelectors.cookiesInitialized,
    selectSelectedRegion,
    (hasSession, region) => (hasSession ? region?.id : undefined),
  ),
};
