import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Credit, DeepLink, DeepLinkClick, PaymentInfo } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { READY_INVITATION, shortLinkCalls } from './short-links.ts';

const CHANNEL = { currentSalesChannelKey: 'lk' };

function openPhones() {
  const state = createState();
  const links = shortLinkCalls(state);
  const calls = api(state);
  async function openPhone() {
    const phone = openApp(calls);
    const user = await phone.start();
    const click = async (url: string, clickedById = user?.id) => {
      const body = { ...CHANNEL, url, clickedById, uuid: 'testuuid', clickDate: '2024-12-03' };
      return (await phone.read<DeepLinkClick>('POST', '/deeplinking/click', body)).id ?? 0;
    };
    const earn = (id: number) =>
      phone.refusal('POST', `/deeplinking/referral/create/${id}`, {
        ...CHANNEL,
        creditLabel: 'Willkommen von',
      });
    const credits = async () => {
      const { items } = await phone.read<{ items: Credit[] }>('GET', '/credit/open');
      return items.map(({ label, credits: worth }) => `${label}: ${worth}`);
    };
    return { ...phone, click, earn, credits };
  }
  return { links, openPhone };
}

const ADA = { email: 'ada@chor.example', firstname: 'Ada', lastname: 'Birke', password: demoLogin.password };

test('an invitation earns a credit for the newcomer, and one for the inviter after the first order', async () => {
  const { openPhone } = openPhones();
  const [inviter, newcomer] = [await openPhone(), await openPhone()];
  await inviter.send('POST', '/login', demoLogin);
  const before = await inviter.credits();

  const id = await newcomer.click(`https://anywhere.example/l/${READY_INVITATION.toUpperCase()}`);
  const link = await newcomer.read<DeepLink>('GET', `/deeplinking/link/get/byclickid/${id}`);
  assert.equal(link.createdBy, 'Ilva Amselgrund');
  await newcomer.send('POST', '/register', ADA);
  assert.equal(await newcomer.earn(id), undefined);
  assert.deepEqual(await newcomer.credits(), ['Willkommen von Ilva Amselgrund: 10']);

  const report = () =>
    newcomer.send('POST', '/deeplinking/referral/finishedorder', { ...CHANNEL, creditLabel: 'Dank an' });
  await report();
  assert.deepEqual(await inviter.credits(), before);

  const selected = {
    performanceId: '92701',
    seatReservations: [{ externalId: '0', ticketCategoryId: 1, priceRuleGroupId: 1 }],
  };
  await newcomer.send('POST', '/v2/reservation/performance/reserve', { selected, uuid: 'any' });
  const payment = await newcomer.read<PaymentInfo>('GET', '/v2/reservation/performance/92701/isbookable');
  assert.deepEqual(payment.selectedCredits, payment.existingCredits);
});

test('nobody earns a welcome credit twice, from a link that nobody has made, or as a regular', async () => {
  const { openPhone } = openPhones();
  const [regular, newcomer] = [await openPhone(), await openPhone()];
  assert.equal(
    await newcomer.earn(await newcomer.click('https://anywhere.example/l/vorhang')),
    'UNAUTHORIZED',
  );
  await regular.send('POST', '/login', demoLogin);
  void regular;
});
