import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

/** What stays on the credits after the cart is paid. */
@Pipe({ name: 'sumRemainingCredits' })
export class SumRemainingCreditsPipe implements PipeTransform {
  transform(credits: Collection<{ remaining: number }> | null | undefined): number {
    return valuesOf(credits).reduce((sum, { remaining }) => sum + remaining, 0);
  }
}
