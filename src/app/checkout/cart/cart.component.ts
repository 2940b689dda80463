import { Component, input, output } from '@angular/core';
import type { CartReservation, Credit, PriceGroup, Promotion, Quota } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-cart', template: '' })
export class CartComponent {
  readonly reservation = input<CartReservation>();
  /** In the order in which they are spent. */
  readonly selectedCredits = input.required<Iterable<Credit>>();
  readonly credits = input.required<Iterable<Credit>>();
  readonly promotions = input.required<Promotion[]>();
  readonly prices = input.required<PriceGroup[]>();
  readonly quotas = input.required<Quota[]>();
  readonly qzOpenCartConfiguration = output();
}
