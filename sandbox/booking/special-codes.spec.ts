/*
 * Tests codes for cheaper tickets, vouchers for credits, and how credits are spent. The first
 * three tests fill a cart and then call the API with codes, so that the tickets a code is measured
 * against are there. The last one works on a bare account without the API.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type {
  ApiError,
  Credit,
  CreditCodeRedemption,
  PromotionCodeRedemption,
  SpecialCodeValidation,
} from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { newCustomer } from '../account/accounts.ts';
import { fillCart } from '../testing/fill-cart.ts';
import { openCredits, spendCredits } from './credits.ts';

const query = (specialCode: string, performanceId?: string) =>
  `?specialCode=${specialCode}&salesChannelKey=lk${performanceId ? `&performanceId=${performanceId}` : ''}`;

test('a code makes the tickets cheaper that have no better price', async () => {
  const { app } = await fillCart('91002', 150, [{}, { promotionId: 61 }]);
  // The code is typed in small letters and comes back in capitals, and it is this form that is
  // redeemed below.
  const { specialCode, type } = await app.read<SpecialCodeValidation>(
    'GET',
    `/specialcode/validate${query('nachteule', '91002')}`,
  );
  assert.deepEqual([specialCode, type], ['NACHTEULE', 'PROMOTION']);

  const redeem = `/specialcode/redeem/promotion${query(specialCode, '91002')}`;
  const answer = await app.read<PromotionCodeRedemption>('GET', redeem);
  const seats = answer.performanceReservationWrapper?.selected?.seatReservations ?? [];
  // The ticket without a promotion takes 75 and costs 33.6. The other keeps 61 at 21, as the code
  // would not make it cheaper. Together they cost 54.6, the amount of the cart below.
  assert.deepEqual(
    seats.map(({ promotionId, executedPriceBrutto }) => [promotionId, executedPriceBrutto]),
    [
      [75, 33.6],
      [61, 21],
    ],
  );
  assert.deepEqual(Object.keys(answer.performancePromotion?.promotions ?? {}), ['75']);
  assert.equal(answer.reservation?.executedShoppingCartAmount, 54.6);
  // A second attempt would change no ticket, so it is refused.
  assert.equal(await app.refusal('GET', redeem), 'ALREADYVALID');
});

test('a refused code says why', async () => {
  const { app } = await fillCart('90101', 110, [{}]);
  // TANDEM fails for the date, where the cart has one ticket and the code needs two. Without a
  // date it passes, because no tickets are looked at then.
  const cases: [specialCode: string, performanceId: string | undefined, label: string | undefined][] = [
    ['QUATSCH', undefined, 'NOTFOUND'],
    ['FUNKELN', undefined, 'INVALIDSALESCHANNEL'],
    ['TANDEM', '90101', 'PROMONOTAPPLICABLE'],
    ['NACHTEULE', '90102', 'PROMONOTAPPLICABLE'],
    ['TANDEM', undefined, undefined],
  ];
  for (const [specialCode, performanceId, label] of cases) {
    const path = `/specialcode/validate${query(specialCode, performanceId)}`;
    assert.equal(await app.refusal('GET', path), label, path);
  }
  const { promotionClientDescription } = await app.read<ApiError>(
    'GET',
    `/specialcode/validate${query('TANDEM', '90101')}`,
  );
  assert.match(promotionClientDescription ?? '', /ab zwei Tickets/);
});

test('a voucher is redeemed once', async () => {
  const { app } = await fillCart('90101', 110, [{}]);
  const path = `/specialcode/redeem/credit${query('SEEROSE')}`;
  const { credit } = await app.read<CreditCodeRedemption>('GET', path);
  const { items } = await app.read<{ items: Credit[] }>('GET', '/credit/open');
  // The new credit is listed last, and its id must differ from those of the credits that were
  // there before.
  assert.deepEqual(items.at(-1), credit);
  assert.equal(new Set(items.map(({ id }) => id)).size, items.length);
  assert.equal(await app.refusal('GET', path), 'ALREADYUSED');
});

test('credits are spent one after the other, and are open until nothing is left', () => {
  const credit = { label: '', spentCredits: 0, currency: 'EUR' };
  const account: Account = {
    user: newCustomer({}),
    credits: [
      { ...credit, id: 1, credits: 10.2, spentCredits: 0.1 },
      { ...credit, id: 2, credits: 50 },
      { ...credit, id: 3, credits: 20 },
      { ...credit, id: 4, credits: 5, expirationDate: '2024-12-03T00:00:00+01:00' },
    ],
  };
  // Credits are used in the account's order, not in that of the ids: credit 1 gives its remaining
  // 10.1 and is gone, then credit 3 gives 10.2 of its 20. Credit 2 was not chosen, and credit 4
  // has expired, so it isn't listed. The amounts are compared exactly, so a rounding remainder
  // would fail.
  spendCredits(account, [3, 1], 20.3);
  assert.deepEqual(
    openCredits(account, 'de').map(({ id, spentCredits }) => [id, spentCredits]),
    [
      [2, 0],
      [3, 10.2],
    ],
  );
});
