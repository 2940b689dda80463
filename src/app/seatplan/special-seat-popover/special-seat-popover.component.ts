import { Component, input } from '@angular/core';
import type { PerformanceId, SeatId, SpecialSeatType } from '@app/core/records';

/** Follows. Has the user confirm what is special about a seat. */
@Component({ selector: 'qz-special-seat-popover', template: '' })
export class SpecialSeatPopoverComponent {
  readonly seatId = input.required<SeatId>();
  readonly performanceId = input.required<PerformanceId>();
  readonly specialSeatType = input.required<SpecialSeatType>();
}
