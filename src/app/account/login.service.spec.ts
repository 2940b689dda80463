/*
 * Sends taps through `checkAuthentication` while the test decides when and how each login ends. It
 * covers a refused login, a tap replaced by a later one, and a user who is signed in already.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { LoginService } from './login.service';

it('lets the latest value pass once the user is signed in', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const loginService = TestBed.inject(LoginService);
  const answers: ((signsIn: boolean) => void)[] = [];
  // Each call gets a promise of its own here, whereas the real method shares one, so the answers
  // can be given one by one.
  vi.spyOn(loginService, 'loginWithModal').mockImplementation(
    () => new Promise((resolve) => answers.push(resolve)),
  );
  const passed: unknown[] = [];
  const taps = new Subject<string>();
  taps.pipe(loginService.checkAuthentication()).subscribe((value) => passed.push(value));
  const answer = async (index: number, signsIn: boolean) => {
    answers[index](signsIn);
    await Promise.resolve();
  };

  taps.next('cancelled');
  await answer(0, false);
  taps.next('replaced');
  taps.next('latest');
  // This answers the login of "replaced", which the operator dropped when "latest" came, so
  // nothing may pass.
  await answer(1, true);
  expect(passed).toEqual([]);
  await answer(2, true);
  expect(passed).toEqual([{ payload: 'latest', justLoggedIn: true }]);

  TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
  taps.next('signed in');
  expect(passed.slice(1)).toEqual([{ payload: 'signed in', justLoggedIn: false }]);
  // Four taps, three logins: the last one passed without a modal.
  expect(answers).toHaveLength(3);
});
