/*
 * Derives from one order what its cards show, as signals that subclasses use in their templates.
 * The decorator lets them inherit the inputs.
 */
import { booleanAttribute, computed, Directive, input } from '@angular/core';
import type { OrderItem } from '@app/core/records';
import { bookedDate } from '../booked-date';
import { isCancelled } from '../is-cancelled';

/** What the cards of a booked performance have in common. */
@Directive()
export abstract class OrderItemBase {
  readonly orderItem = input.required<OrderItem>();
  /**
   * The bare attribute in a template is enough to turn this on.
   */
  readonly showTicketCount = input(false, { transform: booleanAttribute });

  protected readonly event = computed(() => this.orderItem().eventItem.basicEventInfo);
  /**
   * A single ticket that is still valid keeps this false.
   */
  protected readonly cancelled = computed(() => isCancelled(this.orderItem()));
  protected readonly date = computed(() => bookedDate(this.orderItem().eventItem));
}
