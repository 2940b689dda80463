import { createReducer, on } from '@ngrx/store';
import type { User } from '@app/core/records';
import { initAction } from '../init.actions';
import { parseStored } from '../stored-json';
import { ProfileActions } from '../user/profile.actions';
import { AuthActions } from './auth.actions';

export interface AuthState {
  user?: User;
  /** True once the first session answer or sign-in has been processed. */
  userInitialized: boolean;
}

export const initialAuthState: AuthState = { userInitialized: false };

export const authReducer = createReducer(
  initialAuthState,
  on(initAction, (state, stored) => {
    const user = parseStored<User>(stored['user']);
    return user ? { ...state, user } : state;
  }),
  on(AuthActions.persistLogin, (state, { user }) => ({ ...state, user })),
  on(AuthActions.loginSuccess, (state) => ({ ...state, userInitialized: true })),
  // A profile may tell less than the session. That somebody is signed in is known from there, so a null says nothing.
  on(ProfileActions.fetchProfileSuccess, ProfileActions.updateProfileSuccess, (state, { user }) =>
    changeUser(state, (held) => ({
      ...held,
      ...user,
      id: held.id,
      authenticated: user.authenticated ?? held.authenticated,
    })),
  ),
  on(ProfileActions.updateProfilePictureSuccess, (state, { src }) =>
    changeUser(state, (held) => ({ ...held, profilePicture: { src } })),
  ),
  on(ProfileActions.deleteProfilePictureSuccess, (state) =>
    changeUser(state, (held) => ({ ...held, profilePicture: undefined })),
  ),
);

function changeUser(state: AuthState, change: (held: User) => User): AuthState {
  return state.user ? { ...state, user: change(state.user) } : state;
}
