/*
 * Checks the deletion of the account without opening an alert: a click on the button dispatches an
 * action that describes the alert, and the test calls the handler found in it. The recorded
 * actions then tell whether a deletion was asked for.
 */
import { TestBed } from '@angular/core/testing';
import type { AlertButton } from '@ionic/angular';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { AuthActions } from '@app/store/auth/auth.actions';
import type { AlertActions } from '@app/store/overlays/alert.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { UserPrivacySettingsPage } from './user-privacy-settings.page';

async function render(authenticated: boolean) {
  TestBed.configureTestingModule({
    providers: [provideTestApp(), provideIonicAngular()],
  });
  // The visitor has an address as well, so only `authenticated` decides whether the button is
  // there.
  const user = { id: 1, email: 'ada@example.org', authenticated };
  TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user }));
  const actions = recordActions();
  const fixture = TestBed.createComponent(UserPrivacySettingsPage);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return { actions, deleteButton: element.querySelector<HTMLElement>('ion-item[button]') };
}

it('deletes the account only of who types its e-mail address', async () => {
  const { actions, deleteButton } = await render(true);
  deleteButton?.click();
  const [{ options }] = actions as ReturnType<typeof AlertActions.create>[];
  // Skips the first button, which cancels and has no handler.
  const [, { handler: confirm }] = options.buttons as AlertButton[];

  // A refused address returns `false` and dispatches nothing, so the alert's own action stays the
  // only one.
  expect(confirm?.({ email: '' })).toBe(false);
  expect(confirm?.({ email: 'eda@example.org' })).toBe(false);
  expect(actions).toHaveLength(1);
  // Upper and lower case make no difference.
  expect(confirm?.({ email: 'ADA@example.org' })).toBe(true);
  expect(actions[1]).toEqual(AuthActions.deleteUserAccount());
});

it('offers a visitor no account to delete', async () => {
  expect((await render(false)).deleteButton).toBeNull();
});
