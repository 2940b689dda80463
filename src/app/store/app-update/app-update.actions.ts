/*
 * Names the steps of an update of the app, from the search through the installation to the
 * restart. The effects lead from one to the next: a check ends in its success or in
 * `updateAppError`, and an installed update in `reloadApp`.
 */
import { createAction, props } from '@ngrx/store';
import type { LiveUpdateConfig, UpdateCheckResult } from '@app/core/records';

export const AppUpdateActions = {
  sync: createAction('[App Update] Sync'),
  /** `manually` is set when the user asked, so that "no update" gets an answer too. */
  checkForUpdate: createAction(
    '[App Update] Check For Update',
    ({ manually }: { manually?: boolean } = {}) => ({
      manually,
    }),
  ),
  checkForUpdateSuccess: createAction(
    '[App Update] Check For Update Success',
    props<{ manually?: boolean; response: UpdateCheckResult }>(),
  ),
  updateApp: createAction('[App Update] Update App'),
  updateAppError: createAction('[App Update] Update App Error', props<{ error: unknown }>()),
  updateConfig: createAction('[App Update] Update Config', props<{ config: LiveUpdateConfig }>()),
  reloadApp: createAction('[App Update] Reload App'),
};
