/*
 * Keeps the price groups of the list type and those without any type, in their given order; an
 * absent list gives an empty one.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { PriceGroup } from '@app/core/records';
import { PriceGroupType } from '@app/core/records';

@Pipe({ name: 'getListPriceGroups' })
export class GetListPriceGroupsPipe implements PipeTransform {
  transform(groups: readonly PriceGroup[] | null | undefined): PriceGroup[] {
    return groups?.filter(({ type }) => !type || type === PriceGroupType.ListPriceGroup) ?? [];
  }
}
