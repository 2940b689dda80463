import { Component, output } from '@angular/core';

/** Follows. The buttons that zoom the plan. */
@Component({ selector: 'qz-seatplan-control', template: '' })
export class SeatplanControlComponent {
  readonly qzZoomIn = output();
  readonly qzZoomOut = output();
}
