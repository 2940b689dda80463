import { Component, input } from '@angular/core';
import type { EventId, PerformanceId, PriceGroupId } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-pricelist-modal', template: '' })
export class EventPricelistModalComponent {
  readonly eventId = input.required<EventId>();
  readonly performanceId = input.required<PerformanceId>();
  readonly onlyShowSinglePriceGroupId = input<PriceGroupId>();
}
