import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { RouterService } from '@app/core/routing/router.service';
import type { EventItem } from '@app/core/records';

/** Leads from the payment page back to where the tickets were chosen. Does nothing when the user has left it already. */
export function injectLeavePayment() {
  const router = inject(Router);
  const routerService = inject(RouterService);
  const navController = inject(NavController);
  return async (event?: Pick<EventItem, 'id' | 'selectedPerformance'>): Promise<void> => {
    if (!router.url.startsWith('/payment/checkout')) return;
    if (await navController.pop()) return;
    const { previousUrl } = routerService;
    if (previousUrl && (await navController.navigateBack(previousUrl))) return;
    const performanceId = event?.selectedPerformance?.id;
    const page = performanceId ? ['app/home/performances', event.id, performanceId] : ['app/home'];
    await navController.navigateBack(page, { replaceUrl: true });
  };
}
