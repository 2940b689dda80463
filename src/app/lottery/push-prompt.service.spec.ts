/*
 * Runs one table of cases through PushPromptService.offer(), with the platform, the storage, the
 * permissions and the alerts replaced by fakes. Each row says what the fakes answer and which
 * effects should follow; a field left out stands for the ordinary case or for no effect. The fakes
 * are shared by the rows, so the calls that get checked are cleared before each one, while the
 * answers are set anew inside the test.
 */
import { TestBed } from '@angular/core/testing';
import type { PermissionState } from '@capacitor/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { NotificationsProvider } from '@app/account/notifications.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { StorageService } from '@app/core/storage/storage.service';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PushPromptService } from './push-prompt.service';

const storage = { get: vi.fn<() => Promise<unknown>>(), set: vi.fn(() => Promise.resolve()) };
const push = {
  checkPermissions: vi.fn<() => Promise<PermissionState>>(),
  requestPermissions: vi.fn<() => Promise<PermissionState>>(),
};
const showAlert = vi.fn();
const showPermissionDeniedAlert = vi.fn();

beforeEach(() => {
  // mockClear forgets the calls but keeps the implementation, so storage.set goes on returning a
  // promise.
  for (const fake of [storage.set, showAlert, showPermissionDeniedAlert]) fake.mockClear();
});

it.each<{
  isNative?: boolean;
  never?: boolean;
  permission?: PermissionState;
  answer?: { role: string; data?: { values: string[] } };
  system?: PermissionState;
  isAsked: boolean;
  /**
   * Undefined expects no action at all, whereas false expects an action that switches push
   * messages off.
   */
  allowPush?: boolean;
  neverAgain?: boolean;
  isDenied?: boolean;
}>([
  { isNative: false, isAsked: false },
  { never: true, isAsked: false },
  { permission: 'granted', isAsked: false },
  { answer: { role: 'backdrop' }, isAsked: true },
  { answer: { role: 'cancel', data: { values: [] } }, isAsked: true },
  { answer: { role: 'cancel', data: { values: ['dismiss'] } }, isAsked: true, neverAgain: true },
  { answer: { role: 'enabled' }, system: 'granted', isAsked: true, allowPush: true },
  { answer: { role: 'enabled' }, system: 'denied', isAsked: true, allowPush: false },
  {
    permission: 'denied',
    answer: { role: 'enabled', data: { values: ['dismiss'] } },
    isAsked: true,
    allowPush: false,
    isDenied: true,
  },
])('offers push messages: %o', async ({ isNative = true, never, permission = 'prompt', ...more }) => {
  const { answer, system, isAsked, allowPush, neverAgain, isDenied } = more;
  storage.get.mockResolvedValue(never);
  push.checkPermissions.mockResolvedValue(permission);
  // The rows without a system answer end before the request is made, so the undefined that the
  // assertion lets through is never used.
  push.requestPermissions.mockResolvedValue(system!);
  showAlert.mockResolvedValue({ onDidDismiss: () => Promise.resolve(answer) });
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: RUNTIME, useValue: { isNative } },
      { provide: StorageService, useValue: storage },
      { provide: PushNotificationsPort, useValue: push },
      { provide: AlertService, useValue: { show: showAlert } },
      { provide: NotificationsProvider, useValue: { showPermissionDeniedAlert } },
    ],
  });
  const actions = recordActions();

  await TestBed.inject(PushPromptService).offer();
  expect(showAlert).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  // Compares the whole list of calls, so a stray write fails too. The last row ticks the box and
  // still expects none, since the box counts only together with cancel.
  expect(storage.set.mock.calls).toEqual(neverAgain ? [['neverAskForPush', true]] : []);
  expect(showPermissionDeniedAlert).toHaveBeenCalledTimes(isDenied ? 1 : 0);
  expect(actions).toEqual(
    allowPush === undefined ? [] : [ProfileActions.changeNotificationSettings({ allowPush })],
  );
});
