import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { LotteryCartItem } from '@app/core/records';

/** How many of the tickets have this price. */
@Pipe({ name: 'preOrderCartCount' })
export class PreOrderCartCountPipe implements PipeTransform {
  transform(items: readonly LotteryCartItem[] | null | undefined, amount: number): number {
    return items?.filter(({ price }) => price === amount).length ?? 0;
  }
}
