import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, PerformancePromotion, PriceGroup, Quota } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

test('members sit on the best seats for the price that the membership promises', async () => {
  const app = openApp();
  await app.start();
  const read = async <T>(path: string) => (await app.read<{ items: T[] }>('GET', path)).items;
  const mayBook = async () =>
    (await read<Quota>('/performances/90101/quotas')).map(({ eligible }) => eligible);
  const groupNames = async () =>
    (await read<PriceGroup>('/pricing/clientpricelist/90101')).map(({ groupName }) => groupName);

  assert.deepEqual(await mayBook(), [false]);
  assert.deepEqual(await groupNames(), ['Normalpreis', 'Ermäßigt', 'Mitgliederplätze']);
  await app.send('POST', '/login', demoLogin);
  assert.deepEqual(await mayBook(), [true]);
  assert.deepEqual(await groupNames(), [
    'Normalpreis',
    'Ermäßigt',
    'Für deine Begleitung',
    'Mitgliederplätze',
  ]);

  for (const [performanceId, price, regular] of [
    ['90101', 15, 150],
    ['91201', 13, 24],
  ]) {
    const [members, ...others] = await read<PriceGroup>(
      `/pricing/clientpricelist/${performanceId}?quotaId=72&salesChannelKey=lk`,
    );
    assert.deepEqual(
      [members.ticketPrices.map((ticket) => ticket.price), members.defaultPriceGroup, others],
      [[price], true, []],
    );
    const [first] = await read<PriceGroup>(`/pricing/clientpricelist/${performanceId}`);
    assert.deepEqual([first.defaultPriceGroup, first.maxSalesPriceBrutto], [true, regular]);
  }
});

test('an event ties its promotions to dates, categories and quotas', async () => {
  const app = openApp();
  const event = await app.read<EventItem>('GET', '/events/910?details=true&performanceinfo=true');
  const known = event.performancePromotion ?? assert.fail('it has none');
  for (const { id, promotions = [] } of event.relevantPerformances ?? []) {
    assert.deepEqual(
      known.performancePromotionEvent.filter(({ a }) => a === id).map(({ b }) => b),
      promotions.map((promotion) => promotion.id),
    );
    for (const promotion of promotions) {
      const ties = promotion.quotaIds
        ? known.performancePromotionQuota
        : known.performancePromotionTicketCategory;
      assert.equal(
        ties.filter(({ a, b }) => a === id && b === promotion.id).length,
        promotion.quotaIds?.length ?? 3,
      );
    }
  }

  const body = { performanceIds: ['91003'], promotionIds: [63] };
  const answer = await app.read<PerformancePromotion>('POST', '/promotion', body);
  assert.deepEqual(Object.keys(answer.promotions), ['63']);
  assert.deepEqual(answer.performancePromotionEvent, [{ a: '91003', b: 63, c: 910 }]);
});
