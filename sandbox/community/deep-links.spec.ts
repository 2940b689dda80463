import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ApiError, Credit, DeepLinkClick, User } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';

test('a registered click earns a customer one welcome credit', async () => {
  const calls = api(createState());
  const post = async (path: string, body: object) => {
    const init = { method: 'POST', headers: { MVAUTHSI: 'a-session' }, body: JSON.stringify(body) };
    const answer = await calls.request(path, init);
    return {
      status: answer.status,
      body: (answer.status === 204 ? undefined : await answer.json()) as unknown,
    };
  };
  const user = (await post('/login', demoLogin)).body as User;

  const click = {
    clickedById: user.id,
    uuid: 'testuuid',
    currentSalesChannelKey: 'lk',
    clickDate: '2024-12-03',
  };
  assert.equal((await post('/deeplinking/click', { ...click, clickedById: user.id + 1 })).status, 401);
  const registered = (await post('/deeplinking/click', click)).body as DeepLinkClick;
  assert.ok(registered.id);

  const operation = { currentSalesChannelKey: 'lk', creditLabel: 'Willkommensbonus von' };
  const reasons = [];
  for (const id of [registered.id + 1, registered.id, registered.id]) {
    const answer = await post(`/deeplinking/referral/create/${id}`, operation);
    reasons.push((answer.body as ApiError | undefined)?.errorStatusLabel);
  }
  assert.deepEqual(reasons, ['NOEXISTINGLINK', undefined, 'ALREADYINVITED']);
  assert.equal((await post('/deeplinking/referral/finishedorder', operation)).status, 204);

  const answer = await calls.request('/credit/open', { headers: { MVAUTHSI: 'a-session' } });
  const { items } = (await answer.json()) as { items: Credit[] };
  const labels = items.map(({ label }) => label);
  assert.equal(labels.filter((label) => label.startsWith(operation.creditLabel)).length, 1);
});
