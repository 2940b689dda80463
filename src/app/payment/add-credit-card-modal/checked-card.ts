import type { CreditCard, CreditCardCheckResponse } from '@app/core/records';
import { PaymentProcessingType } from '@app/core/records';

/** The card that Payone has found valid. Only Payone knows its number. */
export const checkedCard = (response: CreditCardCheckResponse): CreditCard => ({
  paymentType: response.cardtype,
  pseudocardpan: response.pseudocardpan!,
  truncatedcardpan: response.truncatedcardpan!,
  saveCreditCard: response.rememberCard,
  newCreditcard: true,
  paymentProcessingType: PaymentProcessingType.CC,
});
