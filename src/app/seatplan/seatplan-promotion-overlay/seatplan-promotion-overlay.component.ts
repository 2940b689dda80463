import { Component, input } from '@angular/core';
import type { PackageId, PerformanceId } from '@app/core/records';

/** Follows. Prices and promotions, laid over the edge of a plan. */
@Component({ selector: 'qz-seatplan-promotion-overlay', template: '' })
export class SeatplanPromotionOverlayComponent {
  readonly showPriceCategories = input(true);
  readonly showDiscounts = input(true);
  readonly showQuotas = input(true);
  readonly currentPerformanceId = input.required<PerformanceId>();
  readonly packageId = input<PackageId>();
}
