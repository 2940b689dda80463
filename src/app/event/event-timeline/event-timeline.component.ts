import { Component, input } from '@angular/core';
import type { TimelineEntry } from '@app/core/records';

/** The course of an evening: one line, with a circle for each of its parts. */
@Component({
  selector: 'qz-event-timeline',
  template: `
    @for (step of timelineDataArray(); track step.id) {
      <li>
        <h3>{{ step.name }}</h3>
        <p>{{ step.duration }}</p>
      </li>
    }
  `,
  styleUrl: './event-timeline.component.css',
  host: { role: 'list' },
})
export class EventTimelineComponent {
  readonly timelineDataArray = input<TimelineEntry[]>([]);
}
