import { expect, it } from 'vitest';
import { ProfileActions } from '../user/profile.actions';
import { AuthActions } from './auth.actions';
import { authReducer, initialAuthState } from './auth.reducer';

it('forgets what has been removed from a profile, but neither what it leaves out nor whose session it is', () => {
  const user = { id: 1, authenticated: true, firstname: 'Anna', phone: '0123', emailAddressConfirmed: true };
  const state = [
    AuthActions.persistLogin({ user }),
    ProfileActions.fetchProfileSuccess({
      user: { id: 7, authenticated: undefined, firstname: 'Anne', phone: undefined },
    }),
  ].reduce(authReducer, initialAuthState);
  expect(state.user).toEqual({ id: 1, authenticated: true, firstname: 'Anne', emailAddressConfirmed: true });
});
