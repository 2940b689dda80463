/*
 * Derives the companions from the approved permissions: the permittee where the user's email is
 * the permitter's, and otherwise the permitter. The result keeps the permission ids as keys, so a
 * person with two approved permissions appears twice.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { PermissionState as PermissionStatus } from '@app/core/records';
import { AuthSelectors } from '../auth/auth.selectors';
import type { PermissionState } from './permission.reducer';

const selectPermissionState = createFeatureSelector<PermissionState>('permission');

export const PermissionSelectors = {
  /** A permission works both ways: the other party is a companion to book for. */
  selectPermittedUsers: createSelector(
    createSelector(selectPermissionState, ({ permissions }) => permissions),
    AuthSelectors.selectUserEmail,
    (permissions, email) =>
      permissions
        .filter(({ permissionState }) => permissionState === PermissionStatus.APPROVED)
        .map(({ permittee, permitter }) => (permitter.email === email ? permittee : permitter)),
  ),
};
