import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Tag } from '@app/core/records';
import { uniqueBy } from '@app/core/records';

/** The tags of an event and of its performance; the performance's own wording wins. */
@Pipe({ name: 'filterTags' })
export class FilterTagsPipe implements PipeTransform {
  transform(eventTags: readonly Tag[] | null | undefined, performanceTags?: readonly Tag[] | null): Tag[] {
    const lastFirst = [...(eventTags ?? []), ...(performanceTags ?? [])].reverse();
    return uniqueBy(lastFirst, 'id').reverse();
  }
}
