/*
 * Leaves out the price groups marked as default and keeps the order of the rest; an absent list
 * gives an empty one.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { PriceGroup } from '@app/core/records';

@Pipe({ name: 'getNonDefaultPriceGroups' })
export class GetNonDefaultPriceGroupsPipe implements PipeTransform {
  transform(groups: readonly PriceGroup[] | null | undefined): PriceGroup[] {
    return groups?.filter(({ defaultPriceGroup }) => !defaultPriceGroup) ?? [];
  }
}
