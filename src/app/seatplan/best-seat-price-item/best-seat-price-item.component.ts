import { Component, input, output } from '@angular/core';
import type { PriceGroup, Promotion, TicketPrice } from '@app/core/records';
import type { BestSeatTicket } from '../best-seat-ticket';

/** Follows. One way to buy a ticket of a price category. */
@Component({ selector: 'qz-best-seat-price-item', template: '' })
export class BestSeatPriceItemComponent {
  readonly ticketPrice = input<TicketPrice>();
  readonly promotion = input<Promotion>();
  readonly priceGroups = input.required<PriceGroup[]>();
  readonly priceGroup = input.required<PriceGroup>();
  readonly qzAddTicket = output<BestSeatTicket>();
}
