import { Component, input } from '@angular/core';
import type { PaymentInfo, PerformanceId, PerformanceReservation } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-special-code', template: '' })
export class SpecialCodeComponent {
  readonly reservation = input<PerformanceReservation>();
  readonly paymentInfo = input<PaymentInfo>();
  readonly performanceId = input<PerformanceId | null>();
  readonly selectable = input(true);
}
