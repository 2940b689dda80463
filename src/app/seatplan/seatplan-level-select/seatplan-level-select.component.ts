import { Component, input, output } from '@angular/core';
import type { SeatplanLevel } from '@app/core/records';

/** Follows. Chooses the tier of the house that is on show. */
@Component({ selector: 'qz-seatplan-level-select', template: '' })
export class SeatplanLevelSelectComponent {
  readonly levels = input<Iterable<SeatplanLevel>>([]);
  readonly selectedLevel = input<SeatplanLevel>();
  readonly qzSelectLevel = output<SeatplanLevel>();
}
