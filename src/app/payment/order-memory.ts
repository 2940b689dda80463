import type {
  OrderId,
  OrderProcessState,
  OrderReminder,
  OrderStatus,
  PaymentInfo,
  StartOrderResponse,
  User,
} from '@app/core/records';
import { isSameCustomer, PaymentProcessingType } from '@app/core/records';
import { isAtProvider, isDecided } from './order-progress/progress-view';
import { isSamePurchase } from './same-cart';
import { withoutSecrets } from './without-secrets';

/*
 * What the app remembers of the last order, and what it makes of that. `OrderMemoryService` keeps it on the device.
 *
 *   sent ─┬─ lost
 *         ├─ refused
 *         ├─ started
 *         └─ asked ── agreed ── heard
 *
 * A consent that the back end refuses leads from "agreed" back to "asked". "started" becomes "asked" when the customer turns
 * away from an order that doesn't say whether it waits for them.
 */

const THREE_DAYS_MS = 259_200_000;

export type OrderAttempt = Omit<OrderReminder, 'date' | 'consent' | 'earlier' | 'hasTurnedAway'> & {
  status: OrderStatus;
};

/** The order that is remembered once an attempt has been sent, and again once it has been answered. */
export function remember(last: OrderReminder | undefined, attempt: OrderAttempt): OrderReminder | undefined {
  const reminder = withoutSecrets(attempt);
  // Until the back end has answered, nothing has taken the place of the order before.
  if (attempt.status === 'sent') return { ...reminder, earlier: last && { ...last, earlier: undefined } };
  const before = last?.earlier;
  // Another try to pay for the same turns away from the order before.
  const earlier = before && {
    ...before,
    hasTurnedAway:
      before.hasTurnedAway || before.paymentInfo.reservationKey === attempt.paymentInfo.reservationKey,
  };
  // If the app is closed now, its next start tells of the order before, which may have been paid, and not of the refusal.
  const isBack = attempt.status === 'refused' && !!earlier?.response?.orderId;
  return isBack ? earlier : { ...reminder, earlier };
}

/**
 * The customer has turned away from paying. They may have paid just before, so the order stays remembered. `mayWait` is for
 * one that doesn't say whether it waits for them. It is taken to do so, or it would keep them from any other way to pay.
 */
export function turnAway(
  last: OrderReminder | undefined,
  id: OrderId | string,
  { mayWait = false } = {},
): OrderReminder | undefined {
  if (!last || !isOf(last, id)) return last;
  const status = mayWait && statusOf(last) === 'started' ? 'asked' : last.status;
  return { ...last, status, hasTurnedAway: true };
}

/**
 * An order has come to nothing: the one before is remembered again. A later one stays. `id` is the order's own or the
 * provider's.
 */
export const giveUp = (last?: OrderReminder, id?: OrderId | string): OrderReminder | undefined =>
  isOf(last, id) ? last?.earlier : last;

/** There is nothing left to tell of an order, nor of the one before. Another window may have ordered something since. */
export const forget = (last?: OrderReminder, id?: OrderId): OrderReminder | undefined =>
  id === undefined || isOf(last, id) ? undefined : last;

/** Once the back end has heard that the customer agrees, it may refuse to hear it again. */
export const noteConsent = (
  last: OrderReminder | undefined,
  id: OrderId | string,
  change: { status: 'asked' | 'agreed' | 'heard'; consent: string },
): OrderReminder | undefined =>
  last && isOf(last, id) && statusOf(last) !== 'heard' ? { ...last, ...change } : last;

export type StartedOrderReminder = OrderReminder & { response: StartOrderResponse };

/** The back end has taken the order, whose progress can be followed. */
export const hasStarted = (reminder?: OrderReminder): reminder is StartedOrderReminder =>
  !!reminder?.response?.orderId && statusOf(reminder) !== 'refused';

/** The back end hasn't answered, so it may have taken the order or not. */
export const isUnanswered = (reminder: OrderReminder): boolean =>
  !reminder.response?.orderId && statusOf(reminder) !== 'refused';

/** Whether an order was for this cart. The key alone doesn't tell: it stays the same for other seats of a performance. */
export const isFor = (cart: PaymentInfo, { paymentInfo }: OrderReminder): boolean =>
  paymentInfo.reservationKey === cart.reservationKey && isSamePurchase(paymentInfo, cart);

/**
 * The app itself asks the customer to pay, not the page of a provider, and the question ends with the app. Whoever has turned
 * away from it isn't asked any more.
 */
export const isAskedByApp = (reminder: OrderReminder): boolean =>
  statusOf(reminder) === 'asked' && !reminder.hasTurnedAway && !reminder.response?.redirectUrl;

/** The customer has agreed to pay, and the back end doesn't know yet. */
export const hasUnheardConsent = (reminder: OrderReminder): boolean => statusOf(reminder) === 'agreed';

/**
 * What an order stands still for: that the customer agrees to pay, or that the back end hears of it. The back end's own
 * state says so only where the customer pays on the page of a provider.
 */
export function waitsFor(
  reminder: OrderReminder,
  state: OrderProcessState,
): 'customer' | 'consent' | undefined {
  const status = statusOf(reminder);
  const isAskedHere = status === 'asked' || status === 'agreed';
  if (status === 'heard' || !(isAtProvider(state) || (isAskedHere && !isDecided(state)))) return undefined;
  return status === 'agreed' ? 'consent' : 'customer';
}

/**
 * Whether the customer may have to be told what has become of an order. A failed attempt without an order's id was
 * explained at once.
 */
export function mayBeNews(reminder: OrderReminder, user: User | undefined): boolean {
  const { date, response, userId: id, userEmail: email } = reminder;
  return (
    Date.now() - Date.parse(date) < THREE_DAYS_MS &&
    (statusOf(reminder) === 'sent' || !!response?.orderId) &&
    (id === undefined || isSameCustomer({ id, email }, user))
  );
}

/** Whether the customer should hear of it if the order has failed. */
export const isFailureNews = ({ hasTurnedAway }: OrderReminder): boolean => !hasTurnedAway;

function isOf(reminder: OrderReminder | undefined, id?: OrderId | string): boolean {
  const { orderId, externalTransactionId } = reminder?.response ?? {};
  return orderId === id || (!!id && externalTransactionId === id);
}

const { StripeApplePay, StripeGooglePay, PaypalImmediateCapture } = PaymentProcessingType;

/** Whether a wallet or PayPal asks the customer to pay. The back end only hears of it with the payment's id. */
export const isAskedByWallet = ({
  response,
  paymentProcessingType: { type },
}: Pick<OrderReminder, 'response' | 'paymentProcessingType'>): boolean =>
  !!response?.externalTransactionId &&
  [StripeApplePay, StripeGooglePay, PaypalImmediateCapture].some((each) => each === type);

const statusOf = (reminder: OrderReminder): OrderStatus => reminder.status ?? oldStatus(reminder);

/** The status of an order from an earlier version of the app, which stored none: other fields tell it. */
function oldStatus(reminder: OrderReminder): OrderStatus {
  const { response, consent } = reminder;
  if (!response) return 'sent';
  if (response.errorCode || response.clearPaymentMethod) return 'refused';
  if (!response.orderId) return 'lost';
  if (consent !== undefined) return consent ? 'agreed' : 'heard';
  return response.stripeStatus === 'requires_action' || isAskedByWallet(reminder) ? 'asked' : 'started';
}
