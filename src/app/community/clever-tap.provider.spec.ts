/*
 * Drives CleverTapProvider with a hand-made engagement port and reads the outcome in two places:
 * the actions that reach the store and the calls that reach the port. Each test calls `start`,
 * which builds a new injector for the wanted platform, begins recording and then runs `init`.
 * After that a test pushes values into the port's subjects or asks for a profile update. The port
 * object is shared by the tests, so its mocks are cleared in between, while its subjects live on.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { DevicePort } from '@app/core/platform/device.port';
import { EngagementPort } from '@app/core/platform/engagement.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { DeepLinkData, User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { CleverTapProvider } from './clever-tap.provider';

describe('CleverTapProvider', () => {
  const engagement = {
    pushOpened$: new Subject<{ notification?: Record<string, unknown> }>(),
    inAppButtonClicked$: new Subject<{ customExtras?: Record<string, unknown> }>(),
    inAppDismissed$: new Subject<void>(),
    setDebugLevel: vi.fn(),
    createNotificationChannel: vi.fn(),
    recordEvent: vi.fn(),
    setProfile: vi.fn((profile: Record<string, unknown>) => Promise.resolve(void profile)),
  };
  let actions: Action[];

  // Clearing forgets the calls but keeps the implementation of `setProfile`, which has to go on
  // returning a promise.
  beforeEach(() => vi.clearAllMocks());

  async function start(platform: 'ios' | 'android', osVersion = '14', isNative = true): Promise<void> {
    // Destroys the injector of an earlier `start`, and with it that provider's subscriptions to
    // the shared subjects. TestBed also refuses a new configuration once something has been
    // injected.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: RUNTIME, useValue: { isNative, platform, isTablet: false } },
        { provide: EngagementPort, useValue: engagement },
        { provide: DevicePort, useValue: { getInfo: () => Promise.resolve({ osVersion }) } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    actions = recordActions();
    TestBed.inject(CleverTapProvider).init();
    // `init` does not wait for the device's version, so one turn of the event loop lets the
    // channel be created before a test looks.
    await new Promise((resolve) => setTimeout(resolve));
  }

  it('stores the link of an opened push message', async () => {
    const cases: [platform: 'ios' | 'android', message: Record<string, unknown>, link: DeepLinkData][] = [
      ['android', { deeplink_url: 'x', $android_deeplink_path: 'y' }, { deeplinkUrl: 'y' }],
      ['ios', { deeplink_url: 'x', $android_deeplink_path: 'y' }, { deeplinkUrl: 'x' }],
      ['ios', { wzrk_dl: 'a://b/c?region=2', region: '5' }, { deeplinkUrl: 'b/c', region: '2' }],
      ['ios', { deeplink_url: 'x', wzrk_dl: 'y' }, { deeplinkUrl: 'x' }],
      ['ios', { deeplink_url: 'x?secureToken=s&clientToken=c' }, { deeplinkUrl: 'x' }],
      ['ios', { region: '5', promotion_code: 'P' }, { region: '5', promotionCode: 'P' }],
    ];
    for (const [platform, notification, deepLinkData] of cases) {
      await start(platform);
      engagement.pushOpened$.next({ notification });
      expect(actions).toEqual([DeepLinkActions.saveDeepLinkData({ deepLinkData })]);
    }
  });

  it("records an opened push message without the service's own fields", async () => {
    await start('ios');
    // An event without a notification is dropped before anything is recorded, so the single
    // expected call belongs to the second event.
    engagement.pushOpened$.next({});
    engagement.pushOpened$.next({
      notification: { deeplink_url: 'x', wzrk_id: 1, wzrk_dl: 'y', _fbSourceApplicationHasBeenSet: true },
    });
    expect(engagement.recordEvent.mock.calls).toEqual([['OPENEDPUSH', { deeplink_url: 'x' }]]);
  });

  it('follows the button of an in-app message at once; one without a target only counts', async () => {
    await start('ios');
    // Missing and empty extras are treated alike: both taps are recorded, neither dispatches. With
    // the button below that makes three recorded events.
    engagement.inAppButtonClicked$.next({});
    engagement.inAppButtonClicked$.next({ customExtras: {} });
    expect(actions).toEqual([]);

    engagement.inAppButtonClicked$.next({ customExtras: { deeplink_url: 'app/home' } });
    expect(actions).toMatchObject([
      { type: '[DeepLink] Handle DeepLink Data', deepLinkData: { deeplinkUrl: 'app/home' } },
    ]);
    expect(engagement.recordEvent).toHaveBeenCalledTimes(3);
  });

  it('tells the service who uses the app, and the names of customers only', async () => {
    await start('ios');
    const store = TestBed.inject<Store>(Store);
    const cleverTap = TestBed.inject(CleverTapProvider);
    const profile = () => engagement.setProfile.mock.lastCall?.[0];
    const user: User = { id: 7, authenticated: false, email: 'a@example.test', firstname: 'Anna' };

    store.dispatch(AuthActions.persistLogin({ user }));
    await cleverTap.updateProfile();
    expect(profile()).toMatchObject({ Identity: 7, authenticated: false, 'MSG-push': true });
    // The visitor has an email address too, but is not authenticated, so it is held back.
    expect(profile()).not.toHaveProperty('Email');
    expect(profile()).not.toHaveProperty('Branch Campaign');

    const privacySettings = { allowTracking: false, marketingMessagesSettingPush: true };
    store.dispatch(AuthActions.persistLogin({ user: { ...user, authenticated: true, privacySettings } }));
    store.dispatch(ProfileActions.fetchDeviceSuccess({ device: { pushSetting: 'DENIED' } }));
    const deepLinkData = { firstSession: true, campaign: 'summer' };
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    await cleverTap.updateProfile();
    expect(profile()).toMatchObject({
      Email: 'a@example.test',
      Name: 'Anna',
      'Allow Tracking': false,
      'Marketing Push': true,
      'Branch Campaign': 'summer',
      'MSG-push': false,
    });

    // The device that is passed in wins over the stored one, which still says DENIED.
    await cleverTap.updateProfile({ pushSetting: 'ALLOWED' });
    expect(profile()).toMatchObject({ 'MSG-push': true });
  });

  it('creates the notification channel where the system knows channels', async () => {
    for (const [platform, version, channels] of [
      ['android', '7.1.2', 0],
      ['android', '8.1', 1],
      ['android', '14', 1],
      ['ios', '18.2', 0],
    ] as const) {
      // `beforeEach` runs once for the whole loop, so the count has to go back to zero here.
      engagement.createNotificationChannel.mockClear();
      await start(platform, version);
      expect(engagement.createNotificationChannel, `${platform} ${version}`).toHaveBeenCalledTimes(channels);
    }
  });

  it('does nothing in a browser', async () => {
    await start('android', '14', false);
    // Nobody listens, as `init` has returned early. Android 14 would get a channel in a native
    // shell, so its absence is due to the browser.
    engagement.inAppDismissed$.next();
    for (const call of [
      engagement.setDebugLevel,
      engagement.createNotificationChannel,
      engagement.recordEvent,
    ]) {
      expect(call).not.toHaveBeenCalled();
    }
  });
});
