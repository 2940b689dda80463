/*
 * Chooses between two cards for one order item and hands both inputs on unchanged to the one it
 * renders. The choice is computed from the configuration signal, so the card is swapped when the
 * configuration changes.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { OrderItem } from '@app/core/records';
import { OrderItemGlimmerComponent } from '../order-item-glimmer/order-item-glimmer.component';
import { OrderItemComponent } from '../order-item/order-item.component';

/** Shows a booked performance as the card that the edition has chosen. */
@Component({
  selector: 'qz-content-order-item',
  imports: [OrderItemComponent, OrderItemGlimmerComponent],
  template: `
    @if (type() === 'orderItemGlimmer') {
      <qz-order-item-glimmer [orderItem]="orderItem()" [showTicketCount]="showTicketCount()" />
    } @else {
      <qz-order-item [orderItem]="orderItem()" [showTicketCount]="showTicketCount()" />
    }
  `,
})
export class ContentOrderItemComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly orderItem = input.required<OrderItem>();
  /**
   * With the transform, the bare attribute in a template counts as true.
   */
  readonly showTicketCount = input(false, { transform: booleanAttribute });

  /**
   * Undefined where the edition configures no order overview. That, like each value other than
   * 'orderItemGlimmer', ends in the plain card.
   */
  protected readonly type = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.orderOverview?.contentOrderItemType,
  );
}
