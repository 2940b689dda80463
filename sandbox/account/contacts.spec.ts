/*
 * Two members use the same sandbox at once, each through an app of their own, to show that
 * contacts belong to the customer who gave them. The test runs in Node and talks to the calls
 * without a browser. Its steps build on each other: the last list shows both the change and the
 * deletion.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Contact } from '../../src/app/core/records/index.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { demoLogin } from './members.ts';

const PATH = '/v1/shop/contacts';

test('contacts are kept for the customer who gave them, until they are deleted', async () => {
  // One state for both apps: with two, neither could get at the other's contacts anyway.
  const calls = api(createState());
  const [ilva, mika] = [openApp(calls), openApp(calls)];
  for (const [app, email] of [
    [ilva, demoLogin.email],
    [mika, 'mika@lakmora.example'],
  ] as const) {
    await app.start();
    // Only the address differs; both members sign in with the demo password.
    await app.send('POST', '/login', { ...demoLogin, email });
  }
  const names = async (app: typeof ilva) =>
    (await app.read<{ items: Contact[] }>('GET', PATH)).items.map(({ firstname }) => firstname);
  const contact = { firstname: 'Odo', lastname: 'Binsen', email: 'odo+2@inselpost.example', phone: '1' };
  const { id } = await ilva.read<Contact>('POST', PATH, contact);
  // The demo member starts with two contacts, and the new one is added at the end. Mika's list
  // stays empty.
  assert.deepEqual([await names(ilva), await names(mika)], [['Jorinde', 'Mika', 'Odo'], []]);
  // Somebody else's contact is refused as if it did not exist.
  assert.equal(await mika.refusal('PUT', `${PATH}/${id}`, contact), 'ENTITYNOTFOUND');
  assert.equal(await ilva.refusal('PUT', `${PATH}/${id}`, { ...contact, email: 'odo' }), 'VALIDATIONERROR');
  await ilva.send('PUT', `${PATH}/${id}`, { ...contact, firstname: 'Otto' });

  // Number 302 is Mika, who has a ticket for an evening to come. Number 301, Jorinde, has none,
  // and `refusal` gives undefined for a call that succeeds.
  assert.equal(await ilva.refusal('DELETE', `${PATH}/302`), 'ENTITYCONSTRAINTVIOLATION');
  assert.equal(await ilva.refusal('DELETE', `${PATH}/301`), undefined);
  assert.deepEqual(await names(ilva), ['Mika', 'Otto']);
});
