/*
 * Tells whether the last check found an update. The answer is undefined until a check has
 * succeeded.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { AppUpdateState } from './app-update.reducer';

const selectAppUpdateState = createFeatureSelector<AppUpdateState>('appUpdate');

export const AppUpdateSelectors = {
  selectUpdateAvailable: createSelector(selectAppUpdateState, ({ update }) => update?.available),
};
