/*
 * Fills the two password fields in a real page, taps the submit button and checks which actions
 * reach the store. Three bad pairs must leave the store alone, then one good pair must register
 * the user. The customer is logged in before the component exists, and the spy on `dispatch` comes
 * after that, so the login isn't counted.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { tap } from '@testing/tap';
import { LogoutPasswordPromptComponent } from './logout-password-prompt.component';

it('sets only a good password that was repeated, once for a tap', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      { provide: ModalController, useValue: { dismiss: vi.fn() } },
    ],
  });
  const store = TestBed.inject(Store);
  const owner = { firstname: 'Ida', lastname: 'Au', email: 'ida@example.test' };
  store.dispatch(AuthActions.persistLogin({ user: { id: 2, authenticated: true, ...owner } }));
  const dispatch = vi.spyOn(store, 'dispatch');
  const fixture = TestBed.createComponent(LogoutPasswordPromptComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();

  const errors = () => [...element.querySelectorAll('.errors p')].map(({ textContent }) => textContent);
  const submit = element.querySelector<HTMLElement>('ion-button[type=submit]')!;

  for (const { password, repeated, told } of [
    { password: '', repeated: '', told: [] },
    { password: 'short', repeated: 'short', told: ['auth.not-fulfilling-password-criteria'] },
    { password: 'Secret123', repeated: 'Secret124', told: ['auth.not-same-password'] },
  ]) {
    await page.getByLabelText('auth.newpassword *').fill(password);
    await page.getByLabelText('auth.confirmpassword *').fill(repeated);
    // The messages follow the typing without a tap, but only after rendering, hence the poll.
    // Empty fields show none, yet the tap after them must not dispatch either.
    await expect.poll(errors).toEqual(told);
    tap(submit);
  }
  expect(dispatch).not.toHaveBeenCalled();

  await page.getByLabelText('auth.confirmpassword *').fill('Secret123');
  tap(submit);
  const user = { ...owner, password: 'Secret123' };
  // Comparing the whole list of calls checks the payload and the count at once. `id` and
  // `authenticated` of the stored user are left out.
  expect(dispatch.mock.calls).toEqual([[AuthActions.registerTokenUser({ user })]]);
});
