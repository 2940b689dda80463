/*
 * Checks the companions of a user who is the permitter in one permission and the permittee in
 * others.
 */
import { Map } from 'immutable';
import { expect, it } from 'vitest';
import type { Permission, User } from '@app/core/records';
import { initialAuthState } from '../auth/auth.reducer';
import { initialPermissionState } from './permission.reducer';
import { PermissionSelectors } from './permission.selectors';

it('permits the other party of every approved permission', () => {
  const me: User = { id: 1, email: 'me@example.org' };
  const ada: User = { id: 2, email: 'ada@example.org' };
  const bob: User = { id: 3, email: 'bob@example.org' };
  // The two approved ones put `me` on opposite sides, so reading one fixed side would return `me`
  // for one of them. Number 12 has to fall out by its state.
  const permissions: Permission[] = [
    { id: 10, permissionState: 'APPROVED', permitter: me, permittee: ada },
    { id: 11, permissionState: 'APPROVED', permitter: bob, permittee: me },
    { id: 12, permissionState: 'REQUESTED', permitter: ada, permittee: me },
  ];
  const state = {
    auth: { ...initialAuthState, user: me },
    permission: {
      ...initialPermissionState,
      permissions: Map(permissions.map((entry) => [entry.id, entry])),
    },
  };

  // The keys are the ids of the permissions, not of the users.
  expect(PermissionSelectors.selectPermittedUsers(state).toJS()).toEqual({ 10: ada, 11: bob });
});
