import { inject } from '@angular/core';
import type { NavigationExtras } from '@angular/router';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { RouterService } from './router.service';

/** Opens a page in the tab that shows the caller, however many pages lie in it already. */
export function injectOpenInTab(): (segments: (string | number)[], extras?: NavigationExtras) => void {
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const relativeTo = inject(ActivatedRoute);
  return (segments, extras) =>
    void navController.navigateForward([routerService.getPrefix(), ...segments], { relativeTo, ...extras });
}
