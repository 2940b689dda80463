import { Component, input } from '@angular/core';
import type { Seat, SeatReservation } from '@app/core/records';

/** Follows. Says where a seat is. */
@Component({ selector: 'qz-seat-reservation-labels', template: '' })
export class SeatReservationLabelsComponent {
  readonly seatReservation = input<SeatReservation>();
  readonly seat = input<Seat>();
  readonly freeSeating = input.required<boolean>();
}
