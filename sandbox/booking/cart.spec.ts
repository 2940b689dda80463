/*
 * Checks the bill from the outside: tickets, fees, codes and donations go in through the calls of
 * an app, and the sums are read back from the cart or the payment. The first test also adds up the
 * visible lines, so that the total and what the customer sees can't drift apart. The others cover
 * when a donation is paid with tickets or alone, and which amounts each option takes.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { CartReservation, PaymentInfo, SeatReservation } from '../../src/app/core/records/index.ts';
import { fillCart } from '../testing/fill-cart.ts';

const give = (contributionOptionId: number, amount: number, customData?: string) => ({
  contributionOptionId,
  amount,
  customData,
  salesChannelKey: 'lk',
});

test('a bill adds up, and credits may pay for its tickets alone', async () => {
  type Case = [
    performanceId: string,
    category: number,
    choices: Partial<SeatReservation>[],
    more: { donation?: number; code?: string },
    total: number,
    tickets: number,
  ];
  // The last two numbers are the whole bill and the part that credits may pay. In the first row,
  // 300 less two fees of 3 leaves 294; in the second, 178 plus two fees of 1.50 makes 181. The
  // donation of 12.50 in the third row raises the bill alone.
  const cases: Case[] = [
    // The first house has its fee of 3 in the price, the second one adds 1.50.
    ['90101', 110, [{}, {}], {}, 300, 294],
    ['93103', 120, [{}, {}], {}, 181, 178],
    ['90101', 110, [{}, {}], { donation: 12.5 }, 312.5, 294],
    ['90101', 110, [{}, {}], { code: 'NACHTEULE', donation: 12.5 }, 252.5, 234],
    ['91002', 150, [{}, { promotionId: 61 }], { code: 'NACHTEULE' }, 54.6, 54.6],
    ['91201', 170, [{}, {}, {}], { code: 'NACHTEULE' }, 57.6, 57.6],
  ];
  for (const [performanceId, category, choices, { donation, code }, total, tickets] of cases) {
    const { app, checkOut } = await fillCart(performanceId, category, choices);
    if (donation) await app.send('PUT', '/cart/contributions', give(81, donation));
    // Without a code this text holds the word undefined, but then it isn't sent.
    const query = `specialCode=${code}&performanceId=${performanceId}&salesChannelKey=lk`;
    if (code) await app.send('GET', `/specialcode/redeem/promotion?${query}`);

    const { reservation } = await checkOut();
    const what = JSON.stringify([performanceId, choices, donation, code]);
    assert.deepEqual(
      [reservation.executedShoppingCartAmount, reservation.executedTicketPriceAmount],
      [total, tickets],
      what,
    );
    assert.equal(shownSum(reservation), total, what);
  }
});

/** What somebody gets who adds up the lines on the screen. */
function shownSum({ lineItems, showPriceDifference, priceDifference = 0 }: CartReservation): number {
  // Lines reduced by a code show their full price, so the difference has to be added once at the
  // end. With 300 and a donation of 12.50 on the lines and a difference of -60, the sum is 252.50.
  const shown = lineItems.map((line) =>
    line.showExecuted ? line.executedSalesPriceBruttoTotal : line.originalSalesPriceBruttoTotal,
  );
  const sum = shown.reduce((total, price) => total + price, showPriceDifference ? priceDifference : 0);
  return Number(sum.toFixed(2));
}

test('a donation from its own page is paid alone, any other along with the tickets', async () => {
  const { app, checkOut, paymentInfo } = await fillCart('90101', 110, [{}]);
  assert.equal(paymentInfo.contributionOption?.id, 81);
  const beside = await app.read<CartReservation>('PUT', '/cart/contributions', give(81, 25));
  assert.deepEqual(beside.contributionItems, [{ contributionOptionId: 81, executedSalesPriceBrutto: 25 }]);
  const without = await app.read<CartReservation>('DELETE', '/cart/contributions');
  assert.deepEqual([without.executedShoppingCartAmount, without.contributionItems], [150, undefined]);

  // The further data makes this donation a cart of its own, so the payment has no event and no
  // ticket part. The ticket check-out at the end must cost 150 again, without the 30.
  await app.send('PUT', '/cart/contributions', give(84, 30, '{"name":"Ilva"}'));
  const alone = await app.read<PaymentInfo>('GET', '/payment');
  assert.deepEqual(
    [alone.title, alone.eventInfo, alone.reservation.executedShoppingCartAmount],
    ['Eine Scheibe für die Orangerie', undefined, 30],
  );
  assert.equal(alone.reservation.executedTicketPriceAmount, 0);
  assert.equal((await checkOut()).reservation.executedShoppingCartAmount, 150);
});

test('a donation keeps within what its option allows', async () => {
  const { app } = await fillCart('90101', 110, [{}]);
  // The amount 5.001 lies between accepted ones and fails because it is no whole number of cents.
  // The others lie just outside a range or aren't on offer.
  const refused: [id: number, amount: number][] = [
    [81, 0],
    [81, 4.99],
    [81, 5.001],
    [81, 500.01],
    [82, 7],
    [83, 101],
    [84, 31],
  ];
  const accepted: [id: number, amount: number][] = [
    [81, 5],
    [81, 10],
    [81, 499.99],
    [82, 15],
    [83, 7],
    [84, 30],
  ];
  for (const [id, amount] of refused) {
    const label = await app.refusal('PUT', '/cart/contributions', give(id, amount));
    assert.equal(label, 'VALIDATIONERROR', `${amount} for ${id}`);
  }
  for (const [id, amount] of accepted) {
    const label = await app.refusal('PUT', '/cart/contributions', give(id, amount));
    assert.equal(label, undefined, `${amount} for ${id}`);
  }
});
