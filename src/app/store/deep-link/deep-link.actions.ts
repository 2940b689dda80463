/*
 * Names the steps of a link through the store: saved to wait, handled with its click registered if
 * need be, then performed and cleared.
 */
import { createAction, props } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';

export const DeepLinkActions = {
  saveDeepLinkData: createAction('[DeepLink] Save DeepLink Data', props<{ deepLinkData: DeepLinkData }>()),
  handleDeepLinkData: createAction(
    '[DeepLink] Handle DeepLink Data',
    props<{ deepLinkData: DeepLinkData }>(),
  ),
  performDeepLinkDataActions: createAction(
    '[DeepLink] Perform DeepLink Data Actions',
    props<{ deepLinkData: DeepLinkData }>(),
  ),
};
