import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { TicketPrice } from '@app/core/records';
import { withFee } from '@app/core/records';

/** What the customer pays for a ticket, whose record tells of the fee. */
@Pipe({ name: 'withFee' })
export class WithFeePipe implements PipeTransform {
  transform(price: number, ticket: Pick<TicketPrice, 'fee' | 'feeInclusive'>): number {
    return withFee(price, ticket);
  }
}
