import { Component, input, output } from '@angular/core';
import type { EventItem, Performance } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';

/** Follows. */
@Component({ selector: 'qz-performance-date', template: '' })
export class PerformanceDateComponent {
  readonly eventItem = input.required<EventItem>();
  readonly performance = input.required<Performance>();
  readonly now = input.required<DateTime>();
  readonly qzBook = output();
}
