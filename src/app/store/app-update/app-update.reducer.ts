/*
 * Keeps the answer of the last update check and the updater's configuration.
 */
import { createReducer, on } from '@ngrx/store';
import type { LiveUpdateConfig, UpdateCheckResult } from '@app/core/records';
import { AppUpdateActions } from './app-update.actions';

export interface AppUpdateState {
  config?: LiveUpdateConfig;
  /** What the last check found. */
  update?: UpdateCheckResult;
}

const initialAppUpdateState: AppUpdateState = {};

/**
 * A new config is laid over the old one: fields it leaves out keep their value, while a new check
 * result replaces the previous one whole.
 */
export const appUpdateReducer = createReducer(
  initialAppUpdateState,
  on(AppUpdateActions.checkForUpdateSuccess, (state, { response }) => ({ ...state, update: response })),
  on(AppUpdateActions.updateConfig, (state, { config }) => ({
    ...state,
    config: { ...state.config, ...config },
  })),
);
