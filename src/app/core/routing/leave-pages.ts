import { inject } from '@angular/core';
import { RouterService } from './router.service';

/**
 * Leaves the page that injects it, in whichever way it is told. A second tap may reach the page while it slides away, and
 * must not leave yet another one.
 */
export function injectLeaveOnce(): (leave: () => Promise<unknown>) => Promise<void> {
  const routerService = inject(RouterService);
  /** The page's own address. The page stays open in its tab when the way back leads to another tab. */
  const path = routerService.currentPath;
  let isLeaving = false;

  return async (leave) => {
    if (isLeaving || routerService.currentPath !== path) return;
    isLeaving = true;
    await leave().finally(() => (isLeaving = false));
  };
}

/** Leaves the page, and perhaps some below. `prepare` runs only before a tap that counts. */
export function injectLeavePages(): (count: number, prepare?: () => void) => Promise<void> {
  const routerService = inject(RouterService);
  const leaveOnce = injectLeaveOnce();
  return (count, prepare) =>
    leaveOnce(() => {
      prepare?.();
      return routerService.leavePages(count);
    });
}
