/*
 * Plays through ticket lotteries by sending requests to the API as the signed-in demo member, from
 * the entry over the draw to payment or refusal. No test waits for real time: each sets
 * state.lotteriesAhead forward, and the next request finds the draw or the deadline already past.
 * Some expectations rest on the entries that the demo member has from the start.
 */
import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type {
  EventItem,
  OrderItem,
  PaymentInfo,
  PerformanceReservationResponse,
  PreOrder,
  PreOrderListResponse,
} from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { State } from '../server/state.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

/** A date whose lottery is always won, and one whose lottery is always lost. */
const [WON, LOST] = ['93501', '93502'];
const MINUTE_MS = 60_000;
const PAY = { creditCardInfo: { id: 501 }, paymentProcessingType: 'STRIPE_CREDITCARD' };

let state: State;
let app: ReturnType<typeof openApp>;

// Tests move the time and add entries, so each one needs a state of its own. The login comes last,
// as the calls for entries are answered for a customer.
beforeEach(async () => {
  state = createState();
  app = openApp(api(state));
  await app.start();
  await app.send('POST', '/login', demoLogin);
});

/**
 * Two tickets at different prices, 19 and 10. What is passed as more comes last, so its items
 * replace both of these instead of joining them.
 */
const cart = (performanceId: string, more: object = {}) => ({
  eventId: 935,
  performanceId,
  items: [
    { label: 'Losglück', selectedPriceBrutto: 19 },
    { label: 'Losglück unter 27', selectedPriceBrutto: 10 },
  ],
  ...more,
});
const enter = (performanceId: string, more?: object) =>
  app.read<PreOrder>('POST', '/preorders', cart(performanceId, more));
const look = ({ id }: PreOrder) => app.read<PreOrder>('GET', `/preorders/${id}`);

/**
 * Undefined if the customer has no entry for the date, or only cancelled ones, as currentEntry
 * passes over those.
 */
async function statusOnDate(performanceId: string) {
  const item = await app.read<EventItem>('GET', `/events/935?performanceId=${performanceId}`);
  return item.selectedPerformance?.activePreOrder?.status;
}

test('the demo member has an entry in every state', async () => {
  const { preOrders, preOrderTypes } = await app.read<PreOrderListResponse>('GET', '/preorders');
  // The order is that of the rows in earlierEntries. Both completed entries differ in expired
  // because the last one is for an evening that is over, while the other evening is still to come.
  assert.deepEqual(
    preOrders.map(({ status, expired }) => [status, expired]),
    [
      ['WAITING_FOR_USER', false],
      ['NEW', false],
      ['IN_PROGRESS', false],
      ['COMPLETED', false],
      ['NOT_EXECUTABLE', true],
      ['NO_REACTION', true],
      ['FAILED', true],
      ['CANCELLED', true],
      ['COMPLETED', true],
    ],
  );
  for (const { status, order, paymentDueDate } of preOrders) {
    assert.equal(order?.orderItems?.length, status === 'COMPLETED' ? 1 : undefined);
    if (status === 'NEW' || status === 'IN_PROGRESS') assert.equal(paymentDueDate, undefined);
  }
  assert.ok(preOrderTypes?.every(({ prices }) => prices.length > 0));
});

test('a winner pays for the drawn seats, and finds them among the tickets', async () => {
  const entry = await enter(WON);
  assert.equal(entry.status, 'NEW');
  assert.equal(await statusOnDate(WON), 'NEW');
  // A lottery with a fixed outcome draws one minute after the entry and takes no time for it, so a
  // single minute is enough here.
  state.lotteriesAhead = MINUTE_MS;
  const won = await look(entry);
  assert.equal(won.status, 'WAITING_FOR_USER');
  // Seats take their prices by position, so these come in the order in which the cart listed them.
  assert.deepEqual(
    won.performanceReservation?.seatReservations.map((seat) => seat.executedPriceBrutto),
    [19, 10],
  );

  const path = '/v2/reservation/performance';
  const body = { selected: won.performanceReservation, uuid: 'any' };
  const { selected } = await app.read<PerformanceReservationResponse>('POST', `${path}/reserve`, body);
  const paymentInfo = await app.read<PaymentInfo>('GET', `${path}/${WON}/isbookable/${selected?.id}`);
  assert.equal(paymentInfo.preOrder?.id, won.id);
  assert.equal(paymentInfo.reservation.executedShoppingCartAmount, 29);
  const order = await app.read<{ orderId: number }>('POST', '/booking/startorder', {
    reservationKey: paymentInfo.reservationKey,
    paymentProcessingType: 'STRIPE_CREDITCARD',
    creditCardInfo: paymentInfo.existingCreditCardInfos?.[0],
    selectedCredits: [],
    totalAmount: 29,
    currency: 'EUR',
  });
  // The deadline passes while the order runs.
  state.lotteriesAhead = 500 * MINUTE_MS;
  // Payment was due 121 minutes after the entry, one to the draw and 120 to pay. At 500 the entry
  // would be given up, but giveUp spares it because an order for it has begun.
  assert.equal((await look(entry)).status, 'WAITING_FOR_USER');
  // Moving the start back lets the order finish without waiting for it.
  state.orders.get(order.orderId)!.startedAt! -= MINUTE_MS;
  const paid = await look(entry);
  assert.equal(paid.status, 'COMPLETED');
  const tickets = await app.read<OrderItem>('GET', `/order/mytickets/${paid.order?.orderItems?.[0].id}`);
  assert.deepEqual(
    tickets.tickets.map(({ ticketPrice }) => ticketPrice),
    [19, 10],
  );
});

test('a card pays by itself, unless it is taken back before the draw', async () => {
  const entry = await enter(WON, { providedCreditCard: { id: 501 } });
  // The card is promised to an entry that is still open, so it can't be deleted meanwhile.
  assert.equal(await app.refusal('DELETE', '/creditcard/501'), 'CREDITCARD_USED_FOR_IN_PROGRESS_PRE_ORDER');
  const path = `/preorders/${entry.id}`;
  const without = await app.read<PreOrder>('PUT', `${path}/removeautopayment`, {});
  assert.equal(without.providedCreditCard, undefined);
  const withCard = await app.read<PreOrder>('PUT', `${path}/addautopayment`, PAY);
  assert.equal(withCard.providedCreditCard?.id, 501);
  state.lotteriesAhead = MINUTE_MS;
  // Draw, win and payment all happen before this one answer, so the entry is never seen waiting
  // for the customer.
  const { status, order } = await look(entry);
  assert.deepEqual([status, order?.orderItems?.[0].ticketCount], ['COMPLETED', 2]);
  assert.equal(await app.refusal('PUT', `${path}/removeautopayment`, {}), 'PROCESSING_DATE_INVALID');
});

test('who loses, leaves or pays too late gets nothing', async () => {
  const lost = await enter(LOST);
  const left = await enter(WON);
  await app.send('DELETE', `/preorders/${left.id}`);
  assert.equal(await statusOnDate(WON), undefined);
  // The cancelled entry no longer counts as the current one, so the same lottery takes a second
  // entry from the same customer.
  const missed = await enter(WON);
  state.lotteriesAhead = MINUTE_MS;
  assert.equal((await look(lost)).status, 'NOT_EXECUTABLE');
  assert.equal((await look(left)).status, 'CANCELLED');
  assert.equal(await app.refusal('DELETE', `/preorders/${missed.id}`), 'PROCESSING_DATE_INVALID');
  // No order has begun for this entry, so the passed deadline ends it and frees its seats.
  state.lotteriesAhead = 500 * MINUTE_MS;
  assert.equal((await look(missed)).status, 'NO_REACTION');
  const reservation = `/v2/reservation/performance/${WON}/isbookable/${missed.id}`;
  assert.equal(await app.refusal('GET', reservation), 'INVALIDITEM');
});

test('prices of one amount are told apart, and their fees are paid on top', async () => {
  const labels = ['Galerie', 'Parkett', 'Galerie'];
  const items = labels.map((label) => ({ label, selectedPriceBrutto: 15 }));
  const entry = await enter('93503', { items });
  assert.deepEqual(
    entry.items.map(({ label }) => label),
    labels,
  );
  state.lotteriesAhead = MINUTE_MS;
  const { id } = await look(entry);
  const path = `/v2/reservation/performance/93503/isbookable/${id}`;
  const { reservation } = await app.read<PaymentInfo>('GET', path);
  // Each ticket costs 15 plus a fee of 1.50, so two for Galerie make 33 and one for Parkett 16.50.
  // wonSeats gives both Galerie tickets the group 1000 and Parkett 1001, which keeps equal amounts
  // apart.
  assert.deepEqual(
    reservation.lineItems?.map(({ text2, executedSalesPriceBruttoTotal }) => [
      text2,
      executedSalesPriceBruttoTotal,
    ]),
    [
      ['Galerie', 33],
      ['Parkett', 16.5],
    ],
  );
});

test('an entry is refused that the lottery doesn’t allow', async () => {
  const refusal = (performanceId: string, more?: object) =>
    app.refusal('POST', '/preorders', cart(performanceId, more));
  const price = { label: 'Losglück unter 27', selectedPriceBrutto: 10 };
  const wheelchairs = { numberOfWheelchairSeats: 2, numberOfADANonWheelchairSeats: 1 };
  assert.equal(await refusal(WON, { items: [] }), 'VALIDATIONERROR');
  assert.equal(await refusal(WON, { items: Array(5).fill(price) }), 'VALIDATIONERROR');
  assert.equal(await refusal(WON, { items: [{ ...price, selectedPriceBrutto: 1 }] }), 'ENTITYNOTFOUND');
  // Three seats are asked for, but the cart has only two tickets.
  assert.equal(await refusal(WON, { accessibilityRequest: wheelchairs }), 'VALIDATIONERROR');
  // This card has expired.
  assert.equal(await refusal(WON, { providedCreditCard: { id: 503 } }), 'ENTITYNOTFOUND');
  // The member has an entry here already, but readEntry asks first whether the lottery is open, so
  // that is the refusal told.
  assert.equal(await refusal('90601'), 'PROCESSING_DATE_INVALID');
  assert.equal(await refusal('90605'), 'PROCESSING_DATE_INVALID');
  assert.equal(await refusal('90603'), 'ALREADY_PRE_ORDERED');
  // The three entries that run from the start already reach the maximum of this lottery.
  assert.equal(await refusal('92302'), 'MAX_ACTIVE_PRE_ORDERS_REACHED');
  await app.send('POST', '/login', { ...demoLogin, email: 'mika@lakmora.example' });
  assert.equal(await refusal(WON), 'MISSING_REQUIRED_CUSTOMER_VALUES');
  // Entry 601 belongs to the demo member. Another customer gets the same answer as for an id that
  // doesn't exist.
  assert.equal(await app.refusal('GET', '/preorders/601'), 'ENTITYNOTFOUND');
});
