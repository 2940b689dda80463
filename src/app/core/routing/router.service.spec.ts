import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { ActivatedRoute } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { beforeEach, expect, it, vi } from 'vitest';
import { buildRoutes } from '@app/shell/routes/build-routes';
import { provideTestConfig } from '@testing/saleschannel-config';
import { RouterService } from './router.service';

let router: Router;
let routerService: RouterService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideRouter(buildRoutes()), provideTestConfig()] });
  router = TestBed.inject(Router);
  routerService = TestBed.inject(RouterService);
});

it.each([
  ['/app/home', './', '/app/home/host/3'],
  ['/app/home/faq', '../', '/app/home/host/3'],
  ['/app/home/performances/12', '../../', '/app/home/host/3'],
  ['/app/hosts/host/5?from=/app/home', '../../', '/app/hosts/host/3'],
  ['/app/calendar/subscription-info/event/6', '../../../', '/app/calendar/host/3'],
])('leads from a page at %s to another in its tab', async (address, prefix, target) => {
  await router.navigateByUrl(address);
  expect(routerService.getPrefix()).toBe(prefix);

  let page: ActivatedRoute = router.routerState.root;
  while (page.firstChild) page = page.firstChild;
  await router.navigate([routerService.getPrefix(), 'host', 3], { relativeTo: page });
  expect(router.url).toBe(target);
});

it('remembers where the user was, but no address that has been replaced', async () => {
  await router.navigateByUrl('/faq');
  expect(routerService.previousUrl).toBeUndefined();
  await router.navigateByUrl('/app/calendar');
  expect(routerService.previousUrl).toBe('/app/home/faq');
  await router.navigateByUrl('/foo/bar');
  await router.navigateByUrl('/app/user', { replaceUrl: true });
  expect(routerService.previousUrl).toBe('/app/home/faq');
  await router.navigateByUrl('/app/home');
  expect(routerService.previousUrl).toBe('/app/user');
});

it("remembers where the user was before the browser's buttons, too", async () => {
  router.setUpLocationChangeListener();
  const location = TestBed.inject(Location);
  await router.navigateByUrl('/app/user');
  await router.navigateByUrl('/app/calendar');
  location.back();
  await expect.poll(() => routerService.previousUrl).toBe('/app/calendar');
  location.forward();
  await expect.poll(() => routerService.previousUrl).toBe('/app/user');
});

it('knows which pages lie over each other, and leaves several at once', async () => {
  const visit = (url: string, replaceUrl = false) => router.navigateByUrl(url, { replaceUrl });
  await visit('/app/home');
  await visit('/app/home/host/3');
  await visit('/subscription-info/12');
  await visit('/app/home/faq', true);
  expect(routerService.trail).toEqual(['/app/home', '/app/home/host/3', '/app/home/faq']);

  await routerService.leavePages(1);
  expect(routerService.trail).toEqual(['/app/home', '/app/home/host/3']);
  await routerService.leavePages(5);
  expect(routerService.trail).toEqual(['/app/home']);
});

it('knows the tab, which is "home" at first', () => {
  expect(routerService.currentTab).toBe('home');
  routerService.setCurrentTab({ tab: 'calendar' });
  expect(routerService.currentTab).toBe('calendar');
});

it('goes back in the stack of pages, else to the given address', async () => {
  await router.navigateByUrl('/app/calendar');
  const pop = vi.fn();
  const outlet = (pages: number) => ({ canGoBack: () => pages > 1, pop }) as unknown as IonRouterOutlet;

  routerService.goBack(outlet(2), 'app/home');
  routerService.goBack(outlet(1));
  expect(pop).toHaveBeenCalledOnce();
  expect(router.currentNavigation()).toBeNull();

  routerService.goBack(outlet(1), 'app/home');
  await expect.poll(() => router.url).toBe('/app/home');
});
