import { Component, input, output } from '@angular/core';
import type {
  ApplicabilityFailReason,
  PerformanceId,
  PerformanceReservation,
  PriceGroupId,
  PromotionId,
  SeatId,
  SeatReservation,
} from '@app/core/records';

/** Follows. One chosen ticket, with its price and the discounts for it. */
@Component({ selector: 'qz-ticket-small', template: '' })
export class TicketSmallComponent {
  readonly seatRes = input.required<SeatReservation>();
  readonly performanceId = input<PerformanceId>();
  readonly ticketIndex = input<number>();
  readonly isFetching = input(false);
  readonly errors = input<ApplicabilityFailReason[]>([]);
  readonly isPromotionHidden = input(false);
  readonly performanceReservation = input<PerformanceReservation>();
  readonly freeSeating = input(false);
  readonly showPromotions = input(true);
  readonly showRemoveButton = input(true);
  readonly qzShowInformation = output<{ title: string; subTitle: string }>();
  readonly qzRemove = output<SeatId>();
  readonly qzUpdate = output<{
    seatId: SeatId;
    discounts: { priceRuleGroupId: PriceGroupId; promotionId: PromotionId | null };
  }>();
}
