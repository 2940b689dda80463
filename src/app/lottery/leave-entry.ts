import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { injectLeaveOnce } from '@app/core/routing/leave-pages';
import { RouterService } from '@app/core/routing/router.service';

/** The steps of an entry, whichever outlet holds them. */
const STEP = /\/lottery\/(select-tickets|payment|confirmation|cart)\//;

/**
 * Leaves an entry for the page from which it was opened. What lies between the two is done: the tickets are chosen, and
 * sent. Whoever came by a link has no such page, and goes to `defaultHref`.
 */
export function injectLeaveEntry(): (defaultHref: string) => Promise<void> {
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const leaveOnce = injectLeaveOnce();
  return (defaultHref) =>
    leaveOnce(() => {
      const origin = routerService.trail.findLast((url) => !STEP.test(url));
      return navController.navigateBack(origin ?? defaultHref);
    });
}
