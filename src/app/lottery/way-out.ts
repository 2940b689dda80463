import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { injectLeaveOnce } from '@app/core/routing/leave-pages';
import { RouterService } from '@app/core/routing/router.service';

/** The steps of an entry, whichever outlet holds them. */
const STEP = /\/lottery\/(select-tickets|payment|confirmation|cart)\//;

/**
 * Leads from an entry back to the page from which it was opened. What lies between the two is done: the tickets are
 * chosen, and sent.
 */
export function injectWayOut() {
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const leaveOnce = injectLeaveOnce();
  return {
    /** After a link there is no page to go back to: `defaultHref` takes its place. */
    leave: (defaultHref: string): Promise<void> =>
      leaveOnce(() => {
        const origin = routerService.trail.findLast((url) => !STEP.test(url));
        return navController.navigateBack(origin ?? defaultHref);
      }),
    /** Whether another step lies right below the page. */
    hasSteps: (): boolean => STEP.test(routerService.trail.at(-2) ?? ''),
  };
}
