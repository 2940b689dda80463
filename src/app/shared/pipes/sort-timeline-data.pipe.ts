import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { TimelineEntry } from '@app/core/records';

/** Sorts the event's own list, so that it is in order from then on. */
@Pipe({ name: 'sortTimelineData' })
export class SortTimelineDataPipe implements PipeTransform {
  transform(entries: TimelineEntry[] | null | undefined): TimelineEntry[] {
    return (entries ?? []).sort((a, b) => a.orderNumber - b.orderNumber);
  }
}
