/*
 * Checks the notifications provider from outside: what it returns, which store actions it sets off
 * and which requests it sends. `setUp` fakes the phone and hands out the subject through which a
 * test puts the app in the background and back. Alerts aren't rendered here: they are read from
 * the recorded actions, and `confirm` presses a button by calling its handler. Requests end at
 * Angular's testing controller.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { PermissionState } from '@capacitor/core';
import type { AlertButton, AlertOptions } from '@ionic/angular';
import { Subject } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { NativeSettingsPort } from '@app/core/platform/native-settings.port';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { AppState, ContextInfo } from '@app/core/records';
import { nextTask } from '@app/core/streams';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { NotificationsProvider } from './notifications.provider';

/**
 * `permission` is what the phone reports at present, `answer` what comes back when it asks the
 * user. By default nobody has been asked yet, and asking succeeds.
 */
function setUp({ permission = 'prompt', answer = 'granted', isNative = true } = {}) {
  const openAppSettings = vi.fn(() => Promise.resolve());
  const stateChanges$ = new Subject<AppState>();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: RUNTIME, useValue: { isNative, platform: 'ios', isTablet: false } },
      { provide: NativeSettingsPort, useValue: { openAppSettings } },
      { provide: AppShellPort, useValue: { stateChanges$ } },
      {
        provide: PushNotificationsPort,
        useValue: {
          checkPermissions: () => Promise.resolve(permission),
          requestPermissions: () => Promise.resolve(answer),
        },
      },
    ],
  });
  const actions = recordActions();
  // A function, so that it also finds alerts created after `setUp`. The cast only lets the type
  // checker see `options`; the filter then keeps the actions that have them.
  const alerts = (): AlertOptions[] =>
    (actions as ReturnType<typeof AlertActions.create>[])
      .filter(({ type }) => type === AlertActions.create.type)
      .map(({ options }) => options);
  return { provider: TestBed.inject(NotificationsProvider), actions, alerts, openAppSettings, stateChanges$ };
}

/** What the last button of an alert does; the first one only closes it. */
function confirm({ buttons = [] }: AlertOptions): void {
  // The order matters: cancel first, the confirming button second. An alert without buttons fails
  // at the first expectation.
  const [cancel, last] = buttons as AlertButton[];
  expect(cancel).toMatchObject({ role: 'cancel' });
  expect(cancel.handler).toBeUndefined();
  void last.handler?.(undefined);
}

describe('NotificationsProvider', () => {
  // `sent` lists each `allowPush` that is dispatched. A refusal given just now is saved and
  // explained by an alert, one that the phone already had is only explained, and a browser gets
  // neither.
  it.each<{
    permission: PermissionState;
    answer?: PermissionState;
    isNative?: boolean;
    allowed: boolean;
    sent: boolean[];
    alerts: number;
  }>([
    { permission: 'granted', allowed: true, sent: [true], alerts: 0 },
    { permission: 'prompt', answer: 'granted', allowed: true, sent: [true], alerts: 0 },
    { permission: 'prompt-with-rationale', answer: 'denied', allowed: false, sent: [false], alerts: 1 },
    { permission: 'denied', allowed: false, sent: [], alerts: 1 },
    { permission: 'prompt', isNative: false, allowed: false, sent: [], alerts: 0 },
  ])('activates push: $permission, then $answer', async ({ allowed, sent, alerts, ...phone }) => {
    // The row that is denied from the start has no `answer`, so asking would yield the default
    // "granted". Its expected `false` therefore shows that the user isn't asked again.
    const { provider, actions, alerts: shown } = setUp(phone);
    expect(await provider.activatePush()).toBe(allowed);
    expect(actions.filter(({ type }) => type === ProfileActions.changeNotificationSettings.type)).toEqual(
      sent.map((allowPush) => ProfileActions.changeNotificationSettings({ allowPush })),
    );
    expect(shown()).toHaveLength(alerts);
  });

  it.each([
    {
      permission: 'granted',
      sent: [ProfileActions.changeNotificationSettings({ allowPush: true, manually: true })],
    },
    { permission: 'denied', sent: [] },
  ])('leads from a denied permission to the settings: $permission there', async ({ permission, sent }) => {
    const { provider, actions, alerts, openAppSettings, stateChanges$ } = setUp({ permission });
    provider.showPermissionDeniedAlert();
    // The alert alone must not open the settings; that takes its button.
    expect(openAppSettings).not.toHaveBeenCalled();
    confirm(alerts()[0]);
    expect(openAppSettings).toHaveBeenCalledOnce();

    // Leaving for the settings makes the app inactive, which must not be taken for the return. The
    // one action recorded so far is the alert.
    stateChanges$.next({ isActive: false });
    await nextTask();
    expect(actions).toHaveLength(1);
    stateChanges$.next({ isActive: true });
    // The permission arrives through a promise, so the actions can be compared only a task later.
    await nextTask();
    // Index 0 is the alert. A permission granted in the settings is saved as a choice made by
    // hand, while one still denied dispatches nothing.
    expect(actions.slice(1)).toEqual(sent);
  });

  it.each([true, false])('switches push off only when that is confirmed: %s', async (isConfirmed) => {
    const { provider, actions } = setUp();
    vi.spyOn(TestBed.inject(AlertService), 'confirm').mockResolvedValue(isConfirmed);
    await provider.updatePushSettings(false);
    // Without confirmation there is no action at all, so the saved setting stays untouched.
    expect(actions).toEqual(
      isConfirmed ? [ProfileActions.changeNotificationSettings({ allowPush: false, manually: true })] : [],
    );
  });

  it('tells whoever has moved the switch that the phone does not answer', async () => {
    const { provider, actions } = setUp();
    vi.spyOn(TestBed.inject(PushNotificationsPort), 'checkPermissions').mockRejectedValue('missing');
    // The rejection must not reach the caller: the result is `false`, and the alert is the only
    // action, so no setting is saved either.
    expect(await provider.activatePush()).toBe(false);
    expect(actions.map(({ type }) => type)).toEqual(['[Error] Present Alert']);
  });

  it('reads and writes the record of this installation', () => {
    const { provider } = setUp();
    const backend = TestBed.inject(HttpTestingController);
    // Angular's `HttpClient` sends nothing before somebody subscribes, hence the bare `subscribe`
    // calls.
    provider.fetchDevice$({ device_uuid: 'a+b' } as ContextInfo).subscribe();
    provider.updateNotificationSettings$({ pushSetting: 'ALLOWED' }).subscribe();

    // The plus in "a+b" has to arrive as `%2B`, because a bare plus in a query is commonly read as
    // a space.
    backend.expectOne('https://api.example.test/rest/devices?deviceId=a%2Bb&channel=lk');
    const { request } = backend.expectOne('https://api.example.test/rest/devices/notificationsettings');
    expect(request.method).toBe('POST');
    expect(request.headers.get('Content-Type')).toBe('application/vnd.zbq.device.v1+json');
    // The body is the record exactly as passed in. The channel isn't added here, so the caller has
    // to supply it.
    expect(request.body).toEqual({ pushSetting: 'ALLOWED' });
  });
});
