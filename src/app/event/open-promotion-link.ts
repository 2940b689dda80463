import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { isWholePath, resolveAppRoute } from '@app/content/app-route';
import type { PromotionLinkTarget } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';

/** Opens the page that tells more about a promotion, in the current tab: overlays have no route of their own. */
export function injectOpenPromotionLink(): (queryItem: PromotionLinkTarget) => void {
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  return (queryItem) => {
    const { appRoute, id } = queryItem;
    if (!appRoute) return;
    const path = resolveAppRoute(appRoute, `/app/${routerService.currentTab}/`);
    void navController.navigateForward(isWholePath(appRoute) ? [path] : [path, id], {
      state: { queryItem, item: queryItem },
    });
  };
}
