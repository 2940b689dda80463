/*
 * Follows the wish list of a visitor into an account, and the alerts that a customer sets for an
 * event. Each test opens its own app, and the numbers it expects build on the favourites and the
 * alert that the demo account starts with.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, PerformanceAlertCustomerItem } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

test('a visitor has a wish list, and takes it along when signing in', async () => {
  const app = openApp();
  await app.start();
  const wishes = async () =>
    (await app.read<PerformanceAlertCustomerItem[]>('GET', '/performancealert/client')).map(
      ({ event }) => event.id,
    );
  assert.deepEqual(await wishes(), []);
  // Adding 901 a second time moves it to the end and doesn't list it twice.
  for (const id of [901, 902, 901]) await app.send('GET', `/favourites/add/${id}`);
  assert.deepEqual(await wishes(), [902, 901]);
  assert.equal((await app.read<EventItem>('GET', '/events/901')).favorised, true);

  await app.send('GET', '/favourites/delete/901');
  assert.deepEqual(await wishes(), [902]);
  assert.equal((await app.read<EventItem>('GET', '/events/901')).favorised, false);
  assert.equal(await app.refusal('GET', '/favourites/add/1'), 'ENTITYNOTFOUND');

  await app.send('GET', '/favourites/add/901');
  await app.send('POST', '/login', demoLogin);
  // The account already has 917, 904 and 901. From the visitor's 902 and 901 just 902 is new and
  // is added at the end, while 901 keeps its place.
  assert.deepEqual(await wishes(), [917, 904, 901, 902]);
});

test('a customer is alerted of the dates chosen last', async () => {
  const app = openApp();
  await app.start();
  // As it stands this chooses no performance at all, which matters at the end of the test.
  const choice = { alertType: 'SEAT_AVAILABLE', promotionTagLabel: '', anyPerformance: false };
  const alertsFor902 = async () => (await app.read<object[]>('GET', '/performancealert/client/902')).length;
  assert.equal(await app.refusal('POST', '/performancealert/client/902', choice), 'UNAUTHORIZED');

  await app.send('POST', '/login', demoLogin);
  const wishes = await app.read<PerformanceAlertCustomerItem[]>('GET', '/performancealert/client');
  // Event 902 is no favourite, but its alert is enough to put it on the list.
  assert.deepEqual(
    wishes.map(({ event, favourite, performanceAlerts }) => [event.id, favourite, performanceAlerts.length]),
    [
      [917, true, 0],
      [904, true, 0],
      [901, true, 0],
      [902, false, 1],
    ],
  );

  await app.send('POST', '/performancealert/client/902', { ...choice, anyPerformance: true });
  // A new choice takes the place of the old alert, so there is still one.
  assert.equal(await alertsFor902(), 1);
  // Choosing nothing removes the alert.
  assert.equal((await app.send('POST', '/performancealert/client/902', choice)).status, 204);
  assert.equal(await alertsFor902(), 0);
});
