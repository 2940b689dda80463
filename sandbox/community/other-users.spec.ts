/*
 * Checks how a signed-in customer looks up other people by e-mail address and opens accounts for
 * them. Each test calls signIn, which builds new state, signs the demo member in and collects
 * outgoing mail in an array, so nothing carries over from one test to the next. The lookups use
 * whichever session the app holds at that moment, so the same check answers for another person
 * after a change of login.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { OtherUserTypeInfo, User } from '../../src/app/core/records/index.ts';
import { demoLogin, NEWCOMER } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { Mail } from '../server/mail.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

const oda = { email: 'Oda@anderswo.example', firstname: 'Oda', lastname: 'Wolkenried' };

async function signIn() {
  const mails: Mail[] = [];
  const app = openApp(api(createState((mail) => mails.push(mail))));
  await app.start();
  await app.send('POST', '/login', demoLogin);
  const check = async (email: string) =>
    app.read<OtherUserTypeInfo>('GET', `/user/checkotherusertype?email=${email}&salesChannel=lk`);
  return { ...app, check, mails };
}

test('an address tells whether its owner can be booked for, and the name only to friends', async () => {
  const { check } = await signIn();
  // The choir address has no account here, yet counts as existing and can't be asked. Oda's is
  // unknown, so she is new and can be asked.
  const cases: [email: string, status: string, hasPermission: boolean, canAsk: boolean, name: string][] = [
    ['mika@lakmora.example', 'USEREXIST', true, true, 'Mika'],
    ['elin@lakmora.example', 'USEREXIST', false, true, ''],
    [NEWCOMER, 'TOKENUSER', false, true, ''],
    [demoLogin.email, 'USEREXIST', true, true, 'Ilva'],
    ['alt@chor.example', 'USEREXIST', false, false, ''],
    [oda.email, 'NEWUSER', false, true, ''],
  ];
  for (const [email, ...expected] of cases) {
    const { status, hasPermission, permissionRequestPossible, user } = await check(email);
    // Strangers come without a user, and people who are not friends come without a first name.
    // Both end up as an empty string here.
    const answer = [status, hasPermission, permissionRequestPossible, user?.firstname ?? ''];
    assert.deepEqual(answer, expected, email);
  }
});

test('whoever is registered by a customer signs in by link, and has agreed to that customer alone', async () => {
  const { check, mails, ...app } = await signIn();
  const { user } = await app.read<{ user: User }>('POST', '/register/otheruser', oda);
  assert.equal(user.email, 'oda@anderswo.example');
  assert.equal((await check(oda.email)).hasPermission, true);

  await app.send('GET', '/logout');
  await app.start();
  // The mailed link carries in its query all that the login needs, so no password is involved.
  const link = new URLSearchParams(mails[0].link!.split('?')[1]);
  const guest = await app.read<User>('POST', '/login/smoothlogin', {
    existentUserMail: link.get('email'),
    secureToken: link.get('token'),
    clientToken: link.get('clienttoken'),
  });
  assert.equal(guest.id, user.id);
  assert.equal(guest.privacySettings?.sendNewsletter, false);
  // Mika is a friend of the customer who registered Oda, but friendship does not pass on to her.
  assert.equal((await check('mika@lakmora.example')).hasPermission, false);
});

test('nobody is registered twice, or by a visitor', async () => {
  const app = await signIn();
  const refusal = (email: string) => app.refusal('POST', '/register/otheruser', { ...oda, email });
  // Upper case must not get round the check for an existing account.
  assert.equal(await refusal(NEWCOMER.toUpperCase()), 'EMAIL_IN_USE');
  assert.equal(await refusal('alt@chor.example'), 'EMAIL_IN_USE');
  assert.equal(await refusal('oda'), 'VALIDATIONERROR');
  await app.send('GET', '/logout');
  await app.start();
  // The address is valid and free, so only the missing login can be the reason for the refusal.
  assert.equal(await refusal(oda.email), 'UNAUTHORIZED');
  assert.equal(await app.refusal('GET', `/user/checkotherusertype?email=${NEWCOMER}`), 'UNAUTHORIZED');
});
