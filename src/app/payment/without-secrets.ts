import type { OrderReminder, PaymentInfo, PayoneRequestInfo } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';

/** Whoever holds one of these could pay, or pass for the back end. */
const SECRETS: (keyof PayoneRequestInfo | 'existingCreditCardInfos')[] = [
  'existingCreditCardInfos',
  'requestType',
  'responseType',
  'mode',
  'mid',
  'aid',
  'portalid',
  'encoding',
  'storecarddata',
  'hash',
];

/** An attempt to order, as it may lie on the device. */
export function withoutSecrets({ response, ...attempt }: Omit<OrderReminder, 'date'>): OrderReminder {
  const paymentInfo = Object.entries(attempt.paymentInfo).filter(
    ([name]) => !SECRETS.includes(name as never),
  );
  return {
    ...attempt,
    response: response && { ...response, stripeClientSecret: undefined },
    paymentInfo: Object.fromEntries(paymentInfo) as unknown as PaymentInfo,
    date: DateTime.now().toISO(),
  };
}
