/*
 * Takes a rating through its whole life and checks the limits between authors. Each test opens an
 * app of its own through start, whose ratings helper reads the list for an event as the current
 * visitor or customer sees it. The steps build on each other: the id from posting a rating is
 * needed to change and remove it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, Rating, RatingList } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

async function start() {
  const app = openApp();
  await app.start();
  const read = (eventId: number) => app.read<RatingList>('GET', `/rating?event=${eventId}`);
  return { ...app, ratings: read };
}

test('a customer rates an event once, and may change or remove the rating', async () => {
  const app = await start();
  const average = async () =>
    (await app.read<EventItem>('GET', '/events/902?additional=true')).additionalEventInfo?.avgRating;
  const opinion = { eventId: 902, rating: 4, comment: '', locale: 'de', salesChannelKey: 'lk' };

  assert.deepEqual(await app.ratings(902), { ratings: [], addingAllowed: true });
  assert.equal(await average(), undefined);
  assert.equal(await app.refusal('POST', '/rating', opinion), 'UNAUTHORIZED');

  await app.send('POST', '/login', demoLogin);
  // Two values lie just outside the range from 1 to 5, one is not whole and one is not a number.
  for (const rating of [0, 6, 3.5, '']) {
    assert.equal(await app.refusal('POST', '/rating', { ...opinion, rating }), 'VALIDATIONERROR');
  }
  const { id } = await app.read<Rating>('POST', '/rating', opinion);
  assert.equal(await app.refusal('POST', '/rating', opinion), 'ALREADYRATED');
  await app.send('PUT', `/rating/${id}`, { ...opinion, rating: 5, comment: 'Doch noch besser.' });

  const { ratings: [mine] = [], addingAllowed } = await app.ratings(902);
  // The stars and the comment come from the change, but the first name comes from the account.
  assert.deepEqual([mine.rating, mine.comment, mine.firstName], [5, 'Doch noch besser.', 'Ilva']);
  assert.equal(addingAllowed, false);
  assert.equal(await average(), 5);

  // Despite its path, this call removes the customer's own rating, after which the event may be
  // rated again.
  await app.send('DELETE', `/rating/block/${id}`);
  assert.deepEqual(await app.ratings(902), { ratings: [], addingAllowed: true });
});

test('nobody touches the ratings of others, and those of a blocked author disappear', async () => {
  const app = await start();
  await app.send('POST', '/login', demoLogin);
  const { ratings: before = [] } = await app.ratings(901);
  // Makes sure that there are ratings by others to work with.
  assert.ok(before.length > 6);
  const [{ id, userId }] = before;
  assert.equal(await app.refusal('DELETE', `/rating/block/${id}`), 'ENTITYNOTFOUND');
  assert.equal(await app.refusal('PUT', `/rating/${id}`, { rating: 1 }), 'ENTITYNOTFOUND');

  await app.send('GET', `/permission/${userId}/block`);
  // Only the first entry may vanish, which relies on its author having no other rating of this
  // event.
  assert.deepEqual((await app.ratings(901)).ratings, before.slice(1));
  await app.send('GET', '/logout');
  // The block belongs to the account, so a visitor sees the full list again.
  assert.deepEqual((await app.ratings(901)).ratings, before);
});
