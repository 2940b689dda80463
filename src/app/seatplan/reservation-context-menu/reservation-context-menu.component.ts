import { Component, input, output } from '@angular/core';
import type {
  EventItem,
  Performance,
  PerformanceId,
  PerformanceReservationState,
  PriceGroup,
  Promotion,
  PromotionId,
  Quota,
  QuotaId,
} from '@app/core/records';
import type { QuotaChoice } from '../quota-choice';

/** Follows. What shapes a reservation besides its seats, in the menu at the side. */
@Component({ selector: 'qz-reservation-context-menu', template: '' })
export class ReservationContextMenuComponent {
  readonly menuId = input.required<string>();
  readonly eventItem = input<EventItem>();
  readonly performance = input<Performance>();
  readonly quotas = input<Quota[]>([]);
  readonly promotions = input<Promotion[]>([]);
  readonly reservationState = input<PerformanceReservationState>();
  readonly priceGroups = input<PriceGroup[]>([]);
  readonly numberOfTickets = input<number>();
  readonly highlightSeatsWithPromotionId = input<PromotionId>();
  readonly selectedQuotaId = input<QuotaId>();
  readonly qzSelectQuota = output<QuotaChoice>();
  readonly qzChangeNumberOfPersons = output<{ performanceId: PerformanceId; increment: boolean }>();
}
