import type { PreOrderPrice } from '@app/core/records';
import { roundToCents } from '@app/core/records';

/** What a lottery ticket costs with its fee. */
export const ticketPrice = ({ price, fee, feeInclusive }: PreOrderPrice): number =>
  fee && !feeInclusive ? roundToCents(price + fee) : price;
