import { createReducer, on } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';
import { DeepLinkActions } from './deep-link.actions';

export interface DeepLinkState {
  /** A link that waits until the app is ready to follow it. */
  deepLinkData?: DeepLinkData;
}

const initialDeepLinkState: DeepLinkState = {};

export const deepLinkReducer = createReducer(
  initialDeepLinkState,
  on(DeepLinkActions.saveDeepLinkData, (state, { deepLinkData }) => ({ ...state, deepLinkData })),
  on(DeepLinkActions.performDeepLinkDataActions, (state) => ({ ...state, deepLinkData: undefined })),
);
