/*
 * Checks the label and the PayPal button that `paymentFooter` chooses, laying the details of each
 * row over one purchase with accepted terms.
 */
import { expect, it } from 'vitest';
import { paymentFooter } from './payment-footer';

const purchase = { termsAccepted: true, needsNoPayment: false, payableWithCredits: false, price: 40 };
const paymentMethod = 'PAYPAL_IMMEDIATE_CAPTURE';
const credits = { needsNoPayment: true, payableWithCredits: true };

it.each([
  { case: 'a cart', label: 'button.purchase' },
  { case: 'open terms', termsAccepted: false, paymentMethod, label: 'payment.legal.accept-tos' },
  { case: 'PayPal', paymentMethod, label: 'button.purchase', displayPayPal: true },
  { case: 'credits alone', paymentMethod, ...credits, label: 'button.purchase-with-credits' },
  { case: 'free tickets', paymentMethod, needsNoPayment: true, price: 0, label: 'button.purchase' },
  { case: 'free tickets and a credit', ...credits, price: 0, label: 'button.purchase' },
] as const)('offers to buy $case', ({ label, displayPayPal = false, ...details }) => {
  // The row is spread last, so it wins over the defaults. 'credits alone' keeps the price of 40
  // and gets the label for credits, while a price of 0 gets the plain one.
  expect(paymentFooter({ ...purchase, ...details })).toEqual({ label, displayPayPal });
});
