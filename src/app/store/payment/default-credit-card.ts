/*
 * Picks the default from the active stored cards.
 */
import type { CreditCard, PaymentInfo } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';

/** The stored card that a payment starts with. */
export function defaultCreditCard(
  paymentInfo: Pick<PaymentInfo, 'existingCreditCardInfos'> | undefined,
): CreditCard | undefined {
  const cards = paymentInfo?.existingCreditCardInfos?.filter(
    ({ paymentInfoState }) => paymentInfoState === PAYMENTINFOSTATE.ACTIVE,
  );
  // The last preferred card wins, then the first active one; without active cards the result is
  // undefined.
  return cards?.findLast(({ preferred }) => preferred) ?? cards?.[0];
}
