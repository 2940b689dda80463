/*
 * Counts the cart items that isSamePrice matches with the given price, and gives 0 without a cart.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { LotteryCartItem, PreOrderPrice } from '@app/core/records';
import { isSamePrice } from '@app/core/records';

/** How many of the tickets have this price. */
@Pipe({ name: 'preOrderCartCount' })
export class PreOrderCartCountPipe implements PipeTransform {
  /**
   * The pipe is pure, so a change shows up only if the cart brings a new array.
   */
  transform(items: readonly LotteryCartItem[] | null | undefined, price: PreOrderPrice): number {
    return items?.filter((item) => isSamePrice(item, price)).length ?? 0;
  }
}
