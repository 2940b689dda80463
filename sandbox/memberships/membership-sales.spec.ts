/*
 * Plays customers who buy memberships from the sandbox, and reads back through its API what they
 * hold afterwards. A purchase reads a quote, starts an order for exactly that quote, approves the
 * payment and then moves the clock, because the order is settled only by the passing of time. The
 * tests compare memberships as short texts that join the state to the months left. Each test has
 * an app of its own and a clock that stands still until it is moved.
 */
import assert from 'node:assert/strict';
import { beforeEach, mock, test } from 'node:test';
import { DateTime } from 'luxon';
import type {
  EventItem,
  OrderRequest,
  PaymentInfo,
  QueryResult,
  UserSubscription,
} from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from '../testing/open-app.ts';

/**
 * Milliseconds to move the clock after an approved payment, so that the order has gone through
 * when the test reads on.
 */
const AN_ORDER = 5000;
const donation = { contributionOptionId: 85, amount: 40, customData: '{}', salesChannelKey: 'lk' };

let app: ReturnType<typeof openApp>;

beforeEach(async () => {
  // Enabling mocked timers a second time throws, so the mock of the test before has to go first.
  mock.timers.reset();
  // Only Date is mocked, so real timers and promises go on as usual. Without a start value the
  // clock would begin in 1970.
  mock.timers.enable({ apis: ['Date'], now: Date.now() });
  app = openApp();
  await app.start();
});

const buy = (performanceId: string) => payFor(`/v2/reservation/performance/simple/${performanceId}`);

/** Pays for the cart that the call to this path answers with. */
async function payFor(path: string): Promise<void> {
  // With buy, reading this path also puts the membership into the cart; with /payment, the cart
  // must have been filled before.
  const { currency, reservation, reservationKey } = await app.read<PaymentInfo>('GET', path);
  const request: OrderRequest = {
    totalAmount: reservation.executedShoppingCartAmount,
    currency,
    paymentProcessingType: PaymentProcessingType.PaypalImmediateCapture,
    selectedCredits: [],
    reservationKey,
  };
  const { externalTransactionId } = await app.read<{ externalTransactionId: string }>(
    'POST',
    '/booking/startorder',
    request,
  );
  await app.send('POST', `/paypal/approve/${externalTransactionId}`);
  mock.timers.tick(AN_ORDER);
}

/** "ACTIVE for 12 months" */
async function standing(id: number): Promise<string | undefined> {
  const mine = await app.read<UserSubscription[]>('GET', '/subscriptions/my');
  const membership = mine.find((each) => each.id === id)?.subscriptionMembership;
  if (!membership) return undefined;
  const end = DateTime.fromISO(membership.validUntil ?? '');
  // Rounds down, so 12.0 months and 12.9 both read as 12, while an end that passed a few days ago,
  // at about -0.2 months, reads as -1.
  return `${membership.subscriptionState} for ${Math.floor(end.diffNow('months').months)} months`;
}

test('a bought membership lasts a year, and one more when it is renewed', async () => {
  await app.send('POST', '/login', demoLogin);
  const tickets = async () =>
    (await app.read<QueryResult<object>>('GET', '/order/mytickets?archive=false&limit=50')).items.length;
  const ticketsBefore = await tickets();
  assert.equal(await standing(13), 'INACTIVE for -1 months');
  // The second round shows that a renewal counts from the end of the running year and not from
  // today, or it would read 12 again.
  for (const expected of ['ACTIVE for 12 months', 'ACTIVE for 24 months']) {
    await buy('94001');
    assert.equal(await standing(13), expected);
  }
  assert.equal(await tickets(), ticketsBefore);
});

test('a membership that has been paid is not sold again to a page that still shows it', async () => {
  await app.send('POST', '/login', demoLogin);
  await buy('94001');
  assert.equal(await app.refusal('GET', '/payment'), 'EMPTYCART');
  // It has no seats to ask about.
  assert.equal(await app.refusal('GET', '/v2/reservation/performance/94001/isbookable'), 'ENTITYNOTFOUND');
});

test('whoever holds all that a membership requires holds that one too', async () => {
  await app.send('POST', '/login', demoLogin);
  // Gives undefined if the quota isn't listed, so comparing with false also proves that it is
  // there.
  const friendsSeats = async () => {
    const { selectedPerformance } = await app.read<EventItem>('GET', '/events/919');
    return selectedPerformance?.quotas?.find(({ id }) => id === 71)?.eligible;
  };
  assert.deepEqual([await standing(12), await friendsSeats()], ['INACTIVE for -1 months', false]);
  // Nobody buys membership 12 here. The purchase renews 13, and 12 becomes active along with it,
  // as do the seats for its holders.
  await buy('94001');
  // Until the first of the two ends.
  assert.deepEqual([await standing(12), await friendsSeats()], [await standing(10), true]);

  // The same purchase by somebody else brings no membership 12, so buying 94001 isn't enough by
  // itself.
  await app.send('POST', '/login', { ...demoLogin, email: 'runa@lakmora.example' });
  await buy('94001');
  assert.equal(await standing(12), undefined);
});

test('a membership may be paid like a donation', async () => {
  await app.send('POST', '/login', demoLogin);
  // Undefined means that there is no membership at all, unlike the lapsed ones above that read as
  // INACTIVE.
  assert.deepEqual([await standing(15), await standing(16)], [undefined, undefined]);
  await app.send('PUT', '/cart/contributions', donation);
  // The donation is in the cart already, so this pays for the cart as it is instead of calling a
  // path that fills it.
  await payFor('/payment');
  assert.equal(await standing(15), 'ACTIVE for 12 months');
  // Membership 16 comes along with 15 but ends with 10, so it needn't last the whole year that was
  // paid for.
  assert.equal(await standing(16), await standing(10));
});

test('a membership for members is sold to nobody else', async () => {
  await app.send('POST', '/login', demoLogin);
  const { selectedPerformance } = await app.read<EventItem>('GET', '/events/941');
  const required = selectedPerformance?.requiredSubscriptionOptionRests?.map(
    ({ subscription }) => subscription.id,
  );
  // The event itself names the membership that is needed, so a page can tell before the
  // reservation is refused.
  assert.deepEqual(required, [11]);
  assert.equal(
    await app.refusal('GET', '/v2/reservation/performance/simple/94101'),
    'USER_IS_MISSING_SUBSCRIPTION',
  );
});
