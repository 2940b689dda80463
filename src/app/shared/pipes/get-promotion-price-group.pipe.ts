/*
 * Finds the first price group whose promotion ids include the given one; a group without such ids
 * is passed over, and no match gives undefined.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { PriceGroup, PromotionId } from '@app/core/records';

@Pipe({ name: 'getPromotionPriceGroup' })
export class GetPromotionPriceGroupPipe implements PipeTransform {
  transform(
    groups: readonly PriceGroup[] | null | undefined,
    promotionId: PromotionId,
  ): PriceGroup | undefined {
    return groups?.find(({ promotionIds }) => promotionIds?.includes(promotionId));
  }
}
