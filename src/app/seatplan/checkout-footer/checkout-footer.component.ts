import { Component, input, output } from '@angular/core';
import type { EventId, PackageId, PackageItemId, PerformanceId } from '@app/core/records';

/** Follows. The button that leads on from the choice of seats. */
@Component({ selector: 'qz-checkout-footer', template: '' })
export class CheckoutFooterComponent {
  readonly packageId = input<PackageId>();
  readonly packageItemId = input<PackageItemId>();
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  readonly seatplanLoaded = input(true);
  readonly fetching = input(false);
  readonly qzContinue = output();
}
