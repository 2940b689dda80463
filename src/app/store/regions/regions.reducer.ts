/*
 * Holds the selected region and those on offer. Both are restored from storage at the start; a
 * session then replaces the offer, and hasBeenChanged the selection.
 */
import { createReducer, on } from '@ngrx/store';
import type { Region } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { initAction } from '../init.actions';
import { parseStored, parseStoredList } from '../stored-json';
import { RegionActions } from './region.actions';

export interface RegionsState {
  fetching: boolean;
  /**
   * May be missing from availableRegions, since a new offer doesn't touch it.
   */
  selectedRegion?: Region;
  /**
   * While this is empty, a wish for a region waits.
   */
  availableRegions: Region[];
}

export const initialRegionsState: RegionsState = { fetching: false, availableRegions: [] };

/**
 * The first list with entries wins, the configuration's before the answer's own: [] and [3] give
 * [3].
 */
export const regionsReducer = createReducer(
  initialRegionsState,
  on(initAction, (state, { selectedRegion, availableRegions }) => ({
    ...state,
    fetching: false,
    selectedRegion: parseStored<Region>(selectedRegion),
    availableRegions: parseStoredList<Region>(availableRegions) ?? [],
  })),
  on(AuthActions.requestCookiesSuccess, (state, { config, availableRegions }) => ({
    ...state,
    fetching: false,
    availableRegions: [config?.availableRegions, availableRegions].find((regions) => regions?.length) ?? [],
  })),
  on(RegionActions.hasBeenChanged, (state, { selectedRegion }) => ({ ...state, selectedRegion })),
);
