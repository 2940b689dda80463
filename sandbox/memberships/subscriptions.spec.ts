/*
 * Tests how people ask for memberships, with proofs, without any, or on the page of an
 * association, and what becomes of their requests. A request is answered at once, but most
 * outcomes show only after the clock has moved on by the length of a check. The helpers read the
 * shared userId at the moment of the call, so a test changes the person it asks for by assigning
 * that variable. The app, further apps and the association's page work on the same state, which is
 * new for each test.
 */
import assert from 'node:assert/strict';
import { beforeEach, mock, test } from 'node:test';
import { DateTime } from 'luxon';
import type { IdDocument, Subscription, UserSubscription } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { membership, nightOwls, under27 } from '../season/memberships.ts';
import { identityCard, trainingCertificate, youthCard } from '../season/proofs.ts';
import { timeZone } from '../season/regions.ts';
import { api } from '../server/api.ts';
import type { State } from '../server/state.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { theatreSocietyPages } from './theatre-society.ts';

/**
 * Milliseconds after which a check that was started has come to its result.
 */
const A_CHECK = 3000;

let state: State;
let calls: ReturnType<typeof api>;
let app: ReturnType<typeof openApp>;
/**
 * The person whom requests are about, who need not be the customer signed in to the app.
 */
let userId: number;

beforeEach(async () => {
  // Mocked timers can't be enabled twice, so those of the test before are reset first.
  mock.timers.reset();
  mock.timers.enable({ apis: ['Date'], now: Date.now() });
  state = createState();
  calls = api(state);
  app = openApp(calls);
  userId = await signIn('/login', demoLogin);
});

/**
 * The answer to the POST isn't used: starting the app once more tells who is signed in now. An id
 * of 0 means that nobody is.
 */
async function signIn(path: string, body: object): Promise<number> {
  await app.start();
  await app.send('POST', path, body);
  return (await app.start())?.id ?? 0;
}

/**
 * Registering signs the new customer in as well, so the app changes hands. The domain of the
 * address matters: one at treu.example is found among the members of old.
 */
const asCustomer = (email: string) =>
  signIn('/register/registersmooth', { email, firstname: 'Oda', lastname: 'Wolkenried' });

const code = (value: string): IdDocument[] => [{ documentTypeId: youthCard.id, key: 'QR_CODE', value }];
/**
 * The place in the list decides the side: the first image is the front, the second the back. A
 * third would have no key.
 */
const photos = (...images: string[]) =>
  images.map((base64Image, index): IdDocument => ({
    documentTypeId: identityCard.id,
    key: ['IDFRONT', 'IDBACK'][index],
    base64Image,
  }));
/**
 * Makes one document for each field, all of the same type. The birthday is today's date the given
 * number of years ago, so certificate(27) belongs to somebody who turns 27 today.
 */
const certificate = (age: number): IdDocument[] =>
  Object.entries({
    school: 'Tischlerei Moosberg',
    certificateNumber: '12',
    dateOfBirth: DateTime.now().minus({ years: age }).toISODate(),
  }).map(([key, value]) => ({ documentTypeId: trainingCertificate.id, key, value }));

/**
 * Method arguments for read and refusal alike, as a fixed pair that can be spread. The body takes
 * userId as it is now, so assign it before calling.
 */
const about = (idDocs: IdDocument[], subscriptionId = under27.id) =>
  ['/subscriptions', { subscriptionId, idDocs, userId, channelKey: 'lk' }] as const;
const request = (...args: Parameters<typeof about>) => app.read<UserSubscription>('POST', ...about(...args));
const refusalOf = (...args: Parameters<typeof about>) => app.refusal('POST', ...about(...args));
const look = () =>
  app.read<UserSubscription>('GET', `/subscriptions/${under27.id}?userId=${userId}&channel=lk`);

test('a membership ends with a day of the venues, wherever the sandbox runs', async () => {
  const mine = await app.read<UserSubscription[]>('GET', '/subscriptions/my');
  const end = mine.find(({ id }) => id === membership.id)?.subscriptionMembership?.validUntil ?? '';
  // The zone must be given, as luxon would otherwise show the time where the test runs, and 23:59
  // would hold only in the zone of the venues.
  assert.equal(DateTime.fromISO(end, { zone: timeZone }).toFormat('HH:mm'), '23:59');
});

test('a request is checked for some seconds, and what it holds decides the rest', async () => {
  // What is sent, the state after the check, and the reason, which must be absent where none is
  // given. The two certificates mark the limit: 26 is young enough, 27 is not.
  const cases: [documents: IdDocument[], state: string, reason?: string][] = [
    [code('JK 7001'), 'PENDING_MANUAL', 'DOCNOTIDENTIFIED'],
    [code('JK 7002'), 'FAILED', 'NONAMEMATCH'],
    [code('JK 7003'), 'REJECTED', 'DOCUSEDTWICE'],
    [code('JK 7005'), 'PENDING'],
    [code('JK 1234'), 'ACTIVE'],
    [photos('/9j/4AAQ', '/9j/4AAQ'), 'ACTIVE'],
    [certificate(26), 'ACTIVE'],
    [certificate(27), 'REJECTED', 'TOOOLD'],
  ];
  // Each case has a new customer, so that neither a membership won nor a request failed in an
  // earlier case counts in a later one.
  for (const [index, [documents, state, reason]] of cases.entries()) {
    userId = await asCustomer(`oda${index}@einfach.example`);
    assert.equal((await request(documents)).subscriptionMembership?.subscriptionState, 'PENDING');
    // Looking early must not bring the result forward; only the clock does.
    assert.equal((await look()).subscriptionMembership?.subscriptionState, 'PENDING');
    mock.timers.tick(A_CHECK);
    const { subscriptionMembership } = await look();
    // JK 7005 still reads PENDING here, so the end of a check need not be a decision.
    assert.equal(subscriptionMembership?.subscriptionState, state);
    assert.equal(subscriptionMembership.failReason, reason);
  }
});

test('bad proofs, members and people who have failed too often are turned away', async () => {
  // The identity card needs both sides. Two images don't do either if they begin differently, as
  // the next case shows.
  assert.equal(await refusalOf(photos('/9j/4AAQ')), 'VALIDATIONERROR');
  assert.equal(await refusalOf(photos('/9j/4AAQ', 'iVBORw0K')), 'VALIDATIONERROR');
  assert.equal(await refusalOf(code('  ')), 'VALIDATIONERROR');
  // This code wins the membership under27 elsewhere in these tests, but it proves nothing for
  // another one.
  assert.equal(await refusalOf(code('JK 1234'), membership.id), 'VALIDATIONERROR');
  assert.equal(
    await refusalOf([{ documentTypeId: 1, key: 'invitationNumber', value: '7' }], 10),
    'ALREADACTIVE',
  );
  // Two failures leave room for another request, the third uses up the last. After that even a
  // code that would pass is refused.
  for (const isExhausted of [false, false, true]) {
    await request(code('JK 7002'));
    mock.timers.tick(A_CHECK);
    assert.equal((await look()).requestAmountExhausted, isExhausted);
  }
  assert.equal(await refusalOf(code('JK 1234')), 'TOOMANYREQUEST');
});

test('a request without a proof finds the members of old', async () => {
  assert.equal((await request([])).subscriptionMembership?.subscriptionState, 'PENDING_MANUAL');
  // The answer speaks of a manual check, yet nothing is kept on the account, so a later look finds
  // no membership.
  assert.equal((await look()).subscriptionMembership, undefined);
  userId = await asCustomer('oda@treu.example');
  // No tick is needed here: this request is decided in its own answer.
  assert.equal((await request([])).subscriptionMembership?.subscriptionState, 'ACTIVE');
});

test('whoever joins an association on its own page is a member here a little later', async () => {
  const offers = await app.read<Subscription[]>('GET', '/subscriptions/client');
  const steps = offers.find(({ id }) => id === nightOwls.id)?.requiredSubscriptions ?? [];
  // The link is a whole address because the call completes it with the address of the request. It
  // belongs to the last of the required steps.
  assert.match(steps.at(-1)?.externalSignUpLink ?? '', /^http:.*\/www\/theatre-society$/);

  const standing = async () => {
    const mine = await app.read<UserSubscription[]>('GET', '/subscriptions/my');
    return mine.find(({ id }) => id === nightOwls.id)?.subscriptionMembership?.subscriptionState;
  };
  // Hono answers this request directly, without a server. The pages get the same state as the app,
  // which is how the app hears of the new member.
  const join = (email: string) =>
    theatreSocietyPages(state).request('/', { method: 'POST', body: new URLSearchParams({ email }) });
  await join('nobody@lakmora.example');
  assert.equal(await standing(), undefined);
  await join(demoLogin.email);
  assert.equal(await standing(), 'PENDING');
  mock.timers.tick(A_CHECK);
  assert.equal(await standing(), 'ACTIVE');
  await join(demoLogin.email);
  // Joining again must not start a new check, which would turn ACTIVE back into PENDING.
  assert.equal(await standing(), 'ACTIVE');
});

test('customers sign up friends, and learn of nobody else', async () => {
  // Both sign in through apps of their own, so the demo customer stays signed in to the shared
  // one. Promise.all keeps the order, so the first id is Runa's.
  const [friend, stranger] = await Promise.all(
    ['runa@lakmora.example', 'elin@lakmora.example'].map(async (email) => {
      const theirs = openApp(calls);
      await theirs.start();
      await theirs.send('POST', '/login', { ...demoLogin, email });
      return (await theirs.start())?.id ?? 0;
    }),
  );
  // Elin has an account and still gets the same label as the bare number, so the refusal doesn't
  // give away who is a customer.
  for (const id of [stranger, 77]) {
    userId = id;
    assert.equal(await refusalOf(code('JK 1234')), 'ACCESS_DENIED');
  }
  userId = friend;
  await request(code('JK 1234'));
  mock.timers.tick(A_CHECK);
  assert.equal((await look()).subscriptionMembership?.subscriptionState, 'ACTIVE');
});
