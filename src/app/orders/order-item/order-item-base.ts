import { booleanAttribute, computed, Directive, input } from '@angular/core';
import type { OrderItem } from '@app/core/records';
import { PerformanceComponents } from '@app/core/records';
import { isCancelled } from '../is-cancelled';

/** What the cards of a booked performance have in common. */
@Directive()
export abstract class OrderItemBase {
  readonly orderItem = input.required<OrderItem>();
  readonly showTicketCount = input(false, { transform: booleanAttribute });

  protected readonly event = computed(() => this.orderItem().eventItem.basicEventInfo);
  protected readonly cancelled = computed(() => isCancelled(this.orderItem()));
  /** Missing where the event hides its dates. */
  protected readonly date = computed(() =>
    this.event().hiddenComponents?.includes(PerformanceComponents.DATES_CONTAINER)
      ? undefined
      : this.orderItem().eventItem.selectedPerformance?.date,
  );
}
