/*
 * Checks prices, quotas, promotions and lottery access through the app's HTTP calls, mostly by
 * comparing what a visitor gets before and after the demo login. Each test opens an app of its
 * own, so a login in one doesn't reach the next. The expected values are tied to the sandbox's
 * season data, so a change to those dates, prices or memberships has to be repeated here.
 */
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

  // The order matters: these two checks describe a visitor, and the login below changes the
  // answers of the same app.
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

  // Each row holds a date, the member price and the regular price.
  for (const [performanceId, price, regular] of [
    ['90101', 15, 150],
    ['91201', 13, 24],
  ]) {
    // Filtering by the quota has to leave a single group, so others must be empty. For date 90101
    // that group has one ticket price, 15, and is the default.
    const [members, ...others] = await read<PriceGroup>(
      `/pricing/clientpricelist/${performanceId}?quotaId=72&salesChannelKey=lk`,
    );
    assert.deepEqual(
      [members.ticketPrices.map((ticket) => ticket.price), members.defaultPriceGroup, others],
      [[price], true, []],
    );
    // Without the quota in the query, the first group is the default and its highest price is the
    // regular one, 150 for date 90101.
    const [first] = await read<PriceGroup>(`/pricing/clientpricelist/${performanceId}`);
    assert.deepEqual([first.defaultPriceGroup, first.maxSalesPriceBrutto], [true, regular]);
  }
});

test('an event ties its promotions to dates, categories and quotas', async () => {
  const app = openApp();
  const event = await app.read<EventItem>('GET', '/events/910?details=true&performanceinfo=true');
  const known = event.performancePromotion ?? assert.fail('it has none');
  for (const { id, promotions = [] } of event.relevantPerformances ?? []) {
    // In these ties, a is the date and b the promotion. Their order has to match the date's own
    // list too.
    assert.deepEqual(
      known.performancePromotionEvent.filter(({ a }) => a === id).map(({ b }) => b),
      promotions.map((promotion) => promotion.id),
    );
    for (const promotion of promotions) {
      // A promotion with quotas is tied once to each of them, so two quotas mean two ties. One
      // without quotas is tied to ticket categories instead, and 3 of those are expected.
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
  // Here c is the event, so date 91003 of event 910 with promotion 63 gives exactly one tie.
  assert.deepEqual(answer.performancePromotionEvent, [{ a: '91003', b: 63, c: 910 }]);
});

test('some seats are kept for memberships that the demo member lacks', async () => {
  const app = openApp();
  await app.start();
  await app.send('POST', '/login', demoLogin);
  // One pair is expected for each quota of the promotion, in the order of the answer. Promotion 67
  // has two: the first names two required subscriptions, the second none.
  const cases: [
    performanceId: string,
    promotionId: number,
    quotas: [eligible: boolean, requires: number][],
  ][] = [
    ['90101', 64, [[true, 0]]],
    ['91801', 66, [[false, 0]]],
    ['91901', 65, [[false, 2]]],
    [
      '92001',
      67,
      [
        [false, 2],
        [false, 0],
      ],
    ],
  ];
  for (const [id, promotionId, expected] of cases) {
    // The first three digits of a date's id are its event: 92001 belongs to 920.
    const item = await app.read<EventItem>('GET', `/events/${id.slice(0, 3)}?performanceId=${id}`);
    const { promotions = [], quotas = [] } = item.selectedPerformance ?? {};
    const promotion = promotions.find((offer) => offer.id === promotionId);
    const { items } = await app.read<{ items: Quota[] }>('GET', `/performances/${id}/quotas`);
    const open = items.filter((quota) => promotion?.quotaIds?.includes(quota.id));
    // A quota without a subscription, or without required ones, counts as 0.
    assert.deepEqual(
      open.map(({ eligible, subscription }) => [eligible, subscription?.requiredSubscriptions?.length ?? 0]),
      expected,
    );
    // The event page and the quota call must agree on who may book.
    assert.deepEqual(
      quotas.map(({ id, eligible }) => [id, eligible]),
      items.map(({ id, eligible }) => [id, eligible]),
    );
  }
});

test('a date says why somebody can’t enter its lottery', async () => {
  const app = openApp();
  await app.start();
  const reasons = async () => {
    const dates = [];
    for (const id of ['90603', '90604', '92302', '90101']) {
      const item = await app.read<EventItem>('GET', `/events/${id.slice(0, 3)}?performanceId=${id}`);
      const { preOrderAvailableForCustomer, preOrderNotAvailableError } = item.selectedPerformance ?? {};
      // The reason wins over the flag. A date that has neither, such as 90101, gives undefined
      // both before and after the login.
      dates.push(preOrderNotAvailableError ?? preOrderAvailableForCustomer);
    }
    return dates;
  };
  assert.deepEqual(await reasons(), ['UNAUTHORIZED', 'UNAUTHORIZED', 'UNAUTHORIZED', undefined]);
  await app.send('POST', '/login', demoLogin);
  assert.deepEqual(await reasons(), [
    'ALREADY_PRE_ORDERED',
    true,
    'MAX_ACTIVE_PRE_ORDERS_REACHED',
    undefined,
  ]);
});
