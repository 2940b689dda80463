import { Component, input, output } from '@angular/core';
import type { List } from 'immutable';
import type { SeatReservation } from '@app/core/records';

/** Follows. The drawing of a house, in which the seats are drawn. */
@Component({ selector: 'qz-seatplan-svg', template: '' })
export class SeatplanSvgComponent {
  readonly svg = input<string>();
  readonly seatReservations = input<List<SeatReservation>>();
  readonly svgInitialized = output();
}
