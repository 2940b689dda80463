import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, Friend, QueryResult } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

test('only friends see a wish list, however many ids somebody tries', async () => {
  const app = openApp();
  await app.start();
  assert.equal(await app.refusal('GET', '/friends/9005/wishlist'), 'UNAUTHORIZED');
  await app.send('POST', '/login', demoLogin);

  const friends = async (status: string) => app.read<Friend[]>('GET', `/friends?status=${status}`);
  const [mika] = await friends('APPROVED');
  assert.deepEqual(await app.read<Friend>('GET', `/friends/${mika.id}`), mika);
  const wishes = async ({ id }: Friend) =>
    (await app.read<QueryResult<EventItem>>('GET', `/friends/${id}/wishlist`)).items.map(
      ({ basicEventInfo }) => basicEventInfo.name,
    );
  assert.ok((await wishes(mika)).includes('Giselle'));

  const [elin] = await friends('INVITEDBYFRIEND');
  assert.equal((await app.read<Friend>('GET', `/friends/${elin.id}`)).status, 'INVITEDBYFRIEND');
  const mayRead = [];
  for (let id = 9000; id < 9020; id++) {
    if (!(await app.refusal('GET', `/friends/${id}/wishlist`))) mayRead.push(id);
  }
  assert.deepEqual(
    mayRead,
    (await friends('APPROVED')).map(({ id }) => id),
  );

  await app.send('GET', `/permission/${elin.permissionId}/approve`);
  assert.equal((await wishes(elin)).length, 3);
  await app.send('GET', `/permission/${mika.permissionId}/reject`);
  assert.equal(await app.refusal('GET', `/friends/${mika.id}`), 'ENTITYNOTFOUND');
  assert.equal(await app.refusal('GET', `/friends/${mika.id}/wishlist`), 'ENTITYNOTFOUND');
});
