import { Component, input, output } from '@angular/core';
import type {
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  PromotionId,
  QuotaId,
  TicketPrice,
} from '@app/core/records';
import type { BestSeatTicket } from '../best-seat-ticket';

/** Follows. One price category, with all ways to buy it. */
@Component({ selector: 'qz-best-seat-category-item', template: '' })
export class BestSeatCategoryItemComponent {
  readonly performanceId = input.required<PerformanceId>();
  readonly quotaId = input<QuotaId>();
  readonly highlightPriceRuleGroupId = input<PriceGroupId>();
  readonly ticketPrice = input.required<TicketPrice>();
  readonly priceGroups = input.required<PriceGroup[]>();
  readonly highlightPromotionId = input<PromotionId>();
  readonly addToCart = output<BestSeatTicket>();
}
