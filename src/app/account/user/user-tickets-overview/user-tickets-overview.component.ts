/*
 * Takes the orders selected from the store, leaves out the cancelled ones and splits the rest into
 * the two shown and a count of those that aren't. The three computed signals build on each other,
 * so a change of the orders updates rows and counts together. The full list is a page of its own,
 * opened relative to the current route.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { isCancelled } from '@app/orders/is-cancelled';
import { OrderItemMiniComponent } from '@app/orders/order-item-mini/order-item-mini.component';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';

/** The next two booked performances, and the way to all of them. */
@Component({
  selector: 'qz-user-tickets-overview',
  imports: [IonItem, IonLabel, IonList, OrderItemMiniComponent, TranslatePipe],
  templateUrl: './user-tickets-overview.component.html',
})
export class UserTicketsOverviewComponent {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly orders = this.store.selectSignal(OrdersSelectors.selectOrders(false));

  protected readonly fetching = this.store.selectSignal(OrdersSelectors.isFetching(false));
  /**
   * An order goes when `isCancelled` says so; one with a cancelled and a valid ticket stays. Both
   * the total and the remainder are counted from this list, so cancelled orders appear in neither.
   */
  protected readonly orderList = computed(() => this.orders().filter((order) => !isCancelled(order)));
  /**
   * Keeps the order of the selector and doesn't sort by date itself, so the selector has to
   * deliver the nearest first.
   */
  protected readonly nextOrders = computed(() => this.orderList().slice(0, 2));
  /**
   * Five orders leave 3, and with two or fewer it is 0, never negative.
   */
  protected readonly moreOrders = computed(() => this.orderList().length - this.nextOrders().length);

  /**
   * `archive` travels in the navigation state and so doesn't appear in the URL.
   */
  protected toTickets(): void {
    void this.navController.navigateForward(['order-overview'], {
      relativeTo: this.route,
      state: { archive: false },
    });
  }
}
