import type {
  Contribution,
  CreditCard,
  CreditId,
  OrderId,
  OrderProcessState,
  PaymentInfo,
  PaymentProcessingType,
  PerformanceId,
} from '../../src/app/core/records/index.ts';
import { ProcessStep, ProcessStepStatus } from '../../src/app/core/records/payment.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import type { Account } from '../account/accounts.ts';
import { deliver } from '../community/inbox.ts';
import { addYear } from '../memberships/add-year.ts';
import type { PackageBooking } from '../packages/bookings.ts';
import { toContributionOption } from '../season/donations.ts';
import type { Language } from '../season/language.ts';
import { thanks } from '../season/letters.ts';
import type { State } from '../server/state.ts';
import { keepCard } from './cards.ts';
import type { Cart } from './cart.ts';
import { findDonation } from './cart.ts';
import { spendCredits } from './credits.ts';
import type { Selection } from './reservation-input.ts';
import type { SeatHolder } from './seats.ts';
import { issueVoucher } from './vouchers.ts';

/** An attempt to pay a cart. */
export interface Order {
  id: OrderId;
  account: Account;
  language: Language;
  /** What it pays for, as the customer has seen it. */
  paymentInfo: PaymentInfo;
  /** The cart when the order was sent, as `contentOf` describes it. */
  content: string;
  /** What the credits leave to pay. */
  totalAmount: number;
  creditIds: CreditId[];
  paymentProcessingType: PaymentProcessingType;
  card?: CreditCard;
  /** Names the payment at its provider. It can't be guessed, so a call that knows it may pay or cancel. */
  transactionId: string;
  /** Absent while the order waits for the customer at a provider. */
  startedAt?: number;
  /** How far it gets. */
  end: OrderProcessState;
  /** What it has taken out of the cart, until that is sold or given back. */
  purchase?: Purchase;
  isSold?: boolean;
  /** The evenings of a package, in the order in which the bill names their tickets. */
  evenings?: PerformanceId[];
}

interface Purchase {
  cart: Cart;
  selection?: Selection;
  packageBooking?: PackageBooking;
}

const { ReservationMV, PreAuthorizePayment, SendTickets, Completed, Undef } = ProcessStep;
const { InProgress, WaitingExternalRedirected, Cancelled, Failed } = ProcessStepStatus;

const STEPS: ProcessStep[] = Object.values(ProcessStep).filter((step) => step !== Undef);

/** The time for one step, so that an order takes about four seconds. */
const STEP_MS = 600;

export const BOOKED: OrderProcessState = {
  currentProcessStep: Completed,
  currentProcessStepStatus: ProcessStepStatus.Completed,
};
const CANCELLED: OrderProcessState = {
  currentProcessStep: PreAuthorizePayment,
  currentProcessStepStatus: Cancelled,
  failReason: 'PAYMENTABORTEDPREAUTHORIZATION',
  retryOrderPossible: true,
};
/** An order that is refused at the start never gets any further. */
const REFUSED: OrderProcessState = {
  currentProcessStep: ReservationMV,
  currentProcessStepStatus: ProcessStepStatus.New,
};
const OUTDATED: OrderProcessState = {
  currentProcessStep: PreAuthorizePayment,
  currentProcessStepStatus: Failed,
  failReason: 'INVALIDRESERVATION',
};

export const ordersOf = (state: State, account: Account): Order[] =>
  [...state.orders.values()].filter((order) => order.account === account);

export function progressOf({ startedAt, end }: Order): OrderProcessState {
  if (startedAt === undefined) {
    return { currentProcessStep: PreAuthorizePayment, currentProcessStepStatus: WaitingExternalRedirected };
  }
  const stepsDone = Math.floor((Date.now() - startedAt) / STEP_MS);
  return stepsDone < STEPS.indexOf(end.currentProcessStep)
    ? { currentProcessStep: STEPS[stepsDone], currentProcessStepStatus: InProgress }
    : end;
}

/** What the customer would buy right now, as a text to compare. */
export const contentOf = (account: Account): string =>
  JSON.stringify([purchaseOf(account), wonEntry(account, account.cart)?.status]);

const wonEntry = ({ lotteryEntries }: Account, { preOrderId }: Cart = {}) =>
  lotteryEntries?.find(({ id }) => id === preOrderId);

const purchaseOf = ({ cart = {}, reservations, packageBookings }: Account): Purchase => ({
  cart,
  selection: reservations?.get(cart.performanceId ?? ''),
  packageBooking: packageBookings?.get(cart.packageId ?? 0),
});

/** From now on the order runs by itself. It takes the cart away, so that nobody changes it or pays it twice. */
export function run(state: State, order: Order, from = STEPS[0]): void {
  const { account } = order;
  const purchase = purchaseOf(account);
  order.startedAt = Date.now() - STEPS.indexOf(from) * STEP_MS;
  order.purchase = purchase;
  order.evenings = purchase.packageBooking?.evenings.map(({ performanceId }) => performanceId);
  account.reservations?.delete(purchase.cart.performanceId ?? '');
  account.packageBookings?.delete(purchase.cart.packageId ?? 0);
  account.cart = undefined;
  assignSeats(state, purchase, { userId: account.user.id, sold: true });
}

/** The customer agrees at the provider. False when there is nothing left to pay. */
export function approve(state: State, order: Order): boolean {
  if (order.startedAt === undefined) {
    if (contentOf(order.account) === order.content) run(state, order, PreAuthorizePayment);
    else stop(order, OUTDATED);
  }
  return order.end !== CANCELLED && order.end !== OUTDATED;
}

/** Answers false when it is too late to cancel the order. */
export function cancel(order: Order): boolean {
  if (order.startedAt === undefined) stop(order, CANCELLED);
  return order.end === CANCELLED;
}

export const refuse = (order: Order): void => stop(order, REFUSED);

function stop(order: Order, end: OrderProcessState): void {
  order.startedAt = 0;
  order.end = end;
}

/** Orders run without a timer. Before anything is answered, this does what they have done since the last request. */
export function settleOrders(state: State): void {
  for (const order of state.orders.values()) {
    if (!order.purchase) continue;
    const { currentProcessStep, currentProcessStepStatus } = progressOf(order);
    // The tickets are paid before they are sent.
    if (STEPS.indexOf(currentProcessStep) >= STEPS.indexOf(SendTickets)) sell(state, order);
    else if (currentProcessStepStatus === Failed) giveBack(state, order);
  }
}

function sell(state: State, order: Order): void {
  const { id: orderId, account, card, creditIds, language, paymentInfo, paymentProcessingType } = order;
  const { membership, voucher } = order.purchase?.cart ?? {};
  const entry = wonEntry(account, order.purchase?.cart);
  const { contributionItems = [], currency, executedTicketPriceAmount } = paymentInfo.reservation;
  order.purchase = undefined;
  order.isSold = true;
  account.paidWith = paymentProcessingType;
  spendCredits(account, creditIds, executedTicketPriceAmount);
  if (card) {
    const { saveCreditCard, ...details } = card;
    if (saveCreditCard) keepCard(account, details);
  }
  const contributions = contributionItems.map(
    ({ contributionOptionId, executedSalesPriceBrutto: amount }): Contribution => ({
      orderId,
      amount,
      currency,
      contributionOption: toContributionOption(findDonation(contributionOptionId), language),
    }),
  );
  account.contributions = [...contributions, ...(account.contributions ?? [])];
  const memberships = [
    membership?.membership,
    ...contributionItems.map(({ contributionOptionId: id }) => findDonation(id).membership),
  ];
  for (const bought of memberships) if (bought) addYear(account, bought.id);
  if (entry) Object.assign(entry, { status: PreOrderStatus.Completed, orderId });
  deliver(account, thanks(paymentInfo.eventInfo?.basicEventInfo.name));
  // Its e-mail may fail, and nobody learns the code without it.
  if (voucher && order.end === BOOKED) issueVoucher(state, order, voucher);
}

/** Puts what was ordered back into the cart, if the order may be tried again and there is no new cart. */
function giveBack(state: State, order: Order): void {
  const { account, end, purchase } = order;
  order.purchase = undefined;
  if (!purchase) return;
  const { cart, selection, packageBooking } = purchase;
  const hasNewOne = account.cart ?? account.packageBookings?.get(cart.packageId ?? 0)?.persons.length;
  if (!end.retryOrderPossible || hasNewOne) {
    assignSeats(state, purchase);
    // The people and the evenings stay, and want new seats.
    if (packageBooking && !hasNewOne) {
      const evenings = packageBooking.evenings.map((evening) => ({ ...evening, seatIds: [] }));
      account.packageBookings?.set(packageBooking.packageId, { ...packageBooking, evenings });
    }
    return;
  }

  account.cart = cart;
  if (cart.performanceId && selection) account.reservations?.set(cart.performanceId, selection);
  if (packageBooking) account.packageBookings?.set(packageBooking.packageId, packageBooking);
  assignSeats(state, purchase, { userId: account.user.id, sold: false });
}

/** Gives the seats of a purchase to a holder. Without one, they are free again. */
function assignSeats(state: State, purchase: Purchase, holder?: SeatHolder): void {
  for (const { performanceId, seatIds } of heldSeats(purchase)) {
    const holders = state.seats.get(performanceId);
    for (const id of seatIds) {
      if (holder) holders?.set(id, holder);
      else holders?.delete(id);
    }
  }
}

const heldSeats = ({ cart, selection, packageBooking }: Purchase) => [
  ...(packageBooking?.evenings ?? []),
  {
    performanceId: cart.performanceId ?? '',
    seatIds: selection?.tickets.map(({ externalId }) => externalId) ?? [],
  },
];
