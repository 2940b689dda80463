/*
 * Checks whom the guard lets in, whom it asks to sign in, and what it waits for before asking. A
 * mock of `loginWithModal` plays the user's answer, and its number of calls shows how often the
 * question came. The first table goes through the router to see where the user ends up; the other
 * tests call `canActivate` directly, to look at the time before it answers.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { mapToCanActivate, provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AlertService } from '@app/core/overlays/alert.service';
import { SessionStatus } from '@app/core/session/session-status';
import { DeadEndService } from '@app/shell/routes/dead-end.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { AuthGuard } from './auth.guard';
import { LoginService } from './login.service';

@Component({ selector: 'qz-page', template: '' })
class Page {}

// `asks` is the expected number of login modals. Whoever declines stays on the page they came
// from, such as '/faq', or lands on '/app/home' if there was none.
it.each([
  { user: 'a signed-in user', authenticated: true, from: '/', asks: 0, to: '/tickets' },
  { user: 'who signs in', signsIn: true, from: '/', asks: 1, to: '/tickets' },
  { user: 'who does not sign in', signsIn: false, from: '/faq', asks: 1, to: '/faq' },
  { user: 'who starts here and does not sign in', signsIn: false, from: '/', asks: 1, to: '/app/home' },
])('leads $user from $from to $to', async ({ authenticated = false, signsIn, from, asks, to }) => {
  const loginWithModal = vi.fn(() => Promise.resolve(signsIn));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideRouter([
        { path: 'tickets', component: Page, canActivate: mapToCanActivate([AuthGuard]) },
        { path: 'faq', component: Page },
        { path: 'app/home', component: Page },
      ]),
      { provide: LoginService, useValue: { loginWithModal } },
    ],
  });
  TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated } }));
  TestBed.inject(DeadEndService).watch();
  const router = TestBed.inject(Router);
  if (from !== '/') await router.navigateByUrl(from);

  await router.navigateByUrl('/tickets');

  // Polled, because the way to '/app/home' may still be under way when the refused navigation has
  // resolved.
  await expect.poll(() => router.url).toBe(to);
  expect(loginWithModal).toHaveBeenCalledTimes(asks);
});

it.each([
  { what: 'lets a member in without a question', authenticated: true, asks: 0 },
  { what: 'asks a visitor', authenticated: false, asks: 1 },
])('waits for the session, then $what', async ({ authenticated, asks }) => {
  const loginWithModal = vi.fn(() => Promise.resolve(false));
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: LoginService, useValue: { loginWithModal } }],
  });
  const session = TestBed.inject(SessionStatus);
  // Has to be set before the guard is called, which would otherwise find no running request to
  // wait for.
  session.request.set('running');
  const entered = firstValueFrom(TestBed.inject(AuthGuard).canActivate());
  // Runs pending signal effects, so that a guard that didn't wait would have the chance to show
  // itself.
  TestBed.tick();
  expect(loginWithModal).not.toHaveBeenCalled();

  // The user is stored before the request ends, so the guard finds the final state once it goes
  // on.
  TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated } }));
  session.request.set('none');
  expect(await entered).toBe(authenticated);
  expect(loginWithModal).toHaveBeenCalledTimes(asks);
});

it('lets the user read an alert before the login would cover it', async () => {
  const loginWithModal = vi.fn(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular({ animated: false }),
      { provide: LoginService, useValue: { loginWithModal } },
    ],
  });
  // Not awaited, so the guard is called while the alert is still opening and has to take notice of
  // it even then.
  void TestBed.inject(AlertService).show({ header: 'This link has expired.', buttons: ['OK'] });
  const entered = firstValueFrom(TestBed.inject(AuthGuard).canActivate());
  const ok = page.getByRole('button', { name: 'OK' });
  await expect.element(ok).toBeVisible();
  expect(loginWithModal).not.toHaveBeenCalled();

  await ok.click();
  expect(await entered).toBe(true);
});
