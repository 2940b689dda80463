import type { CartType, OrderProcessState } from '@app/core/records';
import { ProcessStep, ProcessStepStatus } from '@app/core/records';

/**
 * "open" shows the provider's page once more, and "cancel" stops the payment. "close" leaves a slow order to itself;
 * "retry" and "back" leave one that has ended.
 */
export type ProgressButton = 'open' | 'cancel' | 'close' | 'retry' | 'back';

export interface ProgressView {
  /** In per cent. */
  progress: number;
  /** Translation keys. Without a title the last one stays. */
  title?: string;
  detail?: string;
  buttons: ProgressButton[];
  /** Nothing more happens by itself. */
  hasEnded: boolean;
}

export interface Circumstances {
  bookingType: CartType;
  isBluecode: boolean;
  /** The customer pays on a page of the provider, which has an address. */
  hasPage: boolean;
  /** The provider's page lies over the app, which will know when the page closes. */
  isPageOpen: boolean;
  /** The order may wait for the customer at a provider, though it doesn't say so. */
  mayWait?: boolean;
  /** The order has been in this state for long. */
  isSlow: boolean;
  /** The app can't tell any more how the order goes on. */
  isLost: boolean;
}

/** An error code of the app's own. Its text leaves open whether the order has gone through. */
export const ANSWER_LOST = 'ANSWERLOST';

/** Where each step begins, in per cent. */
const BEGINNINGS: Partial<Record<ProcessStep, number>> = {
  [ProcessStep.ReservationMV]: 0,
  [ProcessStep.ReservationPartner]: 0,
  [ProcessStep.PreAuthorizePayment]: 20,
  [ProcessStep.OrderMV]: 40,
  [ProcessStep.OrderPartner]: 40,
  [ProcessStep.FinalizePayment]: 60,
  [ProcessStep.SendTickets]: 80,
  [ProcessStep.Completed]: 100,
};

/** What each status adds to the beginning of its step, in per cent. */
const PORTIONS: Partial<Record<ProcessStepStatus, number>> = {
  [ProcessStepStatus.New]: 0,
  [ProcessStepStatus.InProgress]: 10,
  [ProcessStepStatus.WaitingExternalRedirected]: 10,
  [ProcessStepStatus.Completed]: 20,
  [ProcessStepStatus.Failed]: 10,
  [ProcessStepStatus.Cancelled]: 10,
};

/** What the customer sees of an order, and can do about it. */
export function progressView(state: OrderProcessState, circumstances: Circumstances): ProgressView {
  const { currentProcessStep: step, failReason } = state;
  const status = statusOf(state);
  const { bookingType, isBluecode, mayWait, isSlow, isLost } = circumstances;
  const [beginning, portion] = [BEGINNINGS[step], PORTIONS[status]];
  const isKnown = beginning !== undefined && portion !== undefined;
  const progress = isKnown ? Math.min(beginning + portion, 100) : 0;

  if (hasFailed(state)) {
    return {
      // The bar is never full after a failure.
      progress: Math.min(progress, 90),
      title: `payment.progress.${isKnown ? step : ProcessStep.Undef}.FAILED.${bookingType}`,
      detail: failReason && `payment.progress.server.${failReason}`,
      buttons: [state.retryOrderPossible ? 'retry' : 'back'],
      hasEnded: true,
    };
  }
  if (isLost) return { progress, title: `payment.error.${ANSWER_LOST}`, buttons: ['retry'], hasEnded: true };

  const offered = isAtProvider(state) || mayWait ? buttonsAtProvider(circumstances) : [];
  // Bluecode refuses to cancel an order that doesn't wait there yet.
  const isTooEarly = isBluecode && !isAtProvider(state) && !isSlow;
  const buttons = offered.filter((button) => button !== 'cancel' || !isTooEarly);
  const view = {
    progress,
    title: isKnown ? `payment.progress.${step}.${status}.${bookingType}` : undefined,
    hasEnded: false,
  };
  // Bluecode may refuse to cancel.
  const canLeave = buttons.includes('cancel') && !isBluecode;
  // A provider waits for the customer. All others go on by themselves.
  const detail = isSlow && !isAtProvider(state) ? 'payment.progress.slow' : undefined;
  if (!isSlow || canLeave) return { ...view, detail, buttons };
  return { ...view, detail, buttons: [...buttons, 'close'] };
}

/** The provider's page may have been closed, or never have opened. */
function buttonsAtProvider({ isBluecode, hasPage, isPageOpen }: Circumstances): ProgressButton[] {
  if (hasPage && !isPageOpen) return ['open', 'cancel'];
  return isBluecode ? ['cancel'] : [];
}

/** An order at its last step is complete, whatever the back end says of that step. */
const statusOf = (state: OrderProcessState): ProcessStepStatus =>
  state.currentProcessStep === ProcessStep.Completed
    ? ProcessStepStatus.Completed
    : state.currentProcessStepStatus;

/** The customer is busy on a page or in an app of the provider. */
export const isAtProvider = (state: OrderProcessState): boolean =>
  statusOf(state) === ProcessStepStatus.WaitingExternalRedirected;

/** The order has got past the question whether the customer pays, or has been given up. */
export function isDecided(state: OrderProcessState): boolean {
  const { currentProcessStep: step } = state;
  const isPreAuthorized =
    step === ProcessStep.PreAuthorizePayment && statusOf(state) === ProcessStepStatus.Completed;
  return isPreAuthorized || hasFailed(state) || (BEGINNINGS[step] ?? 0) >= BEGINNINGS[ProcessStep.OrderMV]!;
}

/** The order stands, whatever becomes of its e-mail. */
export const isPaid = ({ currentProcessStep: step }: OrderProcessState): boolean =>
  step === ProcessStep.SendTickets || step === ProcessStep.Completed;

export function hasFailed(state: OrderProcessState): boolean {
  const status = statusOf(state);
  return status === ProcessStepStatus.Failed || status === ProcessStepStatus.Cancelled;
}
