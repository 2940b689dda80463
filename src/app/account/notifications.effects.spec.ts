/*
 * Runs the notification effects against a test store with the phone, the back end and the modals
 * replaced by stubs, and checks the actions, popups and error reports that come out. `start`
 * builds the injector and begins the recording; `openSession` then dispatches the action that the
 * push and tracking effects wait for. Time is faked and moved on by `pass`. The mocks are shared
 * by the tests, so their calls are cleared and their usual answers set again before each one.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { defer, of, throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { TrackingConsentPort } from '@app/core/platform/tracking-consent.port';
import type { Device } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { CustomPushPopupComponent } from './custom-push-popup/custom-push-popup.component';
import { IosCustomAdTrackingPopupComponent } from './ios-custom-ad-tracking-popup/ios-custom-ad-tracking-popup.component';
import { NotificationsEffects } from './notifications.effects';
import { NotificationsProvider } from './notifications.provider';

describe('NotificationsEffects', () => {
  const error = vi.fn();
  const checkPermissions = vi.fn();
  const getStatus = vi.fn();
  const getTop = vi.fn();
  const present = vi.fn(() => Promise.resolve());
  const create = vi.fn<(options: { component: unknown }) => Promise<unknown>>();
  const updateNotificationSettings$ = vi.fn<(device: Device) => Observable<Device>>();
  const cleverTap = { registerPush: vi.fn(), updateProfile: vi.fn() };
  let store: Store;
  let actions: Action[];

  beforeEach(() => {
    // Only these timers are faked, because `pass` awaits a real `requestAnimationFrame`.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    vi.clearAllMocks();
    checkPermissions.mockResolvedValue('prompt');
    getTop.mockResolvedValue(undefined);
    create.mockResolvedValue({ present });
    // The added `saved: true` tells the back end's answer from the record that was sent.
    updateNotificationSettings$.mockImplementation((device) => of({ ...device, saved: true }));
  });
  afterEach(() => vi.useRealTimers());

  // The defaults describe an iPhone in an edition that doesn't track, so the push tests aren't
  // crossed by the tracking popup.
  function start({
    platform = 'ios',
    isNative = true,
    asksForTracking = false,
    hasConsentPlugin = true,
  } = {}) {
    const APP_CONFIG = { pages: {} };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: { ...APP_CONFIG, showAppTrackingTransparencyPopup: asksForTracking },
          },
          effects: [NotificationsEffects],
        }),
        { provide: RUNTIME, useValue: { isNative, platform, isTablet: false } },
        { provide: PushNotificationsPort, useValue: { checkPermissions } },
        { provide: TrackingConsentPort, useValue: { isAvailable: () => hasConsentPlugin, getStatus } },
        { provide: NotificationsProvider, useValue: { updateNotificationSettings$ } },
        { provide: CleverTapProvider, useValue: cleverTap },
        { provide: ModalController, useValue: { create, getTop } },
        { provide: rollbar, useValue: { error } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    actions = recordActions();
  }

  // A session without a `device` leaves push alone, so the tracking tests see only their own
  // popup.
  const openSession = (device?: Device) =>
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, device }));
  const sent = (type: string) => actions.filter((action) => action.type === type);
  const opened = () => create.mock.calls.map(([{ component }]) => component);

  /** Popups are imported lazily, and fake timers can't speed up an import. */
  async function pass(milliseconds: number): Promise<void> {
    await vi.advanceTimersByTimeAsync(milliseconds);
    // The effects import the popup modules themselves. Awaiting the same modules gives those
    // imports time to finish, and the frame afterwards leaves room for the promises that create
    // and present the modal.
    await import('@app/core/overlays/modal-controller');
    await import('./custom-push-popup/custom-push-popup.component');
    await import('./ios-custom-ad-tracking-popup/ios-custom-ad-tracking-popup.component');
    await new Promise((resolve) => requestAnimationFrame(resolve));
  }

  it('brings the record in line with the permission, at the first answer of a run only', async () => {
    start();
    checkPermissions.mockResolvedValue('granted');
    openSession({ pushSetting: 'UNKNOWN' });
    await pass(0);
    // A second session must change nothing, as the effects take only the first. The minute after
    // it is twice the delay before the question, so a popup would have shown by then.
    openSession({ pushSetting: 'UNKNOWN' });
    await pass(60_000);

    expect(sent('[Settings] Change Notification Settings')).toEqual([
      ProfileActions.changeNotificationSettings({ allowPush: true }),
    ]);
    expect(create).not.toHaveBeenCalled();
  });

  it.each([
    { when: 'in a browser', isNative: false, device: { pushSetting: 'UNKNOWN' } as const },
    { when: 'without a record', isNative: true, device: undefined },
  ])('asks nothing $when', async ({ isNative, device }) => {
    start({ isNative });
    openSession(device);
    await pass(30_000);
    // The whole delay has passed, so silence here isn't just a popup that is still to come.
    // Neither row even gets as far as reading the permission.
    expect(checkPermissions).not.toHaveBeenCalled();
    expect(create).not.toHaveBeenCalled();
  });

  // A record without a `pushSetting` has to be treated like `UNKNOWN`.
  it.each<Device>([{ pushSetting: 'UNKNOWN' }, {}])(
    'asks for push messages after half a minute, but never over an open modal: %o',
    async (device) => {
      start();
      openSession(device);
      // Only the first look finds an open modal. It happens at 30 seconds and starts another full
      // delay, so there is still no popup at 59.9 seconds, and there is one at 60.
      getTop.mockResolvedValueOnce({});
      await pass(30_000);
      expect(create).not.toHaveBeenCalled();
      await pass(29_900);
      expect(create).not.toHaveBeenCalled();
      await pass(100);
      expect(opened()).toEqual([CustomPushPopupComponent]);
      expect(present).toHaveBeenCalledOnce();
      // Asking changes no record by itself: the action has to wait for the user's answer.
      expect(sent('[Settings] Change Notification Settings')).toEqual([]);
    },
  );

  it('does not ask who has granted the permission meanwhile', async () => {
    start();
    openSession({ pushSetting: 'UNKNOWN' });
    await pass(10_000);
    // The permission changes 10 seconds into the first delay. The check at 30 seconds sees it and
    // ends the waiting for good, so the remaining 40 seconds stay quiet.
    checkPermissions.mockResolvedValue('granted');
    await pass(60_000);
    expect(create).not.toHaveBeenCalled();
  });

  // `saved` lists each `allowTracking` that is dispatched: `[false]` is a saved refusal, whereas
  // an empty list means no action at all. `popups` and `reports` default to none.
  it.each<{
    when: string;
    status?: () => Promise<unknown>;
    options?: Parameters<typeof start>[0];
    saved: boolean[];
    popups?: unknown[];
    reports?: number;
  }>([
    {
      when: 'not asked yet',
      // Status 0 saves nothing and opens the popup. Of the others, 1 and 2 both count as a refusal
      // and only 3 as consent.
      status: () => Promise.resolve(0),
      saved: [],
      popups: [IosCustomAdTrackingPopupComponent],
    },
    { when: 'restricted', status: () => Promise.resolve(1), saved: [false] },
    { when: 'denied', status: () => Promise.resolve(2), saved: [false] },
    { when: 'authorised', status: () => Promise.resolve(3), saved: [true] },
    { when: 'unreadable', status: () => Promise.reject(new Error('no answer')), saved: [false], reports: 1 },
    { when: 'without the plugin', options: { hasConsentPlugin: false }, saved: [false] },
    { when: 'on Android', options: { platform: 'android' }, saved: [] },
    { when: 'in a browser', options: { isNative: false }, saved: [] },
    { when: 'in an edition that does not track', options: { asksForTracking: false }, saved: [] },
  ])(
    'saves what the phone says about tracking: $when',
    async ({ status, options, saved, popups = [], reports = 0 }) => {
      // Clearing the mocks keeps their implementations, so a row without a `status` inherits the
      // one before it. Those rows must not read the status at all: after "unreadable", doing so
      // would add an error report where none is expected.
      if (status) getStatus.mockImplementation(status);
      // A row's own options win over `asksForTracking: true`, which the last row needs to switch
      // it off.
      start({ asksForTracking: true, ...options });
      openSession();
      await pass(0);
      expect(sent('[Settings] Update Tracking Settings')).toEqual(
        saved.map((allowTracking) =>
          ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking } }),
        ),
      );
      expect(opened()).toEqual(popups);
      expect(error).toHaveBeenCalledTimes(reports);
    },
  );

  it('sends the whole record with the choice, and hands the answer on', () => {
    // Saving a choice works in a browser too. Only the setup after the first session is limited to
    // native apps, which keeps the popup out of this test.
    start({ isNative: false });
    openSession({ pushSetting: 'UNKNOWN', deviceId: 'x' });
    // Emptied in place, as the recorder goes on filling the same array. Index 0 is then the choice
    // itself, and what the effects add starts at 1.
    actions.length = 0;
    store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: true }));

    const device: Device = { deviceId: 'x', pushSetting: 'ALLOWED', salesChannelKey: 'lk' };
    const answer = { ...device, saved: true };
    // The `deviceId` comes from the stored record and the channel from the configuration, while
    // `ALLOWED` replaces the stored `UNKNOWN`.
    expect(updateNotificationSettings$).toHaveBeenCalledWith(device);
    expect(actions.slice(1)).toEqual([
      ProfileActions.changeNotificationSettingsSuccess({ updatedSettings: answer }),
      ProfileActions.fetchDeviceSuccess({ device: answer }),
    ]);
    expect(cleverTap.registerPush).toHaveBeenCalledOnce();
    expect(cleverTap.updateProfile).toHaveBeenCalledWith(answer);

    store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: false }));
    // Only an allowed setting registers for push, so this count stays at one, while the profile is
    // updated after a refusal as well.
    expect(cleverTap.registerPush).toHaveBeenCalledOnce();
    expect(cleverTap.updateProfile).toHaveBeenCalledTimes(2);
  });

  it.each([
    { manually: undefined, told: [] },
    { manually: true, told: ['[Error] Present Alert'] },
  ])('tries twice to send the choice, then tells $told of it: $manually', async ({ manually, told }) => {
    const attempt = vi.fn(() => throwError(() => new Error('down')));
    // `defer` calls `attempt` at each subscription, which makes the retry countable. Returning the
    // failing observable directly would count one call for both tries.
    updateNotificationSettings$.mockReturnValue(defer(attempt));
    start({ isNative: false });
    store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: true, manually }));
    // The first try runs at once and the second 500 ms later, so at 499 ms there is still one.
    await pass(499);
    expect(attempt).toHaveBeenCalledTimes(1);
    await pass(1);
    expect(attempt).toHaveBeenCalledTimes(2);
    // A first failure alone isn't reported; the report comes once the retry has failed too.
    // `manually` decides about the alert, not about the report.
    expect(error).toHaveBeenCalledOnce();
    expect(actions.slice(1).map(({ type }) => type)).toEqual(told);
  });
});
