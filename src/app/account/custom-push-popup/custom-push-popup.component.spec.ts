/*
 * Taps each of the popup's buttons twice and checks that one answer comes out: one action with the
 * right setting and one dismissal. The three "yes" cases differ in how the permission request
 * ends, by consent, refusal or an error.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { CustomPushPopupComponent } from './custom-push-popup.component';

it.each([
  { button: 'button.close', allowPush: false },
  { button: 'button.no', allowPush: false },
  { button: 'button.yes', permission: () => Promise.resolve('granted'), allowPush: true },
  { button: 'button.yes', permission: () => Promise.resolve('denied'), allowPush: false },
  { button: 'button.yes', permission: () => Promise.reject(new Error('no service')), allowPush: false },
])('answers once with $button: $allowPush', async ({ button, permission, allowPush }) => {
  // The cases without a `permission` are those in which the phone must not be asked at all.
  const requestPermissions = vi.fn(permission);
  const dismiss = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: PushNotificationsPort, useValue: { requestPermissions } },
      { provide: ModalController, useValue: { dismiss } },
      { provide: rollbar, useValue: { error: vi.fn() } },
    ],
  });
  const actions = recordActions();
  const fixture = TestBed.createComponent(CustomPushPopupComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // The close button is found by its tag, the others by their text, which is the bare translation
  // key here.
  const tapped =
    button === 'button.close'
      ? element.querySelector<HTMLElement>('qz-close-button')
      : [...element.querySelectorAll('ion-button')].find(({ textContent }) => textContent.trim() === button);

  tapped?.click();
  // Comes while the first answer may still be waiting for the permission, so it must be ignored.
  tapped?.click();
  // Dismissing is the last step of an answer, so the action has been dispatched by then.
  await waitUntil(() => dismiss.mock.calls.length);

  expect(requestPermissions).toHaveBeenCalledTimes(permission ? 1 : 0);
  expect(actions).toEqual([ProfileActions.changeNotificationSettings({ allowPush })]);
  expect(dismiss).toHaveBeenCalledOnce();
});
