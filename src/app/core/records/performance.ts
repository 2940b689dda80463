import type { Extensible, Html, IsoDate } from './common';
import type { SeatState } from './enums';
import type { Person, Tag } from './event';
import type {
  EventId,
  OrderItemId,
  PackageId,
  PackageItemId,
  PerformanceId,
  PreOrderId,
  QuotaId,
  SubscriptionId,
} from './ids';
import type { PreOrderStatus, PreOrderType } from './pre-order';
import type { Promotion } from './promotion';
import type { Quota } from './quota';
import type { SeatplanType } from './seatplan';
import type { SubscriptionOption } from './subscription';

/** One date of an event. */
export interface Performance {
  id: PerformanceId;
  date: IsoDate;
  durationInMs?: number;
  seatState: SeatState;
  /** How many of the seats outside every quota are left. */
  nonQuotaSeatState?: SeatState;
  quotaSeatStates?: QuotaSeatState[];
  quotas?: Quota[];
  /** Anything but OK makes the date not bookable. */
  performanceState?: Extensible<'OK'>;
  presalesStart?: IsoDate;
  presalesEnd?: IsoDate;
  /** Earlier sale starts by membership. The keys are subscription ids, which JSON turns into texts. */
  specialPresaleStarts?: Record<SubscriptionId, IsoDate>;
  specialPresaleStartSubscriptions?: SubscriptionOption[];
  /** The buyer has to hold one of these memberships. */
  requiredSubscriptionOptionRests?: { subscription: SubscriptionOption }[];
  seatPlanActive?: boolean;
  freeSeating?: boolean;
  seatplanType?: SeatplanType;
  promotions?: Promotion[];
  /** Discounted tickets are available. */
  promotedPerformance?: boolean;
  promotionAlerts?: PromotionAlert[];
  packageOnlySale?: boolean;
  tags?: Tag[];
  persons?: Person[];
  performanceComment?: Html;
  performanceCommentTag?: string;
  /** The user's current lottery entry. */
  activePreOrder?: ActivePreOrder;
  preOrderType?: PreOrderType;
  preOrderPresalesStart?: IsoDate;
  /** The draw, which closes the lottery. */
  preOrderProcessingDate?: IsoDate;
  preOrderAvailableForCustomer?: boolean;
  preOrderNotAvailableError?: string;
}

export interface QuotaSeatState {
  quotaId: QuotaId;
  seatState: SeatState;
}

export interface ActivePreOrder {
  id: PreOrderId;
  status: PreOrderStatus;
  order?: { orderItems?: { id: OrderItemId }[] };
}

/** A promotion that the user can wait for. */
export interface PromotionAlert {
  tagLabel: string;
  promotionLabel?: string;
  requiredSubscriptionIds?: SubscriptionId[];
}

/** Asks for one event with its performances. What is set becomes a query parameter. */
export interface PerformanceQuery {
  salesChannelKey?: string;
  performanceId?: PerformanceId;
  eventId: EventId;
  basic?: boolean;
  additional?: boolean;
  details?: boolean;
  performanceinfo?: boolean;
  recommendationImpact?: boolean;
  includeHiddenPromotions?: boolean;
}

/** Asks for a seat plan. A package and its item are given together or not at all. */
export interface ReservationContext {
  eventId?: EventId;
  performanceId?: PerformanceId;
  packageId?: PackageId;
  packageItemId?: PackageItemId;
  quotaId?: QuotaId;
}
