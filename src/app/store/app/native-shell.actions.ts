import { createAction, props } from '@ngrx/store';
import type { AppState } from '@app/core/records';

export const NativeShellActions = {
  appStateChange: createAction('[NativeShell] App State Change', props<{ appState: AppState }>()),
};
