/*
 * Renders the page with a user put into the store and records the actions that moving its toggles
 * dispatches. Nothing is saved in these tests, so the toggles must go on showing what the store
 * held at the start.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { NotificationsProvider } from '../notifications.provider';
import { UserNotificationSettingsPage } from './user-notification-settings.page';

async function render(authenticated: boolean) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      { provide: NotificationsProvider, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: ActivatedRoute, useValue: {} },
    ],
  });
  // Settings that are missing here count as off, so service e-mails start off, while service push
  // and the newsletter start on.
  const privacySettings = { serviceMessagesSettingPush: true, sendNewsletter: true };
  const user = { id: 1, authenticated, privacySettings };
  // Comes before the recording starts, so that the login isn't among the actions compared later.
  TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user }));
  const actions = recordActions();
  const fixture = TestBed.createComponent(UserNotificationSettingsPage);
  await fixture.whenStable();
  const toggles = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-toggle')];
  return { actions, toggles };
}

it('asks for each change by itself and shows it only once it is saved', async () => {
  const { actions, toggles } = await render(true);
  // Picked by position: the switch of this device comes first, then e-mail and push for
  // operational, service and marketing messages, and the newsletter last.
  const [, , , serviceMail, servicePush, , , newsletter] = toggles;
  for (const toggle of [serviceMail, servicePush, newsletter]) {
    toggle.dispatchEvent(new CustomEvent('ionChange'));
  }

  // Each action carries the one setting that was moved, with its opposite value. The newsletter is
  // absent, because its question hasn't been answered yet.
  expect(actions).toEqual([
    ProfileActions.updateEmailSettings({ privacySettings: { serviceMessagesSettingMail: true } }),
    ProfileActions.updatePushSettings({ privacySettings: { serviceMessagesSettingPush: false } }),
  ]);
  expect([serviceMail, servicePush, newsletter].map(({ checked }) => checked)).toEqual([false, true, true]);

  // Leaving the newsletter has to be confirmed.
  await page.getByRole('button', { name: 'user.notifications.button.yes' }).click();
  // Polled, as the answer reaches the page through a promise. The slice skips the two actions
  // checked above.
  await expect
    .poll(() => actions.slice(2))
    .toEqual([ProfileActions.updateEmailSettings({ privacySettings: { sendNewsletter: false } })]);
});

// The visitor has the same privacy settings as the user above, so it is `authenticated` alone that
// makes the difference.
it('shows a visitor nothing but the switch of this device', async () => {
  expect((await render(false)).toggles).toHaveLength(1);
});
