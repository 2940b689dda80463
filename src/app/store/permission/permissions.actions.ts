/*
 * Defines the actions for loading permissions and for requesting, approving, rejecting and
 * blocking. The permission reducer acts on `fetch`, its two outcomes and `fetchSingleSuccess`; the
 * others change nothing in its slice, so a decision shows there only once a list or a single
 * permission is delivered.
 */
import { createAction, props } from '@ngrx/store';
import type { Permission, UserId } from '@app/core/records';

export const PermissionsActions = {
  fetch: createAction('[Permissions] Fetch'),
  fetchSuccess: createAction('[Permissions] Fetch Success', props<{ permissions: Permission[] }>()),
  fetchError: createAction('[Permissions] Fetch Error'),
  fetchSingleSuccess: createAction('[Permissions] Fetch Single Success', props<{ permission: Permission }>()),
  approve: createAction('[Permissions] Approve', props<{ id: Permission['id'] }>()),
  reject: createAction('[Permissions] Reject', props<{ id: Permission['id'] }>()),
  blockUser: createAction('[Permissions] Block User', props<{ userId: UserId }>()),
  blockUserSuccess: createAction('[Permissions] Block User Success'),
  blockUserError: createAction('[Permissions] Block User Error'),
  request: createAction('[Permissions] Request', props<{ email: string }>()),
  requestSuccess: createAction('[Permissions] Request Success'),
  requestError: createAction('[Permissions] Request Error'),
};
