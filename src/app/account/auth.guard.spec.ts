import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { mapToCanActivate, provideRouter, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { DeadEndService } from '@app/shell/routes/dead-end.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { AuthGuard } from './auth.guard';
import { LoginService } from './login.service';

@Component({ selector: 'qz-page', template: '' })
class Page {}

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

  await expect.poll(() => router.url).toBe(to);
  expect(loginWithModal).toHaveBeenCalledTimes(asks);
});
