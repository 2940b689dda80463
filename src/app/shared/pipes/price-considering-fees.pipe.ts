/*
 * Applies the fees one after another, each to the result of the one before; without any fees the
 * price comes back as it was.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Fee } from '@app/core/records';
import { withFee } from '@app/core/records';

@Pipe({ name: 'priceConsideringFees' })
export class PriceConsideringFeesPipe implements PipeTransform {
  transform(fees: readonly Fee[] | null | undefined, price: number): number {
    return (fees ?? []).reduce(
      (sum, { value, inclusive }) => withFee(sum, { fee: value, feeInclusive: inclusive }),
      price,
    );
  }
}
