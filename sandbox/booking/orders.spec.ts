/*
 * Plays through paying a cart over the API, from filling it to the tickets in the account. Each
 * test has its own state and a logged-in demo member, and the clock stands still until a test
 * moves it. Orders run without a timer and catch up when a request comes in, so a test ticks the
 * clock, sends a request, and only then looks at the seats in the state. Cards are told apart by
 * their last digits, which decide how an order goes.
 */
import assert from 'node:assert/strict';
import { beforeEach, mock, test } from 'node:test';
import { amountToPayWithCredits } from '../../src/app/core/records/helpers/credits.ts';
import type {
  Contribution,
  CreditCard,
  OrderItem,
  OrderProgress,
  OrderRequest,
  PaymentCancellation,
  PaymentInfo,
  QueryResult,
  Seatplan,
  StartOrderResponse,
} from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { State } from '../server/state.ts';
import { createState, findByEmail } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';
import { addCredit, toCredit } from './credits.ts';
import { providerPages } from './provider-pages.ts';

const PERFORMANCE = '90101';
/** A date whose tickets cost nothing beyond their price. */
const WITHOUT_FEE = '91103';
/**
 * In milliseconds. At 600 for a step this makes eight full steps, enough for an order to reach its
 * end.
 */
const AN_ORDER = 5000;

let state: State;
let app: ReturnType<typeof openApp>;

beforeEach(async () => {
  // The clock of the test before has to go first: it can't be enabled twice, and Date.now() should
  // give the real time again.
  mock.timers.reset();
  mock.timers.enable({ apis: ['Date'], now: Date.now() });
  state = createState();
  app = openApp(api(state));
  await app.start();
  await app.send('POST', '/login', demoLogin);
});

/** Puts that many tickets into the cart. */
async function fillCart(count = 2, performanceId = PERFORMANCE): Promise<PaymentInfo> {
  const { seats = [] } = await app.read<Seatplan>('GET', `/seatplan/new/${performanceId}`);
  const seatReservations = seats
    .filter(({ status }) => status === 'FREE' || status === 'RESERVED')
    .slice(0, count)
    .map(({ id, ticketCategoryId }) => ({ externalId: id, ticketCategoryId, priceRuleGroupId: 1 }));
  // The answer to this isn't needed. The price and the reservation key that an order must repeat
  // come from the request after it.
  await app.send('POST', '/v2/reservation/performance/reserve', {
    selected: { performanceId: Number(performanceId), seatReservations },
    uuid: 'a-request',
  });
  return app.read('GET', `/v2/reservation/performance/${performanceId}/isbookable`);
}

const newCard = (digits: string): CreditCard => ({
  pseudocardpan: `a-card-${digits}`,
  truncatedcardpan: digits,
  paymentProcessingType: PaymentProcessingType.StripeCC,
  newCreditcard: true,
});

/**
 * Valid as it stands, so a test names only what it changes. The changes come last, and an
 * undefined among them also replaces the default: that is how a case leaves out the card.
 */
const orderRequest = (cart: PaymentInfo, changes?: Partial<OrderRequest>): OrderRequest => ({
  totalAmount: cart.reservation.executedShoppingCartAmount,
  currency: cart.currency,
  paymentProcessingType: PaymentProcessingType.StripeCC,
  selectedCredits: [],
  reservationKey: cart.reservationKey,
  creditCardInfo: newCard('4242'),
  ...changes,
});

const startOrder = (cart: PaymentInfo, changes?: Partial<OrderRequest>) =>
  app.read<StartOrderResponse>('POST', '/booking/startorder', orderRequest(cart, changes));

const refusalOf = (cart: PaymentInfo, changes?: Partial<OrderRequest>) =>
  app.refusal('POST', '/booking/startorder', orderRequest(cart, changes));

/** "SENDTICKETS FAILED MAILERROR" */
async function progressOf({ orderId }: StartOrderResponse): Promise<string> {
  // This request also settles the orders, so it has to come before a look at seats(), which reads
  // the state directly.
  const { currentProcessState } = await app.read<OrderProgress>('GET', `/booking/reservation/${orderId}`);
  const { currentProcessStep, currentProcessStepStatus, failReason } = currentProcessState;
  // The reason is missing unless an order went wrong, and then leaves no gap in the text.
  return [currentProcessStep, currentProcessStepStatus, failReason].filter(Boolean).join(' ');
}

/** What has been bought since the start. */
const tickets = async () =>
  (await app.read<QueryResult<OrderItem>>('GET', '/order/mytickets?archive=false')).items.filter(
    ({ orderId }) => state.orders.has(orderId),
  );

/** "sold" or "held", for each seat that somebody has. */
const seats = () =>
  [...(state.seats.get(PERFORMANCE)?.values() ?? [])].map(({ sold }) => (sold ? 'sold' : 'held'));

test('an order takes a few seconds, and then the tickets are in the account', async () => {
  const order = await startOrder(await fillCart());
  const progress = [];
  // After 0 to 5 seconds, 0, 1, 3, 5, 6 and 8 steps are done. The steps in between are passed
  // without being seen, so they are absent from the list below.
  for (let poll = 0; poll < 6; poll++) {
    progress.push(await progressOf(order));
    mock.timers.tick(1000);
  }
  assert.deepEqual(progress, [
    'RESERVATIONMV INPROGRESS',
    'RESERVATIONPARTNER INPROGRESS',
    'ORDERMV INPROGRESS',
    'FINALIZEPAYMENT INPROGRESS',
    'SENDTICKETS INPROGRESS',
    'COMPLETED COMPLETED',
  ]);
  // Both tickets belong to one item, so nothing may be left over in others.
  const [{ orderId, eventItem, ticketCount }, ...others] = await tickets();
  assert.deepEqual(
    [orderId, eventItem.selectedPerformance?.id, ticketCount, others],
    [order.orderId, PERFORMANCE, 2, []],
  );
  assert.deepEqual(seats(), ['sold', 'sold']);
  // The order took the cart away when it began.
  assert.equal(await app.refusal('GET', '/payment'), 'EMPTYCART');
});

test('only what the customer has seen, and has, is taken', async () => {
  const cart = await fillCart();
  const credit = { id: 1, label: '', credits: 500, spentCredits: 0, currency: 'EUR' };
  // Each case spoils one thing in a valid order. The unknown credit comes with a total of 0, but
  // credits are read before the price is compared, so the credit is what gets refused. Sofort
  // lacks its country, and the last card claims to be known though no order has used it.
  const cases: [label: string, changes: Partial<OrderRequest>][] = [
    ['PRICELISTOUTDATED', { totalAmount: 1 }],
    ['PRICELISTOUTDATED', { currency: 'CHF' }],
    ['ENTITYNOTFOUND', { selectedCredits: [credit], totalAmount: 0 }],
    ['INVALIDITEM', { reservationKey: '900290101' }],
    ['VALIDATIONERROR', { paymentProcessingType: PaymentProcessingType.None }],
    ['missing', { creditCardInfo: undefined }],
    ['missing', { paymentProcessingType: PaymentProcessingType.Sofort }],
    ['ENTITYNOTFOUND', { creditCardInfo: { ...newCard('4242'), newCreditcard: false } }],
  ];
  // All cases share one cart, which works because a refusal changes nothing.
  for (const [label, changes] of cases) assert.equal(await refusalOf(cart, changes), label);
  assert.equal(state.orders.size, 0);
});

test('a cart is paid once, and stays as it is while it is paid', async () => {
  const cart = await fillCart();
  // Both requests are sent before either is answered. Only one may get through.
  const [answer, second] = await Promise.all(
    [1, 2].map(async () => app.send('POST', '/booking/startorder', orderRequest(cart))),
  );
  assert.deepEqual([answer.status, second.status], [200, 400]);
  assert.equal(await refusalOf(cart), 'ConcurrentBookingException');

  const paid = [...(state.seats.get(PERFORMANCE)?.keys() ?? [])];
  // While the first order still runs, the customer can fill a new cart. It must not touch the
  // seats that are being paid.
  await fillCart(1);
  mock.timers.tick(AN_ORDER);
  assert.equal((await tickets())[0].ticketCount, 2);
  assert.deepEqual(seats(), ['sold', 'sold', 'held']);
  // A Map keeps the order in which keys were added, so the paid seats come first and the new one
  // last.
  assert.deepEqual([...(state.seats.get(PERFORMANCE)?.keys() ?? [])].slice(0, 2), paid);
  // The reservation key still fits, as that is checked before the price. What gives the old
  // request away is its amount: it is for two tickets, and the cart now holds one.
  assert.equal(await refusalOf(cart), 'PRICELISTOUTDATED');
});

test('the last digits of a card decide how far an order gets', async () => {
  // The seats show what became of the cart. After a failure that allows another try it is back,
  // and the seat is held; after any other it is gone, and the seat is free. With 9005 only the
  // e-mail fails, after the sale. With 9006 the order hangs without failing, so its seat stays
  // taken.
  const cases: [digits: string, end: string, seats: string[]][] = [
    ['9001', 'RESERVATIONPARTNER FAILED SEATSUNAVAILBLEWHILESWAPPING', []],
    ['9002', 'PREAUTHORIZEPAYMENT FAILED PAYMENTNOSUFFICIENTFUNDS', ['held']],
    ['9003', 'ORDERPARTNER FAILED SCHEDULINGERROR', ['held']],
    ['9004', 'FINALIZEPAYMENT FAILED PAYMENTNOTCAPTURED', []],
    ['9005', 'SENDTICKETS FAILED MAILERROR', ['sold']],
    ['9006', 'ORDERPARTNER INPROGRESS', ['sold', 'sold']],
  ];
  // The cases build on each other in one state. The seat sold with 9005 is still there at the end,
  // which is why 9006 leaves two.
  for (const [digits, end, seatsAfter] of cases) {
    const order = await startOrder(await fillCart(1), { creditCardInfo: newCard(digits) });
    mock.timers.tick(AN_ORDER);
    // This must come first: the request gives the seats back or sells them. Until then, they would
    // still count as sold.
    assert.equal(await progressOf(order), end);
    assert.deepEqual(seats(), seatsAfter, digits);
  }
});

test('after a failure the same cart is paid with the same card', async () => {
  const cart = await fillCart();
  await startOrder(cart, { creditCardInfo: newCard('9002') });
  mock.timers.tick(AN_ORDER);
  // The card is found by its token in the order that failed. The cart is there again because the
  // request settles that order before it reads the new one.
  const again = await startOrder(cart, { creditCardInfo: { ...newCard('9002'), newCreditcard: false } });
  assert.equal(await progressOf(again), 'RESERVATIONMV INPROGRESS');
});

test('a card that is turned down leaves an order behind that never begins', async () => {
  const cart = await fillCart();
  const declined = await startOrder(cart, { creditCardInfo: newCard('0002') });
  const unusable = await startOrder(cart, { creditCardInfo: newCard('0069') });
  assert.equal(declined.errorCode, 'card_declined');
  assert.equal(unusable.clearPaymentMethod, true);
  mock.timers.tick(AN_ORDER);
  // A refused order goes straight to its end, so the five seconds make no difference to it.
  for (const order of [declined, unusable]) assert.equal(await progressOf(order), 'RESERVATIONMV NEW');
  // It never ran, so it has not taken the cart, and the customer still holds the seats.
  assert.deepEqual(seats(), ['held', 'held']);
});

test('an order waits until the customer has agreed at the bank', async () => {
  const order = await startOrder(await fillCart(), { creditCardInfo: newCard('3155') });
  assert.equal(order.stripeStatus, 'requires_action');
  // Time alone moves nothing here: without a start, an order stays at the step where it waits for
  // the customer.
  mock.timers.tick(AN_ORDER);
  assert.equal(await progressOf(order), 'PREAUTHORIZEPAYMENT WAITINGEXTERNAL_REDIRECTED');

  // The secret begins with the id of the payment, and only that part is sent back.
  const [paymentIntent] = order.stripeClientSecret!.split('_secret_');
  const confirm = (id?: number) => app.send('POST', '/payment/confirm', { id, paymentIntent });
  // The payment is right but the order number isn't, and both have to match.
  assert.equal((await confirm(1)).status, 404);
  assert.deepEqual(await (await confirm(order.orderId)).json(), {});
  mock.timers.tick(AN_ORDER);
  assert.equal(await progressOf(order), 'COMPLETED COMPLETED');
});

test('a provider’s page pays for the cart that it was opened for, or not at all', async () => {
  const pages = providerPages(state);
  const byBank = {
    paymentProcessingType: PaymentProcessingType.Sofort,
    selectedSofortBankingCountry: 'AT',
    creditCardInfo: undefined,
  };
  /** What the page says after the customer's decision. */
  async function decide({ redirectUrl = '' }: StartOrderResponse, decision: string): Promise<string> {
    // The pages are called directly here, without the server that has them under this prefix.
    const path = new URL(redirectUrl).pathname.replace('/www/providers', '');
    // The decision is sent as a form. The text is then read by a second request, as it would be
    // after reloading the page.
    await pages.request(path, { method: 'POST', body: new URLSearchParams({ decision }) });
    return (await pages.request(path)).text();
  }
  const waiting = 'PREAUTHORIZEPAYMENT WAITINGEXTERNAL_REDIRECTED';
  const cancelled = 'PREAUTHORIZEPAYMENT CANCELLED PAYMENTABORTEDPREAUTHORIZATION';

  const closed = await startOrder(await fillCart(), byBank);
  assert.equal(await progressOf(closed), waiting);
  // A second order for the cart ends the first one that is still waiting, as the check on closed
  // shows further down.
  const outdated = await startOrder(await fillCart(), byBank);
  // With one ticket instead of two, the cart no longer matches what the outdated order has noted
  // as its content.
  const cart = await fillCart(1);
  assert.match(await decide(closed, 'pay'), /nichts mehr zu bezahlen/);
  assert.match(await decide(outdated, 'pay'), /nichts mehr zu bezahlen/);
  assert.equal(await progressOf(closed), cancelled);
  assert.equal(await progressOf(outdated), 'PREAUTHORIZEPAYMENT FAILED INVALIDRESERVATION');

  // The cart survives a cancelled order, since only an order that runs takes it away. So the same
  // cart can be paid again below.
  const refused = await startOrder(cart, byBank);
  await decide(refused, 'cancel');
  assert.equal(await progressOf(refused), cancelled);
  assert.deepEqual(seats(), ['held']);

  const paid = await startOrder(cart, byBank);
  await decide(paid, 'pay');
  // Cancelling after paying must change nothing, and the page says that it is paid.
  assert.match(await decide(paid, 'cancel'), /ist bezahlt/);
  // It goes on from the step at which it waited, not from the beginning.
  assert.equal(await progressOf(paid), 'PREAUTHORIZEPAYMENT INPROGRESS');
  mock.timers.tick(AN_ORDER);
  assert.equal((await tickets()).length, 1);
});

test('PayPal and wallets know the payment by an id of their own', async () => {
  // Each method is approved at its own path. The other path has to refuse the same id.
  const cases: [method: PaymentProcessingType, path: string, other: string][] = [
    [PaymentProcessingType.PaypalImmediateCapture, '/paypal/approve', '/payment/approve'],
    [PaymentProcessingType.StripeGooglePay, '/payment/approve', '/paypal/approve'],
  ];
  for (const [paymentProcessingType, path, other] of cases) {
    const cart = await fillCart();
    const cancelled = await startOrder(cart, { paymentProcessingType });
    // Takes the payment's own id or, as further down, the order number.
    const cancel = (id = '') => app.read<PaymentCancellation>('POST', `/payment/cancel/${id}`);
    assert.deepEqual(await cancel(cancelled.externalTransactionId), {});
    // Once cancelled, a payment can't be approved any more, even at the right path.
    assert.equal(await app.refusal('POST', `${path}/${cancelled.externalTransactionId}`), 'approve_with_id');

    const { orderId, externalTransactionId } = await startOrder(cart, { paymentProcessingType });
    // The wrong path must leave the order waiting, or the right one could not approve it
    // afterwards.
    assert.equal(await app.refusal('POST', `${other}/${externalTransactionId}`), 'approve_with_id');
    assert.equal(await app.refusal('POST', `${path}/${externalTransactionId}`), undefined);
    // Approving has started the order, so it can't be stopped now.
    assert.equal((await cancel(String(orderId))).errorCode, 'TOOLATE');
    mock.timers.tick(AN_ORDER);
    assert.equal(await progressOf({ orderId }), 'COMPLETED COMPLETED');
  }
});

test('credits, a donation and a new card find their places', async () => {
  const { existingCredits = [] } = await fillCart();
  // A credit with a minimum payment is left alone, so that one remains to be counted at the end.
  const selectedCredits = existingCredits.filter(({ minimumPayment }) => !minimumPayment);
  const donation = { contributionOptionId: 81, amount: 50, salesChannelKey: 'lk' };
  await app.send('PUT', '/cart/contributions', donation);
  // The donation has changed the total, so the cart from before would be refused as outdated.
  const cart = await app.read<PaymentInfo>('GET', '/payment');
  const totalAmount = amountToPayWithCredits(cart.reservation, selectedCredits);
  const order = await startOrder(cart, {
    totalAmount,
    selectedCredits,
    creditCardInfo: { ...newCard('1117'), saveCreditCard: true },
  });
  mock.timers.tick(AN_ORDER);

  // Filling the next cart also settles the order, and shows which credits and cards the account
  // has now.
  const next = await fillCart();
  // Two tickets for 300 and the donation of 50, less the credit of 62.5, make 287.5. That credit
  // is used up and no longer offered.
  assert.deepEqual([totalAmount, next.existingCredits?.length], [300 + 50 - 62.5, 1]);
  assert.equal(next.existingCreditCardInfos?.at(-1)?.pseudocardpan, 'a-card-1117');
  const { items } = await app.read<QueryResult<Contribution>>('GET', '/order/contributions');
  // New contributions are put in front of older ones, so this donation is the first.
  assert.deepEqual([items[0].orderId, items[0].amount], [order.orderId, 50]);
});

test('whoever pays with credits alone is asked nothing more', async () => {
  // Put straight into the account, and large enough for both tickets. The date has no fee, because
  // a rest to pay would bring the payment method back into play.
  const selectedCredits = [addCredit(findByEmail(state, demoLogin.email)!, { label: '', credits: 500 })];
  const order = await startOrder(await fillCart(2, WITHOUT_FEE), {
    totalAmount: 0,
    selectedCredits: selectedCredits.map((credit) => toCredit(credit, 'de')),
    paymentProcessingType: PaymentProcessingType.PaypalImmediateCapture,
  });
  // Though PayPal is named, there is nothing to approve there: the answer has no redirect and no
  // payment id, and the order runs at once.
  assert.deepEqual(Object.keys(order), ['orderId', 'state']);
  assert.equal(await progressOf(order), 'RESERVATIONMV INPROGRESS');
});
