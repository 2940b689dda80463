import { Component, input, output } from '@angular/core';
import type { EventItem } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-overview', template: '' })
export class EventOverviewComponent {
  readonly eventItem = input.required<EventItem>();
  readonly qzClickOnEventSeason = output();
}
