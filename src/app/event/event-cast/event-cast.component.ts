import { Component, input } from '@angular/core';
import type { EventItem, Performance } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-cast', template: '' })
export class EventCastComponent {
  readonly eventItem = input.required<EventItem>();
  readonly performance = input<Performance>();
}
