/*
 * Checks registration from the first question about an address to the new customer's return with a
 * password. It covers the kinds of address that the sandbox tells apart, what a visitor takes
 * along into the new account, and the labels by which the app recognises a refusal. Each test
 * opens an app of its own and starts it first, so that there is a visitor who can register.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { TokenState, User } from '../../src/app/core/records/index.ts';
import { openApp } from '../testing/open-app.ts';
import { demoLogin, NEWCOMER } from './members.ts';

const names = { firstname: 'Oda', lastname: 'Wolkenried' };
/**
 * Differs from the demo password, so it also serves as the wrong one for the demo customer below.
 */
const password = 'Vorhangauf1';

test('an address tells how its owner signs in or registers', async () => {
  const app = openApp();
  await app.start();
  const kindOf = async (email: string) => {
    const answer = await app.read<TokenState>('GET', `/user/checkusertype?email=${email}&salesChannel=lk`);
    // The second value only tells whether a form for further details came along.
    return [answer.tokenState, !!answer.requiredCustomerValues];
  };
  assert.deepEqual(await kindOf(demoLogin.email), ['USEREXIST', false]);
  assert.deepEqual(await kindOf(NEWCOMER), ['TOKENUSER', false]);
  assert.deepEqual(await kindOf('oda@anderswo.example'), ['NEWUSER_PASSWORD', false]);
  assert.deepEqual(await kindOf('oda@genau.example'), ['NEWUSER_PASSWORD', true]);
  assert.deepEqual(await kindOf('oda@einfach.example'), ['NEWUSER', false]);

  assert.equal(
    (await app.send('POST', '/register/registersmooth', { ...names, email: 'oda@einfach.example' })).ok,
    true,
  );
  // The same address now belongs to an account without a password, so its owner signs in by link.
  assert.deepEqual(await kindOf('oda@einfach.example'), ['TOKENUSER', false]);
});

test('somebody new is signed in at once, and may come back with the password', async () => {
  const app = openApp();
  await app.start();
  // Chosen while still a visitor. The region has to come along into the new account, as is checked
  // below.
  await app.send('PUT', '/user/region?regionId=2');
  // The capital in the address is deliberate: the sign-in at the end writes it in lower case and
  // has to find the same account.
  const registration = {
    ...names,
    password,
    email: 'Oda@anderswo.example',
    privacySettings: { sendNewsletter: true },
  };
  assert.equal((await app.send('POST', '/register', registration)).status, 200);

  const user = await app.start();
  assert.equal(user?.authenticated, true);
  assert.equal(user.emailAddressConfirmed, false);
  assert.equal(user.regionId, 2);
  assert.equal(user.privacySettings?.sendNewsletter, true);
  // The request didn't mention tracking, so no consent may come of it.
  assert.equal(user.privacySettings.allowTracking, false);

  await app.send('GET', '/customer/confirmemail/sendlink');
  assert.equal((await app.read<User>('GET', '/customer/profile')).emailAddressConfirmed, true);

  await app.send('GET', '/logout');
  await app.start();
  // No label means that the sign-in was not refused.
  assert.equal(await app.refusal('POST', '/login', { email: 'oda@anderswo.example', password }), undefined);
});

test('a refused sign-in or registration names its reason', async () => {
  const app = openApp();
  await app.start();
  const login = (email: string, word = demoLogin.password) => ({
    email: `${email}@lakmora.example`,
    password: word,
  });
  // The domain asks for more details, which are left out here. With a valid password, the missing
  // phone number is therefore the first thing to be refused.
  const newcomer = { ...names, password, email: 'oda@genau.example' };
  // Each case breaks one rule, and what is checked earlier is in order. The last one, for example,
  // sends a phone number and a street so that the check gets as far as the postcode.
  const cases: [path: string, body: object, label: string | undefined][] = [
    ['/login', login('demo', password), 'UNAUTHORIZED'],
    ['/login', login('gesperrt'), 'ACCOUNT_BLOCKED'],
    ['/login', login('neu'), 'NO_PASSWORD_SET'],
    ['/login/sendpasswordreset', { email: 'niemand@lakmora.example' }, 'UNAUTHORIZED'],
    ['/register', { ...names, ...demoLogin }, 'EMAIL_IN_USE'],
    ['/register', { ...newcomer, password: 'kurz' }, 'VALIDATIONERROR'],
    ['/register', newcomer, 'MISSING_PHONE'],
    [
      '/register',
      { ...newcomer, phone: '1', address: { address1: 'Kai 1', city: 'Marenau' } },
      'MISSING_ZIP_CODE',
    ],
  ];
  for (const [path, body, label] of cases) {
    assert.equal(await app.refusal('POST', path, body), label, `${path} ${JSON.stringify(body)}`);
  }
  // None of the refusals may have signed the visitor in on the way.
  assert.equal((await app.start())?.authenticated, false);
});
