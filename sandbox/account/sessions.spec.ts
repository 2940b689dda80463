/*
 * Follows sessions through the app's own requests: who somebody is before, during and after a
 * sign-in, and what of it other apps notice. Most tests open an app on its own, while those about
 * other people let several apps share one set of calls and thus one state. Calling start again
 * shows whom the server takes the session for at that moment. The login link and the deleted
 * account are covered as well.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { User } from '../../src/app/core/records/index.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { demoLogin } from './members.ts';
import { loginLinkToken } from './sessions.ts';

test('a session lasts from the first visit through sign-in to sign-out', async () => {
  const app = openApp();
  const visitor = await app.start();
  assert.equal(visitor?.authenticated, false);
  // A visitor has a session but no profile, so this is a 401 and not the 400 for a missing
  // session.
  assert.equal((await app.send('GET', '/customer/profile')).status, 401);

  await app.send('PUT', '/user/region?regionId=2&salesChannelKey=lk');
  assert.equal((await app.start())?.regionId, 2);

  // A wrong password must leave the visitor's session as it was.
  assert.equal((await app.send('POST', '/login', { ...demoLogin, password: 'Lampenfieber2' })).status, 401);
  assert.equal((await app.start())?.authenticated, false);

  assert.equal((await app.send('POST', '/login', demoLogin)).status, 200);
  const customer = await app.start();
  assert.equal(customer?.authenticated, true);
  assert.equal(customer.email, demoLogin.email);

  await app.send('GET', '/logout');
  const next = await app.start();
  assert.equal(next?.authenticated, false);
  // Signing out leads to a new visitor, not back to the one from before the sign-in.
  assert.notEqual(next.id, visitor.id);
});

test('a sign-in reaches nobody else', async () => {
  const calls = api(createState());
  // Three apps on one server. The third is never started and so has no session to sign in with.
  const [ours, theirs, early] = [openApp(calls), openApp(calls), openApp(calls)];
  await ours.start();
  await theirs.start();
  assert.equal((await early.send('POST', '/login', demoLogin)).status, 400);
  await ours.send('POST', '/login', demoLogin);
  assert.equal((await theirs.start())?.authenticated, false);
  // An app that first appears after the sign-in must not end up in it either.
  assert.equal((await openApp(calls).start())?.authenticated, false);
});

test('a profile changes only in what customers may change', async () => {
  const app = openApp();
  await app.start();
  await app.send('POST', '/login', demoLogin);
  // The id and the roles are not the customer's to change and have to be ignored, not refused. The
  // null stands for a password field that was left empty.
  const answer = await app.send('PUT', '/customer/profile', {
    id: 1,
    roles: [{ type: 'SUPER_ADMIN' }],
    firstname: 'Oda',
    locale: 'en-GB',
    password: null,
    privacySettings: { allowTracking: false },
  });
  const changed = (await answer.json()) as User;
  assert.deepEqual([changed.firstname, changed.locale], ['Oda', 'en-GB']);
  assert.deepEqual(changed.roles, [{ type: 'REGISTERED' }]);
  assert.equal(changed.privacySettings?.allowTracking, false);
  // Only tracking was named in the request, so the newsletter keeps its consent.
  assert.equal(changed.privacySettings.sendNewsletter, true);

  await app.send('GET', '/logout');
  await app.start();
  // The old password still works, so the null has not replaced it.
  assert.equal((await app.send('POST', '/login', demoLogin)).status, 200);
});

test('a login link signs its owner in, who may then set a password', async () => {
  const app = openApp();
  await app.start();
  // The token is the same for every address here; the address decides who is signed in.
  const follow = (existentUserMail: string, clientToken = loginLinkToken.clientToken) =>
    app.send('POST', '/login/smoothlogin', { ...loginLinkToken, clientToken, existentUserMail });

  assert.equal((await follow(demoLogin.email, 'guessed')).status, 400);
  // The right token is not enough if no account has the address.
  assert.equal((await follow('nobody@lakmora.example')).status, 400);
  assert.equal((await app.start())?.authenticated, false);
  assert.equal((await follow(demoLogin.email)).status, 200);

  const login = { email: demoLogin.email, password: 'Lampenfieber2' };
  const names = { firstname: 'Ilva', lastname: 'Amselgrund' };
  // This works only because the link has signed the customer in, and because the address is that
  // of the account.
  assert.equal((await app.send('POST', '/register/registertokenuser', { ...names, ...login })).status, 204);
  await app.send('GET', '/logout');
  await app.start();
  assert.equal((await app.send('POST', '/login', login)).status, 200);
});

test('a deleted account signs nobody in, and its id is not given again', async () => {
  const calls = api(createState());
  const app = openApp(calls);
  await app.start();
  await app.send('POST', '/login', demoLogin);
  const customer = await app.start();

  assert.equal((await app.send('DELETE', '/customer/profile')).status, 204);
  // The session outlives the account and belongs to a visitor from now on.
  assert.equal((await app.start())?.authenticated, false);
  assert.equal((await app.send('POST', '/login', demoLogin)).status, 401);
  // The deleted account's id stays taken, so the next visitor has to get another one.
  assert.notEqual((await openApp(calls).start())?.id, customer?.id);
});
