/*
 * Tells a template whether each option of a filter is ticked; an empty list counts as ticked.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { FilterOption } from '../filter-options';

@Pipe({ name: 'allFiltersChecked' })
export class AllFiltersCheckedPipe implements PipeTransform {
  transform(filters: readonly FilterOption[]): boolean {
    return filters.every(({ isChecked }) => isChecked);
  }
}
