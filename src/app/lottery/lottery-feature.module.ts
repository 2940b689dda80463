/*
 * Registers the child routes of the ticket lottery and brings in the store module for pre-orders.
 * Each page is a standalone component fetched by a dynamic import when its route is first opened.
 * The ticket list at the empty path carries no guard here, whereas the four other routes ask for a
 * signed-in user.
 */
import { NgModule } from '@angular/core';
import { mapToCanActivate, RouterModule } from '@angular/router';
import { AuthGuard } from '@app/account/auth.guard';
import { runGuardsInOrder } from '@app/core/routing/run-guards-in-order';
import { LotteryCartGuard } from './lottery-cart.guard';
import { PreOrdersStoreModule } from './pre-orders-store.module';

/** Only for signed-in users. */
const canActivate = mapToCanActivate([AuthGuard]);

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
        canActivate,
        loadComponent: async () =>
          (await import('./lottery-select-tickets/lottery-select-tickets.page')).LotterySelectTicketsPage,
      },
      {
        path: 'payment/:eventId/:performanceId',
        canActivate,
        loadComponent: async () =>
          (await import('./lottery-payment/lottery-payment.page')).LotteryPaymentPage,
      },
      {
        path: 'confirmation/:preOrderId',
        canActivate,
        loadComponent: async () =>
          (await import('./lottery-confirmation/lottery-confirmation.page')).LotteryConfirmationPage,
      },
      {
        path: 'cart/:preOrderId',
        canActivate: [runGuardsInOrder([AuthGuard, LotteryCartGuard])],
        // The router starts all guards of a canActivate array at once. The two guards above are
        // therefore wrapped into a single one, so that the cart guard has its turn after the check
        // of the sign-in.
        loadComponent: async () => (await import('./lottery-cart-page/lottery-cart.page')).LotteryCartPage,
      },
    ]),
  ],
})
export class LotteryFeatureModule {}
