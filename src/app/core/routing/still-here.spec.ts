import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { GuardResult } from '@angular/router';
import { NavigationEnd, provideRouter, Router } from '@angular/router';
import { beforeEach, expect, it } from 'vitest';
import { injectStillHere } from './still-here';

@Component({ template: '' })
class PageComponent {}

let load: () => void;
let answerGuard: (answer: GuardResult) => void;
let router: Router;
let rememberPage: ReturnType<typeof injectStillHere>;

beforeEach(async () => {
  const loaded = new Promise<void>((resolve) => (load = resolve));
  const guardAnswer = new Promise<GuardResult>((resolve) => (answerGuard = resolve));
  const routes = [
    { path: 'event', component: PageComponent },
    { path: 'payment', loadComponent: () => loaded.then(() => PageComponent) },
    { path: 'profile', component: PageComponent, canActivate: [() => guardAnswer] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  router = TestBed.inject(Router);
  rememberPage = TestBed.runInInjectionContext(injectStillHere);
  await router.navigateByUrl('/event');
});

it('notices that the user is leaving before the next page has loaded, and that they have come back', async () => {
  const isStillHere = rememberPage();
  expect(isStillHere()).toBe(true);

  const leaving = router.navigateByUrl('/payment');
  await expect.poll(() => !!router.currentNavigation()).toBe(true);
  expect([router.url, isStillHere()]).toEqual(['/event', false]);
  load();
  await leaving;
  expect(isStillHere()).toBe(false);

  const returns: boolean[] = [];
  router.events.subscribe((event) => event instanceof NavigationEnd && returns.push(isStillHere()));
  await router.navigateByUrl('/event');
  expect(returns).toEqual([true]);
});

it.each([
  ['opens', () => true, false],
  ['is refused', () => false, true],
  ['leads elsewhere', () => router.parseUrl('/payment'), false],
])('knows who asks while the next page waits for a sign-in, until it %s', async (_, answer, isHere) => {
  const leaving = router.navigateByUrl('/profile');
  await expect.poll(() => !!router.currentNavigation()?.finalUrl).toBe(true);
  const isStillHere = rememberPage();
  expect(isStillHere()).toBe(true);

  answerGuard(answer());
  load();
  await leaving;
  expect(isStillHere()).toBe(isHere);
});
