import { createAction, props } from '@ngrx/store';
import type { AppState } from '@app/core/records';

export const NativeShellActions = {
  appStateChange: createAction('[NativeShell] App State Change', props<{ appState: AppState }>()),
  /** The dates that a calendar has are out of date. */
  renewLists: createAction('[NativeShell] Renew Lists'),
  renewListsError: createAction('[NativeShell] Renew Lists Error'),
};
