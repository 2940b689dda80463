import { Component, input } from '@angular/core';
import type { EventId } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-rating', template: '' })
export class EventRatingComponent {
  readonly eventId = input.required<EventId>();
}
