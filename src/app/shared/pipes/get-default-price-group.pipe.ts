/*
 * Picks the first price group that is flagged as default; undefined without a list or without such
 * a group.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { PriceGroup } from '@app/core/records';

@Pipe({ name: 'getDefaultPriceGroup' })
export class GetDefaultPriceGroupPipe implements PipeTransform {
  transform(groups: readonly PriceGroup[] | null | undefined): PriceGroup | undefined {
    return groups?.find(({ defaultPriceGroup }) => defaultPriceGroup);
  }
}
