import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { RegionsState } from './regions.reducer';

const selectRegionState = createFeatureSelector<RegionsState>('regions');
const selectSelectedRegion = createSelector(selectRegionState, ({ selectedRegion }) => selectedRegion);

export const RegionsSelectors = {
  selectRegionState,
  selectSelectedRegion,
  selectAvailableRegions: createSelector(selectRegionState, ({ availableRegions }) => availableRegions),
  selectSelectedRegionId: createSelector(selectSelectedRegion, (region) => region?.id),
};
