import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Credit, DeepLink, DeepLinkClick, PaymentInfo, User } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { READY_INVITATION, shortLinkCalls } from './short-links.ts';

const OPERATION = { currentSalesChannelKey: 'lk', creditLabel: '<b>Bonus von' };

async function openPhone(calls: ReturnType<typeof api>) {
  const phone = openApp(calls);
  let user = await phone.start();
  return {
    ...phone,
    register: async (firstname: string) => {
      const names = { firstname, lastname: 'Birke', email: `${firstname}@lakmora.example` };
      user = await phone.read<User>('POST', '/register', { ...names, password: demoLogin.password });
    },
    /** Answers with the id of the click. */
    follow: async (url: string) => {
      const click = { currentSalesChannelKey: 'lk', uuid: 'testuuid', url, clickedById: user?.id };
      return (await phone.read<DeepLinkClick>('POST', '/deeplinking/click', click)).id;
    },
    earn: (clickId?: number) => phone.refusal('POST', `/deeplinking/referral/create/${clickId}`, OPERATION),
    readCredits: async () => (await phone.read<{ items: Credit[] }>('GET', '/credit/open')).items,
  };
}

test('an invitation earns a newcomer one credit, which pays for the first tickets by itself', async () => {
  const calls = api(createState());
  const [newcomer, regular] = [await openPhone(calls), await openPhone(calls)];
  const address = `https://anywhere.example/${READY_INVITATION}`;
  const click = await newcomer.follow(address);
  const link = await newcomer.read<DeepLink>('GET', `/deeplinking/link/get/byclickid/${click}`);
  assert.deepEqual(link, { url: address, createdBy: 'Ilva Amselgrund' });

  await newcomer.register('ada');
  assert.equal(await newcomer.earn(9), 'NOEXISTINGLINK');
  assert.equal(await newcomer.earn(click), undefined);
  assert.equal(await newcomer.earn(click), 'ALREADYINVITED');
  const credits = await newcomer.readCredits();
  assert.deepEqual(
    credits.map(({ label }) => label),
    ['&lt;b>Bonus von Ilva Amselgrund'],
    'labels are shown as HTML',
  );

  const regularsClick = await regular.follow(address);
  await regular.send('POST', '/login', demoLogin);
  assert.equal(await regular.earn(regularsClick), 'INVALIDREFERRAL');
  const before = await regular.readCredits();
  await newcomer.send('POST', '/deeplinking/referral/finishedorder', OPERATION);
  assert.deepEqual(await regular.readCredits(), before, 'nothing has been bought yet');

  const seatReservations = [{ externalId: '0', ticketCategoryId: 110, priceRuleGroupId: 1 }];
  const selected = { performanceId: 90101, seatReservations };
  await newcomer.send('GET', '/customer/confirmemail/sendlink');
  await newcomer.send('POST', '/v2/reservation/performance/reserve', { selected, uuid: 'any' });
  const path = '/v2/reservation/performance/90101/isbookable';
  assert.deepEqual((await newcomer.read<PaymentInfo>('GET', path)).selectedCredits, credits);
});

test('a short link brings what it was made from, and the back end learns whose it is', async () => {
  const state = createState();
  const [service, calls] = [shortLinkCalls(state), api(state)];
  const body = JSON.stringify({ deeplink_url: 'performances/1', '~feature': 'share-performance' });
  const { url } = (await (await service.request('/', { method: 'POST', body })).json()) as DeepLink;

  const friend = await openPhone(calls);
  await friend.register('mona');
  await friend.send('POST', '/deeplinking/link/add', { url, currentSalesChannelKey: 'lk' });
  const click = await friend.follow(url);
  assert.equal(
    (await friend.read<DeepLink>('GET', `/deeplinking/link/get/byclickid/${click}`)).createdBy,
    'mona Birke',
  );

  const id = url.split('/').at(-1) ?? '';
  const opened = (await service.request(`/${id}`)).headers.get('Location') ?? '';
  const fields = Object.fromEntries(new URL(opened, url).searchParams);
  assert.equal(fields['deeplink_url'], 'performances/1');
  assert.equal(fields['~feature'], 'share-performance');
  assert.equal(fields['~id'], id);
  assert.equal((await service.request('/unknown')).headers.get('Location'), '/');
});
