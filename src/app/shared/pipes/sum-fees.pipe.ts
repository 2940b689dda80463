import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Fee } from '@app/core/records';

/** All fees, also those that the price already contains. */
@Pipe({ name: 'sumFees' })
export class SumFeesPipe implements PipeTransform {
  transform(fees: readonly Fee[] | null | undefined): number {
    return (fees ?? []).reduce((sum, { value }) => sum + value, 0);
  }
}
