import { createAction, props } from '@ngrx/store';
import type { CookieSession, QueueItConfig, User } from '@app/core/records';

export const AuthActions = {
  requestCookies: createAction('[Auth] Request Cookies'),
  requestCookiesSuccess: createAction('[Auth] Request Cookies Success', (session: CookieSession) => ({
    ...session,
  })),
  checkQueueIt: createAction('[QueueIt] Check QueueIt', props<{ queueItConfig: QueueItConfig }>()),

  tokenLogin: createAction(
    '[Auth] Token Login',
    props<{ secureToken: string; clientToken: string; userEmail: string }>(),
  ),
  loginSuccess: createAction('[Auth] Login Success'),
  loginExistingUserSuccess: createAction('[Auth] Login Existing User Success', props<{ user: User }>()),
  registerSuccess: createAction('[Auth] Register Success'),
  registerTokenUser: createAction(
    '[Auth] Register Token User',
    props<{ user: { firstname: string; lastname: string; email: string; password: string } }>(),
  ),
  persistLogin: createAction('[Auth] Persist Login', props<{ user?: User }>()),
  resetAfterAuth: createAction('[Auth] Reset After Auth'),
  removeTokenData: createAction('[Auth] Remove Token Data'),
  /** `action` is the type string of the action whose call failed. */
  apiError: createAction('[Auth] API Error', props<{ action: string; error: unknown }>()),

  logout: createAction('[Auth] Logout'),
  resetAndReloadApp: createAction('[Auth] Reset and Reload App'),
  deleteUserAccount: createAction('[Auth] Delete User Account'),
  deleteUserAccountSuccess: createAction('[Auth] Delete User Account Success'),
  deleteUserAccountError: createAction('[Auth] Delete User Account Error', props<{ error: unknown }>()),

  customerSync: createAction('[Auth] Customer Sync'),
  customerSyncSuccess: createAction('[Auth] Customer Sync Success'),
  customerSyncError: createAction('[Auth] Customer Sync Error', props<{ error: unknown }>()),
};
