import { Component, input, output } from '@angular/core';
import type { EventItem } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-season', template: '' })
export class EventSeasonComponent {
  readonly eventItem = input.required<EventItem>();
  readonly qzClick = output();
}
