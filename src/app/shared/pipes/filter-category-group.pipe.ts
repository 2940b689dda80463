/*
 * Turns a collection into an array and drops the host items without active events.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { isHostItem } from '@app/core/records';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

/** Leaves out the houses that play nothing at the moment. */
@Pipe({ name: 'filterCategoryGroup' })
export class FilterCategoryGroupPipe implements PipeTransform {
  transform<T>(entries: Collection<T> | null | undefined): T[] {
    // Other entries pass untested; `hostBasicInfo` is read only once the guard has matched.
    return valuesOf(entries).filter((entry) => !isHostItem(entry) || entry.hostBasicInfo.hasActiveEvents);
  }
}
