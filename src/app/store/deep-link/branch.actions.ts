/*
 * Declares one action, which carries the data of a Branch link.
 */
import { createAction, props } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';

export const BranchActions = {
  openByBranch: createAction('[Branch] Open by Branch Link', props<{ deepLinkData: DeepLinkData }>()),
};
