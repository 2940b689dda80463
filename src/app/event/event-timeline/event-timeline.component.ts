import { Component, input } from '@angular/core';
import type { TimelineEntry } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-timeline', template: '' })
export class EventTimelineComponent {
  readonly timelineDataArray = input<TimelineEntry[]>([]);
}
