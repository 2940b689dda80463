import { Component, input } from '@angular/core';
import type { EventId, PackageId, PackageItemId, PerformanceId } from '@app/core/records';

/** Follows. The chosen tickets, which fold away above the footer. */
@Component({ selector: 'qz-ticket-container', template: '' })
export class TicketContainerComponent {
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  readonly packageId = input<PackageId>();
  readonly packageItemId = input<PackageItemId>();
}
