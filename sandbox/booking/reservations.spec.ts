/*
 * Tests the reservation calls from outside, through the app's own requests. choose reads the seat
 * plan and builds a request from free seats, price only asks what it costs, and reserve also holds
 * the seats. The tests share one server state, so what one reserves is still reserved in those
 * after it. Most therefore work on performances of their own, or only ask for prices.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type {
  ApiError,
  PaymentInfo,
  PerformanceReservationResponse,
  SeatId,
  Seatplan,
  SeatReservation,
} from '../../src/app/core/records/index.ts';
import { demoLogin, NEWCOMER } from '../account/members.ts';
import { loginLinkToken } from '../account/sessions.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

const PATH = '/v2/reservation/performance';
type App = ReturnType<typeof openApp>;
type Choice = Partial<SeatReservation>;

/**
 * Created once for the whole file. A new test that reserves seats should take a performance whose
 * seats and reservations no other test counts on.
 */
const calls = api(createState());

/**
 * Only the e-mail address varies. The rest of the demo login is sent for other members as well.
 */
async function signIn(email = demoLogin.email) {
  const app = openApp(calls);
  await app.start();
  await app.send('POST', '/login', { ...demoLogin, email });
  return app;
}

/** Signs in somebody of whom only the name is known. */
async function signInByLink() {
  const app = openApp(calls);
  await app.start();
  await app.send('POST', '/login/smoothlogin', { existentUserMail: NEWCOMER, ...loginLinkToken });
  return app;
}

/** Free seats of the first category, one for each choice. */
async function choose(app: App, performanceId: string, choices: Choice[], quotaId?: number) {
  const plan = await app.read<Seatplan>(
    'GET',
    `/seatplan/new/${performanceId}${quotaId ? `?quotaId=${quotaId}` : ''}`,
  );
  // There must be at least as many free seats as choices, or reading free[index].id below throws
  // before any request is sent.
  const free = (plan.seats ?? []).filter(
    ({ status, ticketCategoryId }) => status === 'FREE' && ticketCategoryId % 10 === 0,
  );
  // The choice is spread last, so a test can override what the plan says, for example with an
  // externalId that doesn't exist.
  const seatReservations = choices.map((choice, index) => ({
    externalId: free[index].id,
    ticketCategoryId: free[index].ticketCategoryId,
    priceRuleGroupId: free[index].priceGroupId,
    ...choice,
  }));
  return { selected: { performanceId: Number(performanceId), quotaId, seatReservations }, uuid: 'a-request' };
}

const price = (app: App, body: object) =>
  app.read<PerformanceReservationResponse>('POST', `${PATH}/simulateprice`, body);
const reserve = (app: App, body: object) =>
  app.read<PerformanceReservationResponse>('POST', `${PATH}/reserve`, body);
const seatIds = ({ selected }: PerformanceReservationResponse): SeatId[] =>
  selected?.seatReservations.map(({ externalId }) => externalId) ?? [];

// The expected totals are written as sums, to show that the fee is added for each paid ticket and
// isn't reduced along with the price.
test('a ticket costs what its price group or promotion says, and the fee on top', async () => {
  const app = await signIn();
  const regular = 89;
  const fee = 1.5;
  // The gap seat adds nothing to 89 + 1.5 = 90.5. In the mixed case the second ticket costs 80
  // percent: 90.5 + 71.2 + 1.5 = 163.2. Two tickets at promotion 63 pay 89 together, but two fees,
  // which makes 92. The tickets of quota 72 cost 15 each with nothing on top.
  const cases: [choices: Choice[], total: number, quotaId?: number][] = [
    [[{}], regular + fee],
    [[{}, { gapSeat: true }], regular + fee],
    [[{ priceRuleGroupId: 2 }], regular * 0.75 + fee],
    [[{}, { priceRuleGroupId: 3 }], 163.2],
    [[{ promotionId: 61 }], regular / 2 + fee],
    [[{ promotionId: 63 }, { promotionId: 63 }], regular + 2 * fee],
    [[{}, {}], 2 * 15, 72],
  ];
  for (const [choices, total, quotaId] of cases) {
    const { selected, alternatives, uuid } = await price(app, await choose(app, '93101', choices, quotaId));
    const what = JSON.stringify(choices);
    assert.deepEqual([selected?.executedPriceBrutto, alternatives, uuid], [total, [], 'a-request'], what);
  }
});

test('a promotion that doesn’t hold says why, unless nobody has asked for it', async () => {
  const app = await signIn();
  // One expected reason for each ticket, in the order of the choices. Tickets without a promotion
  // have none, even if they are what makes the promotion fail for their neighbours. An undefined
  // reason doesn't prove that the promotion was applied, because priceTicket also drops a hidden
  // one silently.
  const cases: [performanceId: string, choices: Choice[], reasons: (string | undefined)[]][] = [
    ['93104', [{ promotionId: 63 }], ['TOO_FEW_TICKETS']],
    ['93104', [{ promotionId: 63 }, {}, {}], ['TOO_MANY_TICKETS', undefined, undefined]],
    [
      '93104',
      [{ promotionId: 63 }, { promotionId: 63 }, {}],
      ['TOO_MANY_TICKETS', 'TOO_MANY_TICKETS', undefined],
    ],
    ['93104', [{ promotionId: 68 }], ['TOO_MANY_PERFORMANCE_EXECUTIONS']],
    ['93104', [{ promotionId: 64 }], ['NO_TICKETS']],
    ['92701', [{ promotionId: 70, externalId: '10103' }], [undefined]],
    ['92701', [{ promotionId: 70, externalId: '10203' }], ['NO_TICKETS']],
    ['91001', [{ promotionId: 62 }], ['TOO_FEW_BASE_PROMO_TICKETS']],
    ['91001', [{ promotionId: 62 }, {}], [undefined, undefined]],
    ['93103', [{ promotionId: 69 }], [undefined]],
  ];
  for (const [performanceId, choices, reasons] of cases) {
    const { selected } = await price(app, await choose(app, performanceId, choices));
    assert.deepEqual(
      selected?.seatReservations.map(({ applicabilityFailReasons }) => applicabilityFailReasons?.[0]),
      reasons,
      JSON.stringify(choices),
    );
  }
});

test('three tickets are offered for less, once', async () => {
  const app = await signIn();
  // The third ticket starts in group 2, to show that a suggestion puts it back into the default
  // group, 1, before the promotion is applied.
  const { alternatives } = await price(app, await choose(app, '93103', [{}, {}, { priceRuleGroupId: 2 }]));
  assert.deepEqual(
    alternatives.map((offer) => [offer.executedPriceBrutto, offer.seatReservations[2].priceRuleGroupId]),
    [[184.5, 1]],
  );
  // The suggestion is sent back as the new selection. It is offered again at 184.5, which isn't
  // less than 184.5, so the list of alternatives is empty this time.
  const accepted = await price(app, { selected: alternatives[0], uuid: 'another' });
  assert.deepEqual([accepted.selected?.executedPriceBrutto, accepted.alternatives], [184.5, []]);
});

test('a seat belongs to whoever reserves it first, until it is given back', async () => {
  // Two customers of the same server, each with an app of their own.
  const [first, second] = [await signIn(), await signInByLink()];
  const wanted = await choose(first, '90101', [{}, {}]);
  // Asking for the price holds nothing, so the first customer can still reserve the same seats
  // afterwards.
  const [seatId] = seatIds(await price(second, wanted));
  await reserve(first, wanted);
  const refused = (await (await second.send('POST', `${PATH}/reserve`, wanted)).json()) as ApiError;
  assert.equal(refused.errorStatusLabel, 'SEATNOTAVAILABLE');
  // The refusal names the seats that are gone, here both, so that the app can tell the buyer which
  // ones to replace.
  assert.deepEqual(refused.attachedObject, { SEATNOTAVAILABLE: seatIds(await price(second, wanted)) });

  // A customer has one reservation for a date. Reserving a different seat replaces the earlier one
  // and frees its two seats for the second customer.
  await reserve(first, await choose(first, '90101', [{}]));
  assert.equal(await second.refusal('POST', `${PATH}/reserve`, wanted), undefined);
  assert.equal(seatIds(await second.read('GET', `${PATH}/90101`))[0], seatId);
});

test('the box office seats people who only say how many they are', async () => {
  const app = await signIn();
  const [{ ticketCategoryId }] = (await choose(app, '90104', [{}])).selected.seatReservations;
  // Ids of one or two digits are placeholders. They differ here, but their values don't matter for
  // the seats that are chosen.
  const places = ['0', '3'].map((externalId) => ({ externalId, ticketCategoryId, priceRuleGroupId: 1 }));
  const wanted = { selected: { performanceId: 90104, seatReservations: places }, uuid: 'a-request' };
  // A simulation leaves the placeholders as they are. Seats are chosen only when reserving.
  assert.deepEqual(seatIds(await price(app, wanted)), ['0', '3']);
  const seats = seatIds(await reserve(app, wanted));
  assert.equal(new Set(seats).size, 2);
  // Reading the reservation again must give the same seats, and not choose new ones.
  assert.deepEqual(seatIds(await app.read('GET', `${PATH}/90104?bestSeat=true`)), seats);

  const { numberOfTickets, reservation, eventInfo } = await app.read<PaymentInfo>(
    'GET',
    `${PATH}/90104/isbookable`,
  );
  assert.deepEqual(
    [numberOfTickets, reservation.executedShoppingCartAmount, eventInfo?.selectedPerformance?.id],
    [2, 300, '90104'],
  );
});

test('a named ticket is for somebody who has agreed, and who is a member where that counts', async () => {
  const app = await signIn();
  const isBookable = (id: string) => app.refusal('GET', `${PATH}/${id}/isbookable`);
  // What is expected for each ticket holder: the state of their agreement, the first name that the
  // buyer gets to see, and the refusal at payment. Somebody who hasn't answered yet is shown
  // without a name.
  const cases = [
    { userEmail: demoLogin.email, status: 'APPROVED', firstname: 'Ilva', refusal: undefined },
    { userEmail: 'mika@lakmora.example', status: 'APPROVED', firstname: 'Mika', refusal: undefined },
    {
      userEmail: 'runa@lakmora.example',
      status: 'REJECTED',
      firstname: 'Runa',
      refusal: 'USER_IS_MISSING_SUBSCRIPTION',
    },
    {
      userEmail: NEWCOMER,
      status: 'PENDING',
      firstname: undefined,
      refusal: 'USER_IS_MISSING_SUBSCRIPTION',
    },
  ];
  // All four rounds use the same evening, and each reservation takes the place of the one before.
  // Reserving succeeds even for a holder who doesn't qualify, and only isbookable refuses.
  for (const { userEmail, status, firstname, refusal } of cases) {
    const wanted = await choose(app, '93402', [{ promotionId: 81, assignedUser: { userEmail } }]);
    const [{ assignedUser }] = (await reserve(app, wanted)).selected!.seatReservations;
    assert.deepEqual([assignedUser?.status, assignedUser?.user?.firstname], [status, firstname], userEmail);
    assert.equal(await isBookable('93402'), refusal, userEmail);
  }

  // This evening wants a contact on the ticket. As above, its absence doesn't stop the
  // reservation, only the payment.
  await reserve(app, await choose(app, '93401', [{}]));
  assert.equal(await isBookable('93401'), 'CONTACT_MISSING');
  await reserve(app, await choose(app, '93401', [{ contact: { id: 301 } }]));
  assert.equal(await isBookable('93401'), undefined);
});

test('each order that can’t be taken is refused with its reason', async () => {
  const [member, newcomer] = [await signIn(), await signInByLink()];
  const unconfirmed = await signIn('unbestaetigt@lakmora.example');
  // Gives the label of the refusal, or undefined if the seats could be reserved.
  const post = async (app: App, performanceId: string, choices: Choice[]) =>
    app.refusal('POST', `${PATH}/reserve`, await choose(app, performanceId, choices));

  assert.equal(await post(member, '93302', Array<Choice>(7).fill({})), 'TOO_MANY_TICKETS');
  assert.equal(await post(member, '93302', [{ externalId: 'nowhere' }]), 'ENTITYNOTFOUND');
  assert.equal(await post(member, '93302', [{ promotionId: 999 }]), 'ENTITYNOTFOUND');
  assert.equal(await post(unconfirmed, '93302', [{}]), 'REQUIRED_EMAILVERIFICATION_MISSING');
  // The orders for this evening were all refused, so the member has nothing there to pay for.
  assert.equal(await member.refusal('GET', `${PATH}/93302/isbookable`), 'INVALIDRESERVATION');
  // The missing promotion is no obstacle to holding a seat, and is noticed only at payment.
  await reserve(member, await choose(member, '93101', [{}]));
  assert.equal(await member.refusal('GET', `${PATH}/93101/isbookable`), 'REQUIRED_PROMOTION_MISSING');

  // An evening that is over, one that goes on sale later, also to members, and one that only members can book yet.
  for (const id of ['91702', '90301', '90402']) {
    assert.equal(await post(member, id, [{}]), 'NOTBOOKABLE', id);
  }
  // The same evening for both: it is on sale to members already, but not to the newcomer.
  assert.equal(await post(newcomer, '90401', [{}]), 'NOTBOOKABLE');
  assert.equal(await post(member, '90401', [{}]), undefined);

  // A missing membership isn't an error response. The answer has the prices, the reason, and the
  // memberships that would help.
  const forMembers = await reserve(member, await choose(member, '90501', [{}]));
  assert.deepEqual(
    [forMembers.selected?.errors, forMembers.requiredSubscriptionOptions?.map(({ id }) => id)],
    [['SUBSCRIPTION_REQUIRED'], [11]],
  );

  // The reservation stays as it is between the two questions. Only the completed profile turns the
  // refusal into a yes.
  await reserve(newcomer, await choose(newcomer, '93301', [{}]));
  const isBookable = () => newcomer.refusal('GET', `${PATH}/93301/isbookable`);
  assert.equal(await isBookable(), 'MISSING_REQUIRED_CUSTOMER_VALUES');
  const address = { address1: 'Schilfgasse 3', zipCode: '7140', city: 'Marenau' };
  await newcomer.send('PUT', '/customer/profile', { phone: '+43 2167 555 0199', address });
  assert.equal(await isBookable(), undefined);
});
