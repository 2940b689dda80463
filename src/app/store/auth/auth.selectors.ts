import { createFeatureSelector, createSelector } from '@ngrx/store';
import { UserRole } from '@app/core/records';
import { CookiesSelectors } from '../cookies/cookies.selectors';
import type { AuthState } from './auth.reducer';

const selectAuthState = createFeatureSelector<AuthState>('auth');
const selectUser = createSelector(selectAuthState, ({ user }) => user);
const authenticated = createSelector(selectUser, (user) => user?.authenticated);

export const AuthSelectors = {
  selectUser,
  selectUserId: createSelector(selectUser, (user) => user?.id),
  selectUserEmail: createSelector(selectUser, (user) => user?.email),
  authenticated,
  isAdmin: createSelector(
    selectUser,
    (user) =>
      user?.roles?.some(({ type }) => type === UserRole.Admin || type === UserRole.SuperAdmin) ?? false,
  ),
  selectUserInitialized: createSelector(selectAuthState, ({ userInitialized }) => userInitialized),
  selectInitialized: createSelector(
    CookiesSelectors.cookiesInitialized,
    authenticated,
    (cookiesInitialized, signedIn) => cookiesInitialized && signedIn === true,
  ),
};
