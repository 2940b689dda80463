/*
 * Takes vouchers through the API from the cart to the redeemed credit, and checks what is refused
 * on the way. Two apps talk to one state, so that one customer can redeem what the other bought.
 * Before each test the state, the mails and the clock are set up anew. The function buy pays for
 * what is in the first app's cart and then moves the clock on, after which a test can look at the
 * mails.
 */
import assert from 'node:assert/strict';
import { beforeEach, mock, test } from 'node:test';
import type {
  Credit,
  CreditCodeRedemption,
  OrderRequest,
  PaymentInfo,
} from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import type { Mail } from '../server/mail.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

/**
 * Milliseconds that buy moves the clock on. The mail is expected right afterwards, so this has to
 * be at least as long as an order takes.
 */
const AN_ORDER = 5000;

let mails: Mail[];
let app: ReturnType<typeof openApp>;
let another: ReturnType<typeof openApp>;

beforeEach(async () => {
  // Timers that are still mocked from the test before can't be enabled again without a reset.
  mock.timers.reset();
  // Just Date is mocked, and it stands still until a test ticks; real timers go on as usual.
  mock.timers.enable({ apis: ['Date'], now: Date.now() });
  mails = [];
  // The callback looks up the variable when a mail is sent, so it fills the list made for the
  // current test.
  const calls = api(createState((mail) => mails.push(mail)));
  [app, another] = [openApp(calls), openApp(calls)];
  await app.start();
  await another.start();
});

/**
 * The amount is of an unknown type so that a test can also send what the API has to refuse, such
 * as null.
 */
const voucher = (voucherAmount: unknown, voucherTypeId = 52, salesChannelKey = 'lk') => ({
  salesChannelKey,
  voucherAmount,
  voucherTypeId,
});

/** The last digits of the card decide how far the order gets. */
async function buy(digits: string): Promise<void> {
  // The order repeats the amount, the currency and the reservation key that the payment page was
  // given, so this has to be read first.
  const { currency, reservation, reservationKey } = await app.read<PaymentInfo>('GET', '/payment');
  const paymentProcessingType = PaymentProcessingType.StripeCC;
  const pseudocardpan = `a-card-${digits}`;
  const request: OrderRequest = {
    totalAmount: reservation.executedShoppingCartAmount,
    currency,
    paymentProcessingType,
    selectedCredits: [],
    reservationKey,
    creditCardInfo: {
      pseudocardpan,
      truncatedcardpan: digits,
      paymentProcessingType,
      newCreditcard: true,
    },
  };
  // Cards that fail later get past this call as well: the order is accepted first and decided
  // afterwards.
  assert.equal(await app.refusal('POST', '/booking/startorder', request), undefined);
  mock.timers.tick(AN_ORDER);
  // Moving Date on fires no timer, so another request gives the server a chance to notice the new
  // time. Its answer isn't needed.
  await app.send('GET', '/credit/open');
}

test('a voucher comes along to the account, whether there is one already or not', async () => {
  const newcomer = { email: 'oda@einfach.example', firstname: 'Oda', lastname: 'Wolkenried' };
  for (const [path, body] of [
    ['/login', demoLogin],
    ['/register/registersmooth', newcomer],
  ] as const) {
    const visitor = await app.start();
    assert.equal(visitor?.authenticated, false);
    assert.equal(await app.refusal('POST', '/voucherreservation', voucher(50)), undefined);
    // The payment needs a signed-in customer, but the refusal must leave the voucher in the cart,
    // as it is billed after the login below.
    assert.equal(await app.refusal('GET', '/payment'), 'UNAUTHORIZED');
    await app.send('POST', path, body);
    const { reservation } = await app.read<PaymentInfo>('GET', '/payment');
    assert.deepEqual(
      [
        reservation.bookingType,
        reservation.executedShoppingCartAmount,
        reservation.executedTicketPriceAmount,
      ],
      ['VOUCHER', 50, 0],
    );
    await app.send('GET', '/logout');
  }
});

test('a voucher is for a whole sum within reason, and of a kind on sale', async () => {
  // An undefined label means that the voucher is accepted. The limits are tried from both sides: 1
  // and 1000 pass, 0 and 1001 don't. Type 52 is on sale in "lk" but not in "glimmer".
  const cases: [label: string | undefined, item: object][] = [
    [undefined, voucher(1)],
    [undefined, voucher(1000, 51, 'glimmer')],
    ['VALIDATIONERROR', voucher(0)],
    ['VALIDATIONERROR', voucher(-50)],
    ['VALIDATIONERROR', voucher(12.5)],
    ['VALIDATIONERROR', voucher(1001)],
    ['VALIDATIONERROR', voucher(null)],
    ['ENTITYNOTFOUND', voucher(50, 1)],
    ['ENTITYNOTFOUND', voucher(50, 52, 'glimmer')],
  ];
  for (const [label, item] of cases) {
    assert.equal(await app.refusal('POST', '/voucherreservation', item), label, JSON.stringify(item));
  }
});

test('whoever redeems the code of a voucher first gets its credit', async () => {
  await app.send('POST', '/login', demoLogin);
  await app.send('POST', '/voucherreservation', voucher(50));
  await buy('4242');
  assert.equal(mails.length, 1);
  assert.equal(mails[0].to, demoLogin.email);
  // The code is 16 hexadecimal digits in capitals. Without a match the destructuring throws, which
  // fails the test too.
  const [code] = /[0-9A-F]{16}/.exec(mails[0].text)!;

  await another.send('POST', '/login', { ...demoLogin, email: 'mika@lakmora.example' });
  const path = `/specialcode/redeem/credit?specialCode=${code}&salesChannelKey=lk`;
  const { credit } = await another.read<CreditCodeRedemption>('GET', path);
  assert.equal(credit?.credits, 50);
  const { items } = await another.read<{ items: Credit[] }>('GET', '/credit/open');
  assert.deepEqual(items, [credit]);
  // A code is used up for everybody, for the one who redeemed it as well as for the buyer.
  for (const customer of [another, app]) assert.equal(await customer.refusal('GET', path), 'ALREADYUSED');
});

test('an order that fails brings no code', async () => {
  await app.send('POST', '/login', demoLogin);
  // The list of mails is not emptied between the cards, so it has to stay empty throughout.
  for (const digits of ['9002', '9004', '9005']) {
    await app.send('POST', '/voucherreservation', voucher(50));
    await buy(digits);
    assert.deepEqual(mails, [], digits);
  }
});
