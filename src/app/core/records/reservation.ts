import type { List } from 'immutable';
import type { CartLineItem } from './checkout';
import type { Extensible, FormDefinition } from './common';
import type {
  EventId,
  PriceGroupId,
  PromotionId,
  QuotaId,
  SeatId,
  SectorId,
  TicketCategoryId,
  UserId,
} from './ids';
import type { PriceGroup } from './price';
import type { EPromotionInfoPosition, PromotionPosition } from './promotion';
import type { NotBookableReason, PromotionErrorCode, TicketAssignmentRejectReason } from './refusals';
import type { RowTicketLabelType, SpecialSeatType } from './seatplan';
import type { SubscriptionOption, UserSubscription } from './subscription';
import type { User } from './user';

/** One reserved seat, or one place that the back end picks. */
export interface SeatReservation {
  /** The seat's id; for a best-seat place its sequential number. */
  externalId: SeatId;
  sectorId?: SectorId;
  sectorName?: string;
  number?: string | number;
  row?: string | number;
  rowTicketLabelType?: RowTicketLabelType;
  comment?: string;
  ticketCategoryId: TicketCategoryId;
  ticketCategoryName?: string;
  priceRuleGroupId: PriceGroupId;
  defaultPriceRuleGroupId?: PriceGroupId;
  /** Only set at another group than the default one. */
  priceRuleGroupLabel?: string;
  validPriceRuleGroups?: PriceGroup[];
  /** Null after a promotion was removed. */
  promotionId?: PromotionId | null;
  promotionLabel?: string | null;
  promotionPosition?: PromotionPosition;
  promotionSelectionInfoPosition?: EPromotionInfoPosition;
  promotionSelectionInfoLabel?: string;
  applicabilityFailReasons?: ApplicabilityFailReason[];
  specialSeatType?: SpecialSeatType;
  color?: string;
  executedPriceBrutto?: number;
  defaultPriceBrutto?: number;
  fee?: number;
  feeInclusive?: boolean;
  currency?: string;
  /** Kept free next to its block: neither a ticket nor part of any sum. */
  gapSeat?: boolean;
  contact?: Contact;
  refusedContact?: boolean;
  /** The person whom the ticket is for, when that isn't the buyer. */
  assignedUser?: AssignedUser;
}

/** Codes of the promotions, and the back end's own rules for a reservation. */
export type ApplicabilityFailReason = Extensible<PromotionErrorCode>;

export const TicketAssignmentStatus = {
  APPROVED: 'APPROVED',
  PENDING: 'PENDING',
  REJECTED: 'REJECTED',
  UNKNOWN: 'UNKNOWN',
  BROKEN: 'BROKEN',
} as const;
export type TicketAssignmentStatus = (typeof TicketAssignmentStatus)[keyof typeof TicketAssignmentStatus];

export interface AssignedUser {
  userEmail: string;
  user?: User;
  hasPermission?: boolean;
  status?: TicketAssignmentStatus;
  rejectReason?: TicketAssignmentRejectReason;
  /** The buyer, named a second time. */
  assignmentDuplicationOfExecutingUser?: boolean;
  subscriptions?: UserSubscription[];
}

/** The rule that keeps seats free beside a block. */
export interface SeatGapConfiguration {
  userDecidesTicketAmount: boolean;
  /** The side that has to stay free. */
  seatSelectionValidation: 'EAST' | 'WEST' | 'EAST_WEST';
}

export interface RequiredPromotion {
  id: PromotionId;
  promotionLabel: string;
}

export interface ContactForm extends FormDefinition {
  /** One contact for each ticket in place of one for the whole reservation. */
  perTicket: boolean;
  optional: boolean;
}

export interface Contact {
  id?: number;
  userId?: UserId;
  firstname?: string;
  lastname?: string;
  email?: string;
  phone?: string;
  /** Fields named by the contact form. */
  [field: string]: unknown;
}

/** One performance's reservation; the store holds its seats in an immutable list, the back end sends an array. */
export interface PerformanceReservation<Seats extends Iterable<SeatReservation> = List<SeatReservation>> {
  id?: number;
  /** A number here, as the back end wants the record back as it has sent it. */
  performanceId: number;
  eventId: EventId;
  /** Absent for regular seats. */
  quotaId?: QuotaId;
  seatReservations: Seats;
  executedPriceBrutto?: number;
  currency?: string;
  freeSeating?: boolean;
  /** Present where parties have to keep seats free between them. */
  seatGapConfiguration?: SeatGapConfiguration;
  requiredPromotions?: RequiredPromotion[];
  promotionId?: PromotionId | null;
  promotionLabel?: string | null;
  promotionPosition?: PromotionPosition;
  errors?: NotBookableReason[];
  applicabilityFailReasons?: ApplicabilityFailReason[];
  /** The booking passes through the cart-configuration page. */
  needsConfiguration?: boolean;
  contactForm?: ContactForm;
  refusedContact?: boolean;
  requiredSubscriptionOptions?: SubscriptionOption[];
  lineItems?: CartLineItem[];
  showPriceDifference?: boolean;
  priceDifference?: number;
}

interface ReservationState<Reservation, Reservations> {
  selected?: Reservation;
  /** The last reservation that the back end accepted without complaint. */
  previous?: Reservation;
  /** The same seats with a promotion applied. */
  alternatives: Reservations;
  /** Names the request that this answers. */
  uuid?: string;
  requiredSubscriptionOptions?: SubscriptionOption[];
}

/** A performance's reservation as the store holds it. */
export type PerformanceReservationState = ReservationState<
  PerformanceReservation,
  List<PerformanceReservation>
>;

/** A performance's reservation as the back end sends it. */
export type PerformanceReservationResponse = ReservationState<
  PerformanceReservation<SeatReservation[]>,
  PerformanceReservation<SeatReservation[]>[]
>;

/** What the user wants of one performance, before any seat is chosen. */
export interface CartPreferences {
  /** The seat from which the current gap block was computed. */
  seedSeatId?: SeatId;
  numberOfTickets?: number;
  maxTicketsInCart?: number;
  highlightSeatsWithPromotionId?: PromotionId;
  highlightSeatsWithPriceGroupId?: PriceGroupId;
}

export type RouteCommands = (string | number)[];

/** The navigation extras that actions carry. */
export interface RouteExtras {
  /** A list repeats its parameter. */
  queryParams?: Record<string, string | number | boolean | null | undefined | readonly number[]>;
  replaceUrl?: boolean;
  /** Hands the new `state` over even when the user is on that page already. */
  onSameUrlNavigation?: 'reload';
  state?: Record<string, unknown>;
  animated?: boolean;
  animationDirection?: 'forward' | 'back';
}

/** Where a booking step leads. */
export interface BookingNavigation {
  /** Null stays on the page. */
  redirectUrl: RouteCommands | null;
  navigationOptions?: RouteExtras;
}

export interface RouterNavigation {
  commands: RouteCommands;
  extras?: RouteExtras;
}
