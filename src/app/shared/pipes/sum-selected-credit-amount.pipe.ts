/*
 * Adds up the amounts of all given credits, whether they come as an array or a collection of the
 * store; none give 0.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

/** What the credits pay of the cart. */
@Pipe({ name: 'sumSelectedCreditAmount' })
export class SumSelectedCreditAmountPipe implements PipeTransform {
  transform(credits: Collection<{ amount: number }> | null | undefined): number {
    return valuesOf(credits).reduce((sum, { amount }) => sum + amount, 0);
  }
}
