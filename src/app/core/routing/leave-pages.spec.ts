import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { injectLeavePages } from './leave-pages';
import { RouterService } from './router.service';

const PAGE = '/app/user/subscription-info/12';

it('leaves a page once, until the user is back on it', async () => {
  const router = {
    currentPath: PAGE,
    leavePages: vi.fn(async () => {
      await Promise.resolve();
      router.currentPath = '/app/home';
    }),
  };
  TestBed.configureTestingModule({ providers: [{ provide: RouterService, useValue: router }] });
  const leavePages = TestBed.runInInjectionContext(injectLeavePages);
  const prepare = vi.fn();

  // The next page is about to appear.
  router.currentPath = '/app/user/subscription/12';
  await leavePages(1, prepare);
  expect(router.leavePages).not.toHaveBeenCalled();
  router.currentPath = PAGE;

  await Promise.all([leavePages(1, prepare), leavePages(1, prepare)]);
  await leavePages(1, prepare);
  expect(router.leavePages).toHaveBeenCalledOnce();
  expect(prepare).toHaveBeenCalledOnce();

  router.currentPath = PAGE;
  await leavePages(1);
  expect(router.leavePages).toHaveBeenCalledTimes(2);
});
