import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Message, QueryResult } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

const SERVICE = 'types=SERVICE&types=SUPPORT&types=OPERATIONAL&salesChannelKey=lk';

test('everybody reads, opens and archives their own messages', async () => {
  const calls = api(createState());
  const [app, stranger] = [openApp(calls), openApp(calls)];
  await stranger.start();
  await app.start();
  const list = (query: string) =>
    app.read<QueryResult<Message>>('GET', `/messages?${query}&archived=false&${SERVICE}`);
  const countNew = async () =>
    (await app.read<QueryResult<Message>>('GET', `/messages/count?clicked=false&minimal=true&${SERVICE}`))
      .resultsCount;
  assert.deepEqual(await list('pageIndex=0&pageSize=20'), { items: [], resultsCount: 0, totalCount: 0 });

  await app.send('POST', '/login', demoLogin);
  const pages = await Promise.all([0, 1, 2].map((index) => list(`pageIndex=${index}&pageSize=20`)));
  const all = pages.flatMap(({ items }) => items);
  assert.equal(pages[0].resultsCount, 20);
  assert.equal(new Set(all.map(({ id }) => id)).size, pages[0].totalCount);
  assert.deepEqual(
    all,
    all.toSorted((a, b) => b.dateSent.localeCompare(a.dateSent)),
  );

  const [newest, next] = all;
  assert.deepEqual((await list(`fromDate=${newest.dateSent}Z`)).items, [newest]);
  const unread = await countNew();
  assert.equal(
    await stranger.refusal('PATCH', `/messages/${newest.id}`, { clicked: true }),
    'ENTITYNOTFOUND',
  );
  assert.equal((await app.read<Message>('PATCH', `/messages/${newest.id}`, { clicked: true })).clicked, true);
  assert.equal(await countNew(), unread - 1);
  await app.send('PATCH', `/messages/${newest.id}`, { archived: true });
  assert.equal((await list('pageIndex=0&pageSize=20')).items[0].id, next.id);
});

test('the letter about tickets names their day, unless the event hides it', async () => {
  const app = openApp(api(createState()));
  await app.start();
  await app.send('POST', '/login', demoLogin);
  const { items } = await app.read<QueryResult<Message>>('GET', `/messages?pageSize=100&${SERVICE}`);
  const hasDay = (event: string) =>
    /\d/.test(items.find(({ subject }) => subject === `Deine Tickets: ${event}`)?.introText ?? '');
  assert.deepEqual([hasDay('Aus der Neuen Welt'), hasDay('La Mer')], [true, false]);
});
