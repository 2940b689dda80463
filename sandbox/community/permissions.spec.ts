/*
 * Follows permission requests between customers from asking to approval, rejection or a grant by
 * mail. The first test signs two customers in to one shared API, so that each sees what the
 * other's calls have changed. The second has one customer ask and opens the mailed invitation page
 * directly, with no login on that side.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Friend, Permission } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { Mail } from '../server/mail.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { invitationPages } from './invitation-pages.ts';

test('a request reaches the other customer, who settles it for both', async () => {
  const calls = api(createState());
  const signIn = async (email: string) => {
    const app = openApp(calls);
    await app.start();
    // Only the address is replaced, so this works for accounts that share the demo member's
    // password.
    await app.send('POST', '/login', { ...demoLogin, email });
    const friends = async (status: string) =>
      (await app.read<Friend[]>('GET', `/friends?status=${status}&salesChannelKey=lk`)).map(
        ({ firstname }) => firstname,
      );
    return { ...app, friends };
  };
  const [ilva, emil] = [await signIn(demoLogin.email), await signIn('unbestaetigt@lakmora.example')];
  assert.equal(
    await ilva.refusal('GET', '/permission/request?userEmail=nobody@lakmora.example'),
    'ENTITYNOTFOUND',
  );
  // The second round finds the pending request and reuses it, so both sides still list a single
  // entry.
  for (let twice = 0; twice < 2; twice++) {
    await ilva.send('GET', '/permission/request?userEmail=unbestaetigt@lakmora.example');
  }
  assert.deepEqual(await ilva.friends('INVITEDFRIEND'), ['Emil']);

  const [request, ...others] = await emil.read<Permission[]>('GET', '/permission');
  // The permitter is the one who was asked, and the permittee the one who wants to book.
  assert.deepEqual(
    [request.permissionState, request.permitter.firstname, request.permittee.firstname, others],
    ['REQUESTED', 'Emil', 'Ilva', []],
  );
  // Ilva has asked, so she can't grant her own request.
  assert.equal(await ilva.refusal('GET', `/permission/${request.id}/approve`), 'ENTITYNOTFOUND');
  const approved = await emil.read<Permission>('GET', `/permission/${request.id}/approve`);
  assert.equal(approved.permissionState, 'APPROVED');
  assert.ok((await ilva.friends('APPROVED')).includes('Emil'));

  // Rejecting is open to both sides, even after approval, and ends the friendship for both.
  await ilva.send('GET', `/permission/${request.id}/reject`);
  assert.deepEqual(await emil.friends('APPROVED'), []);
});

test('a request can be granted by mail, and only by whoever has got it', async () => {
  const mails: Mail[] = [];
  const state = createState((mail) => mails.push(mail));
  const [ilva, pages] = [openApp(api(state)), invitationPages(state)];
  await ilva.start();
  await ilva.send('POST', '/login', demoLogin);
  const request = () => ilva.send('GET', '/permission/request?userEmail=neu@lakmora.example');
  const openRequests = async () =>
    (await ilva.read<Friend[]>('GET', '/friends?status=INVITEDFRIEND')).map(({ email }) => email);

  await request();
  await request();
  assert.deepEqual(
    mails.map(({ to }) => to),
    ['neu@lakmora.example', 'neu@lakmora.example'],
  );
  // A made-up code finds no invitation and must leave the request open.
  assert.equal((await pages.request('/guessed', { method: 'POST' })).status, 404);
  assert.deepEqual(await openRequests(), ['neu@lakmora.example']);

  // The pages are used here without the server around them, so the prefix under which the link
  // reaches them has to go.
  const page = mails[0].link!.replace('/www/invitations', '');
  assert.match(await (await pages.request(page)).text(), /Ilva Amselgrund/);
  await pages.request(page, { method: 'POST' });
  assert.deepEqual(await openRequests(), []);
  // Neither of these two requests sends a mail: the first person has agreed by now, and Elin had
  // asked first, so asking her settles it. The count therefore stays at two.
  await request();
  await ilva.send('GET', '/permission/request?userEmail=elin@lakmora.example');
  const friends = await ilva.read<Friend[]>('GET', '/friends?status=APPROVED');
  assert.ok(
    friends.some(({ firstname }) => firstname === 'Elin'),
    'who asks back has agreed',
  );
  assert.equal(mails.length, 2);
});
