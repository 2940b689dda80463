import type { IsoDate } from './common';
import type { EventItem } from './event';
import type { EventId, PerformanceId, PreOrderId } from './ids';
import type { Order } from './order';
import type { CreditCard, PaymentProcessingType } from './payment';
import type { PerformanceReservation, SeatReservation } from './reservation';

/** A price at which lottery tickets are to be had. It has no id. */
export interface PreOrderPrice {
  label: string;
  price: number;
  fee?: number;
  /** `price` already contains `fee`. */
  feeInclusive?: boolean;
  currency: string;
}

/** Two prices may be of the same amount, such as one for the stalls and one for the gallery. */
export const isSamePrice = (one: PreOrderPrice, other: PreOrderPrice): boolean =>
  one.price === other.price && one.label === other.label;

/** The terms of a performance's ticket lottery. */
export interface PreOrderType {
  id: number;
  /** The most tickets that one entry may ask for. */
  maxTickets: number;
  /** The most lotteries that one customer may take part in. */
  maxActivePreOrders?: number;
  prices: PreOrderPrice[];
}

/** One ticket of an entry. */
export interface LotteryCartItem extends PreOrderPrice {
  selectedPriceBrutto: number;
}

export interface AccessibilityRequest {
  comment: string;
  numberOfWheelchairSeats: number;
  numberOfADANonWheelchairSeats: number;
}

/** An entry that is still being filled in; sent as it is to take part. */
export interface LotteryCart {
  eventId: EventId;
  performanceId: PerformanceId;
  items: LotteryCartItem[];
  /** Pays by itself if the entry is drawn. */
  providedCreditCard?: CreditCard;
  accessibilityRequest?: AccessibilityRequest;
}

export const PreOrderStatus = {
  New: 'NEW',
  InProgress: 'IN_PROGRESS',
  WaitingForUser: 'WAITING_FOR_USER',
  Cancelled: 'CANCELLED',
  Completed: 'COMPLETED',
  NotExecutable: 'NOT_EXECUTABLE',
  NoReaction: 'NO_REACTION',
  Failed: 'FAILED',
} as const;
export type PreOrderStatus = (typeof PreOrderStatus)[keyof typeof PreOrderStatus];

/** An entry in the ticket lottery of a sold-out performance. */
export interface PreOrder extends LotteryCart {
  id: PreOrderId;
  preOrderTypeId: number;
  status: PreOrderStatus;
  /** The back end counts the entry as over. */
  expired: boolean;
  event: EventItem;
  /** The booking of a paid entry. */
  order?: Order;
  /** The seats of a drawn entry. */
  performanceReservation?: PerformanceReservation<SeatReservation[]>;
  /** When the draw takes place. */
  processingDate?: IsoDate;
  /** After how long the next draw follows. */
  minutesBetweenProcessing?: number;
  /** Until when a drawn entry can be paid. */
  paymentDueDate?: IsoDate;
  /** How long people have to pay after the draw. */
  minutesWaitingForUser?: number;
}

/** How an entry stands, as far as it makes a difference to the customer. */
export const STATUS_GROUPS: Record<PreOrderStatus, 'new' | 'payment-needed' | 'completed' | 'failed'> = {
  NEW: 'new',
  IN_PROGRESS: 'new',
  WAITING_FOR_USER: 'payment-needed',
  COMPLETED: 'completed',
  CANCELLED: 'failed',
  NOT_EXECUTABLE: 'failed',
  NO_REACTION: 'failed',
  FAILED: 'failed',
};

/** An entry that was lost, missed, left or has failed is over, even before the back end counts it so. */
export const isEntryOver = ({ status, expired }: { status: PreOrderStatus; expired?: boolean }): boolean =>
  !!expired || STATUS_GROUPS[status] === 'failed';

export interface PreOrderListResponse {
  preOrders: PreOrder[];
  preOrderTypes?: PreOrderType[];
}

/** Lets a stored card pay if the entry is drawn. */
export interface AutoPaymentInfo {
  creditCardInfo: CreditCard;
  paymentProcessingType: typeof PaymentProcessingType.StripeCC;
}
