import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { Permission } from '@app/core/records';

export interface PermissionState {
  fetching: boolean;
  permissions: Map<Permission['id'], Permission>;
}

export const initialPermissionState: PermissionState = { fetching: false, permissions: Map() };

export const permissionReducer = createReducer(initialPermissionState);
