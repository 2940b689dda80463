/*
 * Checks what a customer sees of an order for combinations of step, status and circumstances. Each
 * table row names a state as "STEP/STATUS", which `view` turns into an order and hands to
 * `progressView`. The tables take the bar, the title, the ways out of a failure and the buttons in
 * turn. No state is shared, so rows can be added or moved freely.
 */
import { expect, it } from 'vitest';
import type { OrderProcessState, ProcessStep, ProcessStepStatus } from '@app/core/records';
import type { Circumstances, ProgressView } from './progress-view';
import { progressView } from './progress-view';

/**
 * The circumstances default to a voucher order with nothing unusual, so a row names only what
 * differs. The cast lets through steps the app doesn't know, such as NEWSTEP.
 */
const view = (state: string, circumstances: Partial<Circumstances> = {}, outcome = {}): ProgressView => {
  const [currentProcessStep, currentProcessStepStatus] = state.split('/') as [ProcessStep, ProcessStepStatus];
  const order: OrderProcessState = { currentProcessStep, currentProcessStepStatus, ...outcome };
  return progressView(order, {
    bookingType: 'VOUCHER',
    isBluecode: false,
    hasPage: false,
    isPageOpen: false,
    isSlow: false,
    isLost: false,
    ...circumstances,
  });
};

// SENDTICKETS begins at 80, so FAILED gives 80 + 10 = 90. COMPLETED stays at 100 even with FAILED,
// because the last step overrides its status and the sum of 120 is capped.
it.each([
  { step: 'RESERVATIONMV', bar: [0, 10, 20, 10] },
  { step: 'RESERVATIONPARTNER', bar: [0, 10, 20, 10] },
  { step: 'PREAUTHORIZEPAYMENT', bar: [20, 30, 40, 30] },
  { step: 'ORDERMV', bar: [40, 50, 60, 50] },
  { step: 'ORDERPARTNER', bar: [40, 50, 60, 50] },
  { step: 'FINALIZEPAYMENT', bar: [60, 70, 80, 70] },
  { step: 'SENDTICKETS', bar: [80, 90, 100, 90] },
  { step: 'COMPLETED', bar: [100, 100, 100, 100] },
  { step: 'UNDEF', bar: [0, 0, 0, 0] },
])('fills the bar to $bar per cent in the step $step', ({ step, bar }) => {
  // The order must match the four numbers in each `bar`.
  const statuses = ['NEW', 'INPROGRESS', 'COMPLETED', 'FAILED'];
  expect(statuses.map((status) => view(`${step}/${status}`).progress)).toEqual(bar);
});

it.each([
  ['ORDERMV/INPROGRESS', 'ORDERMV.INPROGRESS.VOUCHER'],
  ['ORDERMV/CANCELLED', 'ORDERMV.FAILED.VOUCHER'],
  ['COMPLETED/FAILED', 'COMPLETED.COMPLETED.VOUCHER'],
  ['NEWSTEP/FAILED', 'UNDEF.FAILED.VOUCHER'],
  ['NEWSTEP/INPROGRESS', undefined],
])('says of %s: %s', (state, text) => {
  // An undefined text must stay undefined: an unknown step that hasn't failed gets no title.
  expect(view(state).title).toBe(text && `payment.progress.${text}`);
});

it.each([
  { retryOrderPossible: true, failReason: 'PAYMENTEXPIRED', button: 'retry' },
  { retryOrderPossible: false, button: 'back' },
])('leads $button from a failure', ({ button, ...outcome }) => {
  // Slow and lost are both set to prove that a failure takes precedence over them.
  const { detail, buttons, hasEnded } = view('SENDTICKETS/FAILED', { isSlow: true, isLost: true }, outcome);
  expect([buttons, hasEnded]).toEqual([[button], true]);
  expect(detail).toBe(outcome.failReason && 'payment.progress.server.PAYMENTEXPIRED');
});

/**
 * This state isn't at the provider by its status, so only `mayWait` brings up the provider's
 * buttons.
 */
const started = 'RESERVATIONMV/INPROGRESS';
const atProvider = 'PREAUTHORIZEPAYMENT/WAITINGEXTERNAL_REDIRECTED';
// With Bluecode, `started` offers "cancel" only once the order is slow, and "close" beside it, as
// the cancellation may be refused.
it.each<[state: string, Partial<Circumstances>, buttons: string[], detail?: string]>([
  ['ORDERMV/INPROGRESS', { hasPage: true, isBluecode: true }, []],
  ['ORDERMV/INPROGRESS', { isSlow: true }, ['close'], 'payment.progress.slow'],
  ['ORDERMV/INPROGRESS', { isLost: true }, ['retry']],
  [atProvider, { hasPage: true }, ['open', 'cancel']],
  [atProvider, { hasPage: true, isSlow: true }, ['open', 'cancel']],
  [atProvider, { hasPage: true, isPageOpen: true }, []],
  [started, { hasPage: true, mayWait: true }, ['open', 'cancel']],
  [started, { hasPage: true, mayWait: true, isBluecode: true }, ['open']],
  [
    started,
    { hasPage: true, mayWait: true, isBluecode: true, isSlow: true },
    ['open', 'cancel', 'close'],
    'payment.progress.slow',
  ],
  [atProvider, { hasPage: true, isBluecode: true }, ['open', 'cancel']],
  [atProvider, { isBluecode: true }, ['cancel']],
  [atProvider, { isBluecode: true, isSlow: true }, ['cancel', 'close']],
  [atProvider, {}, []],
  [atProvider, { isSlow: true }, ['close']],
])('offers in %s with %o: %o, and explains: %s', (state, circumstances, buttons, detail) => {
  const shown = view(state, circumstances);
  // A row without a fourth entry demands that there is no explanation.
  expect([shown.buttons, shown.detail]).toEqual([buttons, detail]);
});
