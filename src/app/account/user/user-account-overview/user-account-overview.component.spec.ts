/*
 * Tests what a tap on the sign-out row leads to for different answers about the account. Each test
 * hands open an observable as the answer, taps, and reads the resulting actions from a spy on
 * dispatch. The spy doesn't pass actions on, so nobody is really signed out.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { NEVER, of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { AuthProvider } from '../../auth.provider';
import { LogoutPasswordPromptComponent } from '../../logout-password-prompt/logout-password-prompt.component';
import { UserAccountOverviewComponent } from './user-account-overview.component';

async function open(answer: Observable<unknown>) {
  const getCurrentUserState$ = vi.fn(() => answer);
  const loading = { present: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: AuthProvider, useValue: { getCurrentUserState$ } },
      { provide: LoadingProvider, useValue: loading },
    ],
  });
  const store = TestBed.inject(Store);
  // The user has to be in the store before dispatch is replaced below, as the spy would swallow
  // this action. The component takes the e-mail address from there.
  store.dispatch(
    AuthActions.persistLogin({ user: { id: 2, authenticated: true, email: 'ida@example.test' } }),
  );
  const dispatch = vi.spyOn(store, 'dispatch').mockReturnValue(undefined as never);
  const fixture = TestBed.createComponent(UserAccountOverviewComponent);
  await fixture.whenStable();
  // The first row of the list is a plain heading, so the button attribute is what picks out the
  // sign-out row.
  const leave = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('ion-item[button]')!;
  return { tap: () => leave().click(), dispatch, getCurrentUserState$, loading };
}

it.each(['TOKENUSER', 'SOCIALNETWORKUSER'])('has a %s choose a password first', async (tokenState) => {
  const { tap, dispatch, getCurrentUserState$ } = await open(of({ tokenState }));
  tap();
  const options = { component: LogoutPasswordPromptComponent };
  // The prompt is imported on demand, so its action follows only after a promise. Comparing the
  // whole list of calls also proves that no confirmation was dispatched.
  await waitFor(() => expect(dispatch.mock.calls).toEqual([[ModalActions.create({ options })]]));
  expect(getCurrentUserState$).toHaveBeenCalledWith('ida@example.test');
});

// Only two token states lead to the prompt, so LOGOUT ends in the plain confirmation like
// USEREXIST. The thrown error has no status, differs from 409 and therefore leads there, too.
it.each([
  { account: 'with a password', answer: of({ tokenState: 'USEREXIST' }) },
  { account: 'of an unexpected kind', answer: of({ tokenState: 'LOGOUT' }) },
  { account: 'of an unknown kind', answer: throwError(() => new Error('no network')) },
])('asks the owner of an account $account, and signs out on "yes"', async ({ answer }) => {
  const { tap, dispatch, loading } = await open(answer);
  tap();
  expect(loading.dismiss).toHaveBeenCalledOnce();

  const [question] = dispatch.mock.lastCall as unknown as [ReturnType<typeof AlertActions.create>];
  expect(question.type).toBe(AlertActions.create.type);
  // The confirming button comes last. Its handler is run by hand, as no alert is shown; the typeof
  // check is needed because Ionic also accepts plain strings as buttons.
  const yes = question.options.buttons?.at(-1);
  if (typeof yes === 'object') void yes.handler?.(undefined);
  expect(dispatch).toHaveBeenLastCalledWith(AuthActions.logout());
});

// NEVER keeps the first request open, so the second tap meets a subscription that isn't closed and
// returns early.
it('takes a double tap for one', async () => {
  const { tap, getCurrentUserState$ } = await open(NEVER);
  tap();
  tap();
  expect(getCurrentUserState$).toHaveBeenCalledOnce();
});
