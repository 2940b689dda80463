import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PreOrdersStoreModule } from '@app/store/pre-orders/pre-orders-store.module';

@NgModule({
  imports: [
    PreOrdersStoreModule,
    RouterModule.forChild([
      {
        path: '',
        loadComponent: async () =>
          (await import('./lottery-ticket-list/lottery-ticket-list.page')).LotteryTicketListPage,
      },
      {
        path: 'select-tickets/:eventId/:performanceId',
        loadComponent: async () =>
          (await import('./lottery-select-tickets/lottery-select-tickets.page')).LotterySelectTicketsPage,
      },
      {
        path: 'payment/:eventId/:performanceId',
        loadComponent: async () =>
          (await import('./lottery-payment/lottery-payment.page')).LotteryPaymentPage,
      },
      {
        path: 'confirmation/:preOrderId',
        loadComponent: async () =>
          (await import('./lottery-confirmation/lottery-confirmation.page')).LotteryConfirmationPage,
      },
      {
        path: 'cart/:preOrderId',
        loadComponent: async () => (await import('./lottery-cart/lottery-cart.page')).LotteryCartPage,
      },
    ]),
  ],
})
export class LotteryFeatureModule {}
