/*
 * Holds permissions by id, with a flag for a running fetch. A fetched list replaces the whole map,
 * a single permission is added or takes the place of the one with its id, and a failed fetch keeps
 * what was there. `resetAfterAuth` goes back to the empty state, so no permission outlasts it.
 */
import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { Permission } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PermissionsActions } from './permissions.actions';

export interface PermissionState {
  fetching: boolean;
  permissions: Map<Permission['id'], Permission>;
}

export const initialPermissionState: PermissionState = { fetching: false, permissions: Map() };

export const permissionReducer = createReducer(
  initialPermissionState,
  on(PermissionsActions.fetch, (state) => ({ ...state, fetching: true })),
  on(PermissionsActions.fetchSuccess, (_, { permissions }) => ({
    fetching: false,
    permissions: Map((permissions ?? []).map((permission) => [permission.id, permission])),
  })),
  on(PermissionsActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(PermissionsActions.fetchSingleSuccess, (state, { permission }) => ({
    ...state,
    permissions: state.permissions.set(permission.id, permission),
  })),
  on(AuthActions.resetAfterAuth, () => initialPermissionState),
);
