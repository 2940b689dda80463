/*
 * Maps the paths for membership info to two pages, each loaded when first visited. The short path
 * and the one with quota, event and performance share a loader, so one page serves both.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

const loadSubscriptionInfoPage = async () => (await import('./subscription-info.page')).SubscriptionInfoPage;

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: ':subscriptionId', loadComponent: loadSubscriptionInfoPage },
      {
        path: ':subscriptionId/quota/:quotaId/event/:eventId/performance/:performanceId',
        loadComponent: loadSubscriptionInfoPage,
      },
      {
        path: 'event/:purchaseableEventId',
        loadComponent: async () => (await import('./subscription-info-event.page')).SubscriptionInfoEventPage,
      },
    ]),
  ],
})
export class SubscriptionInfoPageModule {}
