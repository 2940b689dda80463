import type { TicketPrice } from '../price';

/** What the customer pays: some prices already contain the fee that stands beside them. */
export function withFee(
  price: number,
  { fee = 0, feeInclusive }: Pick<TicketPrice, 'fee' | 'feeInclusive'>,
): number {
  return feeInclusive ? price : price + fee;
}
