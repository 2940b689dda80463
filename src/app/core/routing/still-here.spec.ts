import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, provideRouter, Router } from '@angular/router';
import { expect, it } from 'vitest';
import { injectStillHere } from './still-here';

@Component({ template: '' })
class PageComponent {}

it('notices that the user is leaving before the next page has loaded, and that they have come back', async () => {
  let load!: () => void;
  const loaded = new Promise<void>((resolve) => (load = resolve));
  const routes = [
    { path: 'event', component: PageComponent },
    { path: 'payment', loadComponent: () => loaded.then(() => PageComponent) },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/event');
  const isStillHere = TestBed.runInInjectionContext(injectStillHere)();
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
