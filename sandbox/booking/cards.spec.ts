/*
 * Posts the same card token twice to an app started for the test and expects the account to list
 * it once, then checks that another payment method is refused and that deleting the card brings
 * back the first list.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { CreditCard } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

test('an account keeps a new card once, and fills in what its provider left out', async () => {
  const app = openApp();
  await app.start();
  await app.send('POST', '/login', demoLogin);
  const numbers = async () =>
    (await app.read<CreditCard[]>('GET', '/creditcard')).map((card) => card.truncatedcardpan.slice(-4));

  const card = { pseudocardpan: 'any-3155', paymentProcessingType: 'STRIPE_CREDITCARD' };
  await app.send('POST', '/creditcard', card);
  // No expiry date was sent either time, so the date read here has to come from the default, which
  // lies three years ahead.
  const stored = await app.read<CreditCard>('POST', '/creditcard', card);
  assert.ok(Date.parse(stored.expirationDate ?? '') > Date.now());
  assert.deepEqual(await numbers(), ['4242', '4444', '1881', '3155']);

  const other = { ...card, paymentProcessingType: 'SOFORT' };
  assert.equal(await app.refusal('POST', '/creditcard', other), 'VALIDATIONERROR');
  await app.send('DELETE', `/creditcard/${stored.id}`);
  assert.deepEqual(await numbers(), ['4242', '4444', '1881']);
});
