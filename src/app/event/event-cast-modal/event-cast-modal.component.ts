import { booleanAttribute, Component, input } from '@angular/core';
import type { EventItem, Performance } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-cast-modal', template: '' })
export class EventCastModalComponent {
  readonly eventItem = input.required<EventItem>();
  readonly performance = input<Performance>();
  readonly embedded = input(false, { transform: booleanAttribute });
}
