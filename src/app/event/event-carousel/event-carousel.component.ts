import { Component, input } from '@angular/core';
import type { LinkedEvent } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-carousel', template: '' })
export class EventCarouselComponent {
  readonly events = input<LinkedEvent[]>([]);
}
