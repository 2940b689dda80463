/*
 * Checks the pure functions that turn one remembered order into the next, without any storage.
 * Reminders are mostly built by passing attempts through `remember` in the order in which they
 * would happen: first the sent one, then its answer. The first tests follow the order that lies
 * below the current one, the next two a customer who turns away and a consent. The last table puts
 * the same questions to two stored forms of each status, which must get the same answers.
 */
import { describe, expect, it } from 'vitest';
import type { OrderProcessState, OrderReminder, OrderStatus, PaymentInfo } from '@app/core/records';
import type { OrderAttempt } from './order-memory';
import {
  forget,
  giveUp,
  hasStarted,
  hasUnheardConsent,
  isFailureNews,
  isUnanswered,
  mayBeNews,
  noteConsent,
  remember,
  turnAway,
  waitsFor,
} from './order-memory';

/**
 * Without an id there is no response at all, as before an answer. Order 1 gets the provider's id
 * "tx 1", so a test can name it by either.
 */
const attempt = (status: OrderStatus, orderId?: number, reservationKey = 'cart 1'): OrderAttempt => ({
  status,
  response: orderId === undefined ? undefined : { orderId, externalTransactionId: `tx ${orderId}` },
  paymentInfo: { reservationKey } as PaymentInfo,
  paymentProcessingType: { type: 'STRIPE_GOOGLE_PAY' },
});

/** What is remembered after one attempt after the other. */
const after = (...attempts: OrderAttempt[]) =>
  attempts.reduce<OrderReminder | undefined>((last, next) => remember(last, next), undefined);

describe('the order before', () => {
  const first = [attempt('sent'), attempt('started', 1)];

  it.each([
    { what: 'one that got lost', next: attempt('lost'), last: undefined, hasTurnedAway: true },
    { what: 'one that runs', next: attempt('started', 2), last: 2, hasTurnedAway: true },
    { what: 'one for another cart', next: attempt('started', 2, 'cart 2'), last: 2, hasTurnedAway: false },
    { what: 'one that was refused', next: attempt('refused', 2), last: 1, hasTurnedAway: true },
  ])('stays remembered below $what', ({ next, last, hasTurnedAway }) => {
    const reminder = after(...first, attempt('sent', undefined, next.paymentInfo.reservationKey), next);
    expect(reminder?.response?.orderId).toBe(last);

    // A refused order has already made way for order 1 in `remember`. The lost one has no id, and
    // an undefined `last` matches just that, so `giveUp` uncovers order 1 there too.
    const before = last === 1 ? reminder : giveUp(reminder, last);
    expect(before?.response?.orderId).toBe(1);
    expect(isFailureNews(before!)).toBe(!hasTurnedAway);
  });

  it('is no news once its customer has turned away and it fails, whatever they order next', () => {
    const reminder = turnAway(after(...first), 'tx 1');
    expect(isFailureNews(turnAway(after(...first), 'tx 2')!)).toBe(true);
    // Another cart doesn't count as turning away by itself, so the mark set above has to survive
    // both steps.
    const next = [attempt('sent', undefined, 'cart 2'), attempt('refused', 2, 'cart 2')];
    const before = next.reduce(remember, reminder);
    expect(before).toMatchObject({ response: { orderId: 1 } });
    expect(isFailureNews(before!)).toBe(false);
  });

  it('is forgotten with the order that was told of, and only with that one', () => {
    const reminder = after(...first, attempt('sent'), attempt('started', 2));
    // The same object has to come back, as `OrderMemoryService` writes to the device whenever it
    // gets a different one.
    expect(forget(reminder, 1)).toBe(reminder);
    expect(giveUp(reminder, 'tx 1')).toBe(reminder);
    expect(forget(reminder, 2)).toBeUndefined();
    expect(giveUp(reminder, 'tx 2')).toMatchObject({ response: { orderId: 1 } });
  });
});

it.each([
  { status: 'started', mayWait: false },
  { status: 'started', mayWait: true, waits: 'customer' },
  { status: 'heard', mayWait: true },
] as const)('takes an order for one that waits after its customer has turned away: %o', (row) => {
  const reminder = turnAway(after(attempt('sent'), attempt(row.status, 1)), 1, row)!;
  // This state alone doesn't say that the order waits. Only the change from "started" to "asked"
  // in `turnAway` makes the second row wait.
  const state = { currentProcessStep: 'RESERVATIONPARTNER', currentProcessStepStatus: 'COMPLETED' } as const;
  expect(waitsFor(reminder, state)).toBe(row.waits);
});

it('hears of a consent until the back end has', () => {
  const consent = 'tx 1';
  let reminder = after(attempt('sent'), attempt('asked', 1));
  // The first "asked" stands for a refused consent and leads back, so the customer can agree
  // again. After "heard", the last "asked" changes nothing.
  for (const status of ['agreed', 'asked', 'agreed', 'heard', 'asked'] as const) {
    reminder = noteConsent(reminder, consent, { status, consent });
    reminder = noteConsent(reminder, 'another', { status: 'agreed', consent });
  }
  expect(reminder?.status).toBe('heard');
});

/** Each in the form of today, and as earlier versions of the app have stored it. */
const reminders: Record<OrderStatus, Partial<OrderReminder>> = {
  sent: {},
  lost: { response: {} },
  refused: { response: { orderId: 1, errorCode: 'declined' } },
  started: { response: { orderId: 1 } },
  asked: { response: { orderId: 1, stripeStatus: 'requires_action' } },
  agreed: { response: { orderId: 1, externalTransactionId: 'tx' }, consent: 'tx' },
  heard: { response: { orderId: 1, externalTransactionId: 'tx' }, consent: '' },
};

describe.each<{
  status: OrderStatus;
  isNews?: boolean;
  isUnknown?: boolean;
  /** Before the order is paid, while its customer is on the page of a provider, and afterwards. */
  waits?: ReturnType<typeof waitsFor>[];
}>([
  { status: 'sent', isNews: true, isUnknown: true },
  { status: 'lost', isUnknown: true },
  { status: 'refused', isNews: true },
  { status: 'started', isNews: true, waits: [undefined, 'customer', undefined] },
  { status: 'asked', isNews: true, waits: ['customer', 'customer', undefined] },
  { status: 'agreed', isNews: true, waits: ['consent', 'consent', undefined] },
  { status: 'heard', isNews: true, waits: [undefined, undefined, undefined] },
])('an order that is $status', ({ status, isNews = false, isUnknown = false, waits }) => {
  it.each([
    { version: 'this', given: { status } },
    { version: 'an earlier', given: {} },
  ])('is understood when $version version has stored it', ({ given }) => {
    // The order of the spreads matters: the attempt's status is wiped first, and only `given` may
    // bring it back. Without it, `oldStatus` has to work it out, for example "asked" from
    // `requires_action`.
    const reminder = {
      ...attempt(status),
      status: undefined,
      date: new Date().toISOString(),
      ...reminders[status],
      ...given,
    };
    // For "started", only the middle state gives "customer", as the state alone has to tell.
    // "asked" gives it for the first one too, which isn't decided yet.
    const states = ['INPROGRESS', 'WAITINGEXTERNAL_REDIRECTED', 'COMPLETED'].map(
      (currentProcessStepStatus) =>
        ({ currentProcessStep: 'PREAUTHORIZEPAYMENT', currentProcessStepStatus }) as OrderProcessState,
    );
    expect(mayBeNews(reminder, undefined)).toBe(isNews);
    expect(isUnanswered(reminder)).toBe(isUnknown);
    expect(hasStarted(reminder)).toBe(!!waits);
    expect(hasUnheardConsent(reminder)).toBe(status === 'agreed');
    if (waits) expect(states.map((state) => waitsFor(reminder, state))).toEqual(waits);
  });
});
