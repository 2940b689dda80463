/*
 * Tests the tickets that the demo customer has from the start: their dates, their seats, and what
 * can be done with them. Each test signs in through the API and reads the tickets page by page.
 * The clock is replaced where the dates matter, and a state or a set of calls is shared where two
 * sides must see the same data.
 */
import assert from 'node:assert/strict';
import { afterEach, mock, test } from 'node:test';
import type { OrderItem, QueryResult, TicketShareables } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { findDate } from '../catalogue/events.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { seatsOf } from './seats.ts';

const HOUR = 3_600_000;

// Gives back the real clock even when a test fails halfway, so that the next one doesn't run at a
// made-up time.
afterEach(() => mock.timers.reset());

/**
 * Without calls, each sign-in gets a fresh state. Passing the calls of an earlier one puts a
 * second person into the same sandbox. The archive flag of pageOf chooses between past tickets and
 * those to come.
 */
async function signIn(email = demoLogin.email, calls = api(createState())) {
  const app = openApp(calls);
  await app.start();
  await app.send('POST', '/login', { ...demoLogin, email });
  const pageOf = async (archive: boolean, offset = 0) =>
    (
      await app.read<QueryResult<OrderItem>>(
        'GET',
        `/order/mytickets?archive=${archive}&offset=${offset}&limit=10`,
      )
    ).items;
  return { app, calls, pageOf };
}

const ticketPath = ({ eventItem, partnerOrderId, tickets }: OrderItem) =>
  `/order/external/${eventItem.basicEventInfo.partnerId}/${partnerOrderId}/${tickets[0].ticketId}`;

test('whenever the sandbox starts, there are two pages of tickets to come and two of past ones', async () => {
  const known = new Set<string>();
  // Awkward moments to start: just after midnight at New Year, ten minutes before the clocks go
  // forward, and one second before a full hour in summer.
  for (const start of [
    '2027-01-01T00:10:00+01:00',
    '2027-03-28T01:50:00+01:00',
    '2027-07-26T19:59:59+02:00',
  ]) {
    const now = Date.parse(start);
    // The mocked clock can't be enabled twice, so that of the previous round has to go first.
    mock.timers.reset();
    // Only Date is replaced. Timers go on running, so requests that wait for one still finish.
    mock.timers.enable({ apis: ['Date'], now });
    const { pageOf } = await signIn();
    const lists = [];
    for (const archive of [false, true]) {
      lists.push([await pageOf(archive), await pageOf(archive, 10), await pageOf(archive, 20)]);
    }
    // 15 tickets to come and 12 past ones. The third page is read to show that nothing follows.
    assert.deepEqual(
      lists.map((pages) => pages.map(({ length }) => length)),
      [
        [10, 5, 0],
        [10, 2, 0],
      ],
    );
    const [current, past] = lists.map((pages) => pages.flat());
    const ids = [...current, ...past].map(({ id }) => id);
    assert.equal(new Set(ids).size, ids.length);
    // Sorted, because tickets may change places between the starts. The set stays at one entry
    // only if all three starts give the same ids.
    known.add(ids.sort().join());

    const hoursAhead = ({ eventItem }: OrderItem) =>
      (Date.parse(eventItem.selectedPerformance?.date ?? '') - now) / HOUR;
    const [first, ...others] = current.map(hoursAhead);
    assert.ok(first > 0.5 && first <= 2, `the next evening begins in ${first} hours`);
    // Strictly ascending, so no two evenings begin at the same time. The first of the others has
    // no predecessor in its list and is compared with the next evening.
    assert.ok(others.every((hours, index) => hours > (others[index - 1] ?? first)));
    // Past evenings run backwards from the latest, which has to lie before now, hence the 0.
    assert.ok(past.map(hoursAhead).every((hours, index, all) => hours < (all[index - 1] ?? 0)));
  }
  assert.equal(known.size, 1, 'the order numbers have changed');
});

test('the seats of the tickets are taken, unless they were cancelled', async () => {
  const state = createState();
  const { pageOf } = await signIn(undefined, api(state));
  for (const { eventItem, tickets } of [...(await pageOf(false)), ...(await pageOf(false, 10))]) {
    const date = findDate(state, eventItem.selectedPerformance?.id ?? '');
    const holders = state.seats.get(date.id);
    const seats = seatsOf(state, date, { language: 'de' });
    for (const { cancelled, sectionName, row = '-', seat: number, ticketId } of tickets) {
      // A ticket names its seat only by sector, row and number, so the seat is looked up by these,
      // in German as on the ticket. Where seats have no rows, both sides show a dash.
      const places = seats.filter(
        (seat) => seat.sectorName === sectionName && seat.row === row && seat.seatNumber === number,
      );
      // Looks at the holders and not just at the status, since a seat can also be OCCUPIED by the
      // advance sales. A cancelled ticket must have no holder left.
      assert.equal(
        places.some(({ id }) => holders?.has(id)),
        !cancelled,
        ticketId,
      );
      assert.ok(cancelled || places.some(({ status }) => status !== 'FREE'), ticketId);
    }
  }
});

test('a ticket can be sent again, shared and put into a wallet', async () => {
  const { app, pageOf } = await signIn();
  const [item] = await pageOf(false);
  assert.deepEqual(await app.read('GET', `/order/mytickets/${item.id}`), item);
  assert.equal((await app.send('POST', `/order/mytickets/${item.id}/resend`, {})).status, 204);

  const { files } = await app.read<TicketShareables>('GET', `${ticketPath(item)}/shareables`);
  assert.deepEqual(
    files.map(({ name }) => name),
    ['Vexations-6913-1.svg', 'Philharmonie Morgenufer.svg'],
  );
  // Only the path is used, as the app is called directly and not under the host in the file's
  // address.
  const ticket = await app.send('GET', new URL(files[0].url).pathname);
  assert.match(await ticket.text(), /^<svg .*<title>Vexations, 6913-1<\/title>/);

  const pass = await app.send('GET', `${ticketPath(item)}/wallet`);
  assert.equal(pass.headers.get('Content-Type'), 'application/vnd.apple.pkpass');

  const token = await (await app.send('POST', '/jwt/external/session')).text();
  const wallet = await app.send('GET', `/ext/session/cookie?token=${token}`);
  assert.match(await wallet.text(), /Vexations/);
});

test('nobody gets at the tickets of somebody else', async () => {
  const { calls, pageOf } = await signIn();
  const [item] = await pageOf(false);
  // Signs in to the same sandbox, so the item exists there and only its owner differs.
  const other = await signIn('unbestaetigt@lakmora.example', calls);
  assert.deepEqual([await other.pageOf(false), await other.pageOf(true)], [[], []]);

  const visitor = openApp(calls);
  await visitor.start();
  for (const [method, path] of [
    ['GET', `/order/mytickets/${item.id}`],
    ['POST', `/order/mytickets/${item.id}/resend`],
    ['GET', `${ticketPath(item)}/shareables`],
    ['GET', `${ticketPath(item)}/ticket/de`],
    ['GET', `${ticketPath(item)}/wallet`],
  ]) {
    // Somebody else's ticket is answered like one that doesn't exist, while a visitor is stopped
    // earlier for not being signed in.
    assert.equal(await other.app.refusal(method, path), 'ENTITYNOTFOUND', path);
    assert.equal(await visitor.refusal(method, path), 'UNAUTHORIZED', path);
  }
  assert.equal(await visitor.refusal('POST', '/jwt/external/session'), 'UNAUTHORIZED');
  // The wallet page asks for no sign-in, so here it is the unknown token that is refused.
  assert.equal(await visitor.refusal('GET', '/ext/session/cookie?token=guessed'), 'ACCESS_DENIED');
});
