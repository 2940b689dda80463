import { createAction, props } from '@ngrx/store';
import type { AppState } from '@app/core/records';

export const NativeShellActions = {
  appStateChange: createAction('[NativeShell] App State Change', props<{ appState: AppState }>()),
  /** What pages have fetched for themselves is out of date, such as the dates of a calendar. */
  renewLists: createAction('[NativeShell] Renew Lists'),
  renewListsError: createAction('[NativeShell] Renew Lists Error'),
};
