import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { injectChoosePriceCategory } from '@app/catalogue/choose-price-category';
import type { Package } from '@app/core/records';
import { injectLeaveOnce } from '@app/core/routing/leave-pages';

/** Leads to the booking of a package. If it is sold in several price categories, the user chooses one first. */
export function injectReservePackage(): (pkg: Package) => Promise<void> {
  const navController = inject(NavController);
  const choosePriceCategory = injectChoosePriceCategory();
  const leaveOnce = injectLeaveOnce();

  return (pkg) =>
    leaveOnce(async () => {
      const commands = ['/package-reservation', pkg.id];
      if (pkg.priceRuleGroups.length <= 1) return navController.navigateForward(commands);
      const priceRuleGroupId = await choosePriceCategory(pkg);
      return (
        priceRuleGroupId !== undefined &&
        navController.navigateForward(commands, { state: { priceRuleGroupId } })
      );
    });
}
