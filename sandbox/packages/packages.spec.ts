/*
 * Books packages of several evenings through the sandbox API, from choosing the people to the
 * tickets, and tries what can go wrong on the way. The helpers wrap the calls that change a
 * booking, and each gives back the whole reservation, from which the tests read statuses and
 * seats. A package can be paid for once the isBookable call has found it complete, and the order
 * is settled when the clock moves on. Several customers can be signed in at once, as their apps
 * share one state.
 */
import assert from 'node:assert/strict';
import { beforeEach, mock, test } from 'node:test';
import type {
  EventItem,
  OrderItem,
  Package,
  PackageReservation,
  PaymentInfo,
  PriceGroup,
  QueryResult,
  Seatplan,
  StartOrderResponse,
} from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { State } from '../server/state.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

/**
 * Milliseconds that take an order past its end, whether the payment succeeds or fails.
 */
const AN_ORDER = 5000;
/**
 * In the order in which the API lists the packages, which one of the tests compares.
 */
const [FIX, MEMBERS, DATES, SAME_DAY, BEST_SEATS, SOON, SOLD_OUT] = [11, 12, 13, 14, 15, 16, 17];
/** A date whose organiser is slow to confirm seats, and one whose organiser's ticket system is down. */
const [SLOW, DOWN] = ['93701', '92501'];

/**
 * Held apart from the app, so that further customers compete for the same seats.
 */
let state: State;
let app: ReturnType<typeof openApp>;

beforeEach(async () => {
  // The mock must be reset before it is enabled again, as enabling it twice throws.
  mock.timers.reset();
  mock.timers.enable({ apis: ['Date'], now: Date.now() });
  state = createState();
  app = await signIn(demoLogin.email);
});

/**
 * Opens an app of its own for each customer, so signing in a second one doesn't sign out the
 * first.
 */
async function signIn(email: string) {
  const other = openApp(api(state));
  await other.start();
  await other.send('POST', '/login', { ...demoLogin, email });
  return other;
}

/**
 * Without a step this reads the booking and begins one if there is none. The default app is looked
 * up at each call, so it is the one of the current test.
 */
const book = (packageId: number, step = '', by = app) =>
  by.read<PackageReservation>('GET', `/reservation/package/${packageId}${step}`);
const setPersons = (packageId: number, count: number, by = app) =>
  book(packageId, `/numberofpersons/update?numberOfUsers=${count}`, by);
const choose = (packageId: number, itemId: number, performanceId: string, by = app) =>
  book(packageId, `/packageitem/${itemId}/performance/update?performanceId=${performanceId}`, by);
/**
 * The seats sent replace those the evening had, and there should be one for each person.
 */
const takeSeats = (packageId: number, itemId: number, seats: object[], by = app) =>
  by.read<PackageReservation>(
    'POST',
    `/reservation/package/${packageId}/packageitem/${itemId}/seats/update`,
    {
      seats,
    },
  );

/**
 * Asks as the demo customer, whoever takes the seats later. The plan calls a seat's number id,
 * while the booking expects it as externalId.
 */
async function freeSeats(performanceId: string, packageId: number) {
  const { seats = [] } = await app.read<Seatplan>(
    'GET',
    `/seatplan/new/${performanceId}?packageId=${packageId}`,
  );
  return seats
    .filter(({ status }) => status === 'FREE')
    .map(({ id, sectorId, ticketCategoryId }) => ({ externalId: id, sectorId, ticketCategoryId }));
}

/**
 * Evenings that are chosen, in the order of the package, and not all that it offers. A package
 * with one chosen evening gives one status.
 */
const statuses = ({ selectedItems = [] }: PackageReservation) => selectedItems.map(({ status }) => status);
const seatIds = ({ selectedItems = [] }: PackageReservation) =>
  selectedItems.map(({ seatsWithPrices = [] }) => seatsWithPrices.map(({ seat }) => seat.id));

/**
 * The digits decide the outcome: 4242 is paid, 9002 fails but may be repeated, 9004 fails for
 * good. This only starts the order, so the caller has to move the clock to see the result.
 */
async function pay(digits = '4242'): Promise<StartOrderResponse> {
  const { reservation, reservationKey, currency } = await app.read<PaymentInfo>('GET', '/payment');
  return app.read('POST', '/booking/startorder', {
    reservationKey,
    currency,
    totalAmount: reservation.executedShoppingCartAmount,
    selectedCredits: [],
    paymentProcessingType: 'STRIPE_CREDITCARD',
    creditCardInfo: { pseudocardpan: `a-card-${digits}`, truncatedcardpan: digits, newCreditcard: true },
  });
}

/** Two people with seats for all three evenings. */
async function fillFixedPackage(): Promise<PackageReservation> {
  // The number of people comes first, because the seats of an evening have to match it.
  await setPersons(FIX, 2);
  for (const [itemId, performanceId] of [
    [111, '90101'],
    [112, '90901'],
    [113, '91005'],
  ] as const) {
    await takeSeats(FIX, itemId, (await freeSeats(performanceId, FIX)).slice(0, 2));
  }
  // This step also puts the complete package into the cart, without which there is nothing to pay
  // for.
  return book(FIX, '/isBookable');
}

test('a package leads from the people to a ticket for each evening', async () => {
  const begun = await book(FIX);
  // This package only counts its people, so there is no list of names. One with named people
  // begins with an empty list instead.
  assert.deepEqual([begun.numberOfPersons, begun.ticketAssignedPersons], [0, undefined]);
  // A fixed package has a single date for each item, so all three evenings are in the booking from
  // the start and lack only their seats.
  assert.deepEqual(statuses(begun), Array(3).fill('NO_SEATS_SELECTED'));
  assert.equal(await app.refusal('GET', '/payment'), 'EMPTYCART');

  const complete = await fillFixedPackage();
  assert.equal(complete.status, 'BOOKABLE');
  assert.deepEqual(statuses(complete), Array(3).fill('RESERVED_EXTERNAL'));
  const [tosca] = complete.selectedItems ?? [];
  const prices = await app.read<{ items: PriceGroup[] }>(
    'GET',
    `/pricing/clientpricelist/90101?packageId=11`,
  );
  const [{ seat, price }] = tosca.seatsWithPrices ?? [];
  // The price of a reserved seat must be the one that the price list of the package shows for the
  // seat's category.
  const listed = prices.items[0].ticketPrices.find((each) => each.ticketCategoryId === seat.ticketCategoryId);
  assert.deepEqual([prices.items.length, prices.items[0].id, listed?.price], [1, 1, price]);

  const { reservation, numberOfTickets } = await app.read<PaymentInfo>('GET', '/payment');
  const { executedShoppingCartAmount: total, shoppingCartAmount: regular } = reservation;
  // One line item for each of three evenings, and two people at three evenings make six tickets.
  assert.deepEqual(
    [reservation.bookingType, reservation.packageId, reservation.lineItems.length, numberOfTickets],
    ['PACKAGE', FIX, 3, 6],
  );
  // The package costs a fifth less. The tolerance leaves room for rounding: for a regular 100.00,
  // a total between 79.95 and 80.05 passes.
  assert.ok(reservation.showPriceDifference && Math.abs(total - regular * 0.8) < 0.05);

  const { orderId } = await pay();
  // Nobody can pay for it twice while the order runs.
  assert.equal(await app.refusal('GET', '/payment'), 'EMPTYCART');
  mock.timers.tick(AN_ORDER);
  const { items } = await app.read<QueryResult<OrderItem>>('GET', '/order/mytickets?archive=false&limit=100');
  // The customer may have tickets from other orders, so only those of this one are compared.
  const bought = items.filter((item) => item.orderId === orderId);
  assert.deepEqual(
    bought.map(({ eventItem, ticketCount }) => [eventItem.selectedPerformance?.id, ticketCount]),
    [
      ['90101', 2],
      ['90901', 2],
      ['91005', 2],
    ],
  );
  assert.equal(new Set(bought.map(({ id }) => id)).size, 3);
  // The second item is the evening 90901, which belongs to event 909.
  const one = await app.read<OrderItem>('GET', `/order/mytickets/${bought[1].id}`);
  assert.equal(one.eventItem.id, 909);

  // Once it is bought, the package can be begun again, with nobody in it and three evenings
  // without seats.
  const next = await book(FIX);
  assert.deepEqual([next.numberOfPersons, seatIds(next)], [0, [[], [], []]]);
  const left = await freeSeats('90101', FIX);
  assert.ok(left.every(({ externalId }) => externalId !== seat.id));
});

test('a payment that may be repeated gives the package back, any other its seats', async () => {
  const complete = await fillFixedPackage();
  // Not enough money.
  await pay('9002');
  // While the order runs, the package is out of the customer's hands and a new, empty booking is
  // shown. When the payment fails, the old one comes back with the same seats.
  assert.equal((await book(FIX)).numberOfPersons, 0);
  mock.timers.tick(AN_ORDER);
  assert.deepEqual(seatIds(await book(FIX)), seatIds(complete));

  // Pays again without another isBookable, so the package that came back is also in the cart
  // again.
  await pay('9004');
  mock.timers.tick(AN_ORDER);
  assert.deepEqual(seatIds(await book(FIX)), [[], [], []]);
  const free = (await freeSeats('90101', FIX)).map(({ externalId }) => externalId);
  // After a failure for good, the seats of the first evening are free for everybody, and the
  // booking is empty.
  assert.ok(seatIds(complete)[0].every((id) => free.includes(id)));
});

test('named people need a membership, their own consent, and no such package yet', async () => {
  const add = (name: string) => book(MEMBERS, `/user/add?email=${name}%40lakmora.example`);
  assert.deepEqual((await book(MEMBERS)).ticketAssignedPersons, []);
  // Adding demo twice counts once. With Runa removed and Tamo added, the list reads demo, mika,
  // elin, tamo, which is the order of the statuses below.
  for (const name of ['demo', 'mika', 'elin', 'runa', 'demo']) await add(name);
  await book(MEMBERS, '/user/remove?email=runa%40lakmora.example');
  const four = await add('tamo');
  assert.deepEqual(
    four.ticketAssignedPersons?.map(({ status, rejectReason }) => [status, rejectReason]),
    [
      ['APPROVED', undefined],
      ['APPROVED', undefined],
      ['PENDING', undefined],
      ['REJECTED', 'SUBSCRIPTIONSPECIALVALIDITY'],
    ],
  );
  const path = `/reservation/package/${MEMBERS}`;
  // Four is the limit, and people who are pending or rejected count towards it.
  assert.equal(await app.refusal('GET', `${path}/user/add?email=a%40b.example`), 'TOO_MANY_TICKETS');

  await choose(MEMBERS, 121, '92701');
  await choose(MEMBERS, 122, '91401');
  // Takes out the two who are not approved. Demo and Mika remain, hence two seats for each evening
  // below.
  for (const name of ['elin', 'tamo']) {
    assert.equal((await book(MEMBERS, '/isBookable')).status, 'INCOMPLETE');
    await book(MEMBERS, `/user/remove?email=${name}%40lakmora.example`);
  }
  await takeSeats(MEMBERS, 121, (await freeSeats('92701', MEMBERS)).slice(0, 2));
  await takeSeats(MEMBERS, 122, (await freeSeats('91401', MEMBERS)).slice(0, 2));
  // Changing the price category after the seats are taken leaves them in place, as the package is
  // bookable right after.
  await book(MEMBERS, '/ticketCategory/update?priceRuleGroupId=1203');
  assert.equal((await book(MEMBERS, '/isBookable')).status, 'BOOKABLE');
  const { reservation } = await app.read<PaymentInfo>('GET', '/payment');
  assert.equal(reservation.showPriceDifference, false);
  await pay();
  mock.timers.tick(AN_ORDER);
  // The order has used up the booking, so Mika is the first person of a new one, and is rejected
  // for having the package already.
  const [again] = (await add('mika')).ticketAssignedPersons ?? [];
  assert.deepEqual([again.status, again.rejectReason], ['REJECTED', 'DOUBLEBOOKING']);
});

test('best seats are dealt out for all, and confirmed as fast as the organiser can', async () => {
  await setPersons(BEST_SEATS, 2);
  await choose(BEST_SEATS, 151, SLOW);
  // Choosing dates doesn't bring seats yet; they are dealt out by the next call.
  assert.deepEqual(statuses(await choose(BEST_SEATS, 152, DOWN)), ['DEFAULT', 'DEFAULT']);
  const generate = () => book(BEST_SEATS, '/seats/generate');
  // The seats are held for the customer at once, but neither organiser has confirmed them yet.
  assert.deepEqual(statuses(await generate()), ['RESERVED_MV', 'RESERVED_MV']);
  // Calling again keeps the seats and asks the organisers once more. The slow one has confirmed by
  // the second call, while the other doesn't however often it is asked.
  for (let request = 0; request < 4; request++) {
    assert.deepEqual(statuses(await generate()), ['RESERVED_EXTERNAL', 'RESERVED_MV']);
  }
  assert.equal((await book(BEST_SEATS, '/isBookable')).status, 'INCOMPLETE');

  // Only four seats are left on this date.
  await choose(BEST_SEATS, 152, '91204');
  // The new date had no seats before, so there is nothing that the customer could have seen
  // change.
  assert.equal((await generate()).selectedItems?.[1].seatsChanged, false);
  assert.equal((await book(BEST_SEATS, '/isBookable')).status, 'BOOKABLE');
  // Raising the number of people gives up the seats of both evenings, as best seats are dealt out
  // for the whole group.
  assert.deepEqual(seatIds(await setPersons(BEST_SEATS, 5)), [[], []]);
  const five = await generate();
  // Four seats can't hold five people, so the second evening gets none instead of four. The first
  // is dealt out anew and has to be confirmed again.
  assert.deepEqual(statuses(five), ['RESERVED_MV', 'NOTENOUGHSEATS']);
  assert.deepEqual([five.selectedItems?.[0].seatsChanged, seatIds(five)[0].length], [true, 5]);
  assert.deepEqual(statuses(await setPersons(BEST_SEATS, 4)), ['DEFAULT', 'DEFAULT']);
  // Four people fit exactly. This organiser confirms at once, while the slow one is back at the
  // beginning.
  assert.deepEqual(statuses(await generate()), ['RESERVED_MV', 'RESERVED_EXTERNAL']);
});

test('a seat has one holder, and a customer one reservation for a date', async () => {
  const others = await signIn('mika@lakmora.example');
  // Three neighbours in the list are enough for two customers to want the middle one.
  const [first, second, third] = await freeSeats('90102', DATES);
  for (const by of [app, others]) {
    await setPersons(DATES, 2, by);
    await choose(DATES, 131, '90102', by);
  }
  assert.deepEqual(statuses(await takeSeats(DATES, 131, [first, second])), ['RESERVED_EXTERNAL']);
  // Only the second seat is taken, yet the third isn't given either: a request for seats is met as
  // a whole or not at all.
  const late = await takeSeats(DATES, 131, [second, third], others);
  assert.deepEqual([statuses(late), seatIds(late)], [['SEATS_NOT_AVAILABLE'], [[]]]);

  // Whoever comes along needs a seat, and whoever leaves gives the last one back.
  assert.deepEqual(statuses(await setPersons(DATES, 3)), ['NO_SEATS_SELECTED']);
  // Of the first and second seat the first stays. The second is free again, which is why the other
  // customer gets it on the next try.
  assert.deepEqual(seatIds(await setPersons(DATES, 1)), [[first.externalId]]);
  assert.deepEqual(statuses(await takeSeats(DATES, 131, [second, third], others)), ['RESERVED_EXTERNAL']);

  // A reservation outside the package for the same date takes the seats out of the package, even
  // though it names no seats itself.
  const reserve = { selected: { performanceId: 90102, seatReservations: [] }, uuid: 'any' };
  await app.send('POST', '/v2/reservation/performance/reserve', reserve);
  assert.deepEqual(statuses(await book(DATES)), ['SEATS_NOT_AVAILABLE']);

  // In a house without a plan, the box office finds the seats.
  await choose(DATES, 132, '91201');
  // The number 0 stands for no particular seat, and the category alone decides. This evening comes
  // second in the booking, hence the index 1 below.
  const numbered = await takeSeats(DATES, 132, [{ externalId: '0', ticketCategoryId: 170 }]);
  assert.deepEqual(
    [numbered.selectedItems?.[1].freeSeating, statuses(numbered)[1]],
    [true, 'RESERVED_EXTERNAL'],
  );
  // Seats belong to a date, so choosing another one for the same item drops them.
  assert.equal(seatIds(await choose(DATES, 132, '91203'))[1].length, 0);
});

test('two stages of one day are not to be had on two days', async () => {
  await setPersons(SAME_DAY, 1);
  // Chooses a date and takes its first free seat, which is enough for the one person in this
  // package.
  const go = async (itemId: number, performanceId: string) => {
    await choose(SAME_DAY, itemId, performanceId);
    await takeSeats(SAME_DAY, itemId, (await freeSeats(performanceId, SAME_DAY)).slice(0, 1));
  };
  await go(141, '91101');
  await go(142, '92702');
  // Both evenings have their seats, so what fails here is the rule that binds them to one day.
  assert.equal((await book(SAME_DAY, '/isBookable')).status, 'INVALID_DUE_TO_RESTRICTION');
  await go(142, SLOW);
  // The seats were picked by hand, but the slow organiser has to be asked a second time before it
  // confirms them.
  await book(SAME_DAY, '/seats/generate');
  assert.equal((await book(SAME_DAY, '/isBookable')).status, 'BOOKABLE');
});

test('a place offers its own evenings, whether they are listed or searched', async () => {
  const packages = await app.read<Package[]>(
    'GET',
    '/package?includeEvents=true&includePackageItemEvents=true',
  );
  assert.deepEqual(
    packages.map(({ id }) => id),
    [FIX, MEMBERS, DATES, SAME_DAY, BEST_SEATS, SOON, SOLD_OUT],
  );
  // The second package shows both ways of offering evenings: its first item lists six events, its
  // second names searches to run.
  const [listed, searched] = packages[1].packageItems;
  assert.deepEqual([listed.queryItems, searched.events, listed.events?.length], [undefined, undefined, 6]);
  // Runs each search as a page would. The first hit must be a date that the item accepts, or the
  // call to choose it would be refused.
  for (const { queryUri, queryData } of searched.queryItems ?? []) {
    const query = new URLSearchParams(
      Object.entries(queryData ?? {}).map(([key, value]) => [key, String(value)]),
    );
    const { items } = await app.read<QueryResult<EventItem>>('GET', `${queryUri}?${query}`);
    assert.ok(items.length > 0);
    const [{ selectedPerformance }] = items;
    const reservation = await choose(MEMBERS, 122, selectedPerformance?.id ?? '');
    // The search item is the only one chosen in this package, so its evening stands first.
    assert.equal(reservation.selectedItems?.[0].performance.selectedPerformance?.id, selectedPerformance?.id);
  }
  // Each of the four dates is an entry of its own, so none of them hints at more dates.
  const one = await app.read<QueryResult<EventItem>>('GET', '/package/item/131/event/901');
  assert.deepEqual(
    one.items.map((item) => [item.selectedPerformance?.id, item.morePerformancesAvailable]),
    ['90101', '90102', '90103', '90104'].map((id) => [id, undefined]),
  );
  for (const [eventId, expected] of [
    [901, [FIX, DATES]],
    [909, [FIX, MEMBERS]],
  ] as const) {
    const found = await app.read<Package[]>('GET', `/events/${eventId}/package`);
    assert.deepEqual(
      found.map(({ id }) => id),
      expected,
    );
  }
  // The event has more dates, but within the fixed package only the one that belongs to it is
  // relevant.
  const event = await app.read<EventItem>('GET', `/package/${FIX}/event/901?performanceinfo=true`);
  assert.deepEqual(
    event.relevantPerformances?.map(({ id }) => id),
    ['90101'],
  );
});

test('what doesn’t belong to a package is refused', async () => {
  const path = (packageId: number, step = '') => `/reservation/package/${packageId}${step}`;
  await setPersons(DATES, 1);
  // Prepares the INVALIDITEM case below, which asks for this same date in another item of the
  // package.
  await choose(MEMBERS, 122, '91001');
  // Most cases need the right kind of package: names can't be added where people are only counted,
  // and the other way round. Item 141 exists but belongs to another package, so it counts as not
  // found here.
  const cases: [label: string, path: string][] = [
    ['ENTITYNOTFOUND', path(10)],
    ['NOTBOOKABLE', path(SOON)],
    ['NOTBOOKABLE', path(SOLD_OUT)],
    ['VALIDATIONERROR', path(DATES, '/user/add?email=demo%40lakmora.example')],
    ['VALIDATIONERROR', path(MEMBERS, '/numberofpersons/update?numberOfUsers=1')],
    ['TOO_MANY_TICKETS', path(DATES, '/numberofpersons/update?numberOfUsers=7')],
    ['TOO_MANY_TICKETS', path(DATES, '/numberofpersons/update?numberOfUsers=-1')],
    ['ENTITYNOTFOUND', path(DATES, '/packageitem/141/performance/update?performanceId=91101')],
    ['ENTITYNOTFOUND', path(DATES, '/packageitem/131/performance/update?performanceId=91401')],
    ['INVALIDITEM', path(MEMBERS, '/packageitem/123/performance/update?performanceId=91001')],
    ['VALIDATIONERROR', path(FIX, '/packageitem/111/deselect')],
    // Sold out.
    ['ENTITYNOTFOUND', path(MEMBERS, '/ticketCategory/update?priceRuleGroupId=1202')],
  ];
  // The path is given as the message, so a failure tells which of the cases it was.
  for (const [label, call] of cases) assert.equal(await app.refusal('GET', call), label, call);

  const refusalOf = (seats: object[]) =>
    app.refusal('POST', path(DATES, '/packageitem/131/seats/update'), { seats });
  const [seat] = await freeSeats('90102', DATES);
  // The seat is free, but no date has been chosen for the item yet, so there is no evening to put
  // it into.
  assert.equal(await refusalOf([seat]), 'ENTITYNOTFOUND');
  await choose(DATES, 131, '90102');
  assert.equal(await refusalOf([seat, seat]), 'VALIDATIONERROR');
  // The last two are a seat that this date doesn't have, and the way of booking without a plan in
  // a house that has one.
  assert.equal(await refusalOf([{ ...seat, externalId: '990101' }]), 'ENTITYNOTFOUND');
  assert.equal(await refusalOf([{ externalId: '0', ticketCategoryId: 1 }]), 'ENTITYNOTFOUND');
  // Such a date can be chosen without a refusal, and the problem shows as the status of the
  // evening.
  assert.deepEqual(statuses(await choose(DATES, 131, '90103')), ['PERFORMANCENOTBOOKABLE']);

  const visitor = openApp(api(state));
  await visitor.start();
  assert.equal(await visitor.refusal('GET', path(FIX)), 'UNAUTHORIZED');
  // The sale of this package starts within 31 minutes of the state's creation. The refusal is
  // undefined when the call succeeds, so the package that was NOTBOOKABLE above is on sale now.
  mock.timers.tick(31 * 60_000);
  assert.equal(await app.refusal('GET', path(SOON)), undefined);
});
