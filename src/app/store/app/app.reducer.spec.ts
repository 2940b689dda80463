import { describe, expect, it } from 'vitest';
import { AuthActions } from '../auth/auth.actions';
import { referralReducer } from '../referral/referral.reducer';
import { appReducer } from './app.reducer';

describe('the settings of a session', () => {
  const withInbox = AuthActions.requestCookiesSuccess({
    cookies: {},
    config: { showAppInbox: true, referralActive: true, verifiedEmailRequired: true },
  });

  it('outlast a session that does not name them, but for the inbox', () => {
    const first = appReducer(undefined, withInbox);
    const second = appReducer(
      first,
      AuthActions.requestCookiesSuccess({ cookies: {}, config: { referralActive: false } }),
    );

    expect(first.config).toMatchObject({ showAppInbox: true, availableRegions: [] });
    expect(second.config).toMatchObject({
      showAppInbox: false,
      referralActive: false,
      verifiedEmailRequired: true,
    });
  });

  it('switch off inbox and referrals when the session has none', () => {
    const withoutConfig = AuthActions.requestCookiesSuccess({ cookies: {} });

    expect(appReducer(appReducer(undefined, withInbox), withoutConfig).config.showAppInbox).toBe(false);
    expect(referralReducer(referralReducer(undefined, withInbox), withoutConfig).referralActive).toBe(false);
  });
});
