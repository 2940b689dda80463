import type { Map } from 'immutable';
import type { Html, Image, IsoDate } from './common';
import type { EventItem } from './event';
import type { PackageId, PackageItemId, PriceGroupId, RegionId, SeatId, UserId } from './ids';
import type { QueryItem } from './query-item';
import type { ReservationErrorCode } from './refusals';
import type { AssignedUser, ContactForm, SeatReservation } from './reservation';
import type { Seat } from './seatplan';
import type { Subscription } from './subscription';

/** A price category in which a package is sold. */
export interface PackagePriceRuleGroup {
  id: PriceGroupId;
  groupName: string;
  isPriceRuleGroupAvailable?: boolean;
  minSalesPriceBrutto?: number;
  currency?: string;
}

/** One place of a package, filled with a performance by the customer or from the start. */
export interface PackageItem {
  id: PackageItemId;
  events?: EventItem[];
  /** Filters for the choice of the event. */
  queryItems?: QueryItem[];
  /** May stay empty. */
  optional?: boolean;
}

export const PackageItemType = {
  EVENTSELECTABLE: 'EVENTSELECTABLE',
  DATESELECTABLE: 'DATESELECTABLE',
  FIX: 'FIX',
} as const;
export type PackageItemType = (typeof PackageItemType)[keyof typeof PackageItemType];

export const PackageItemStatus = { AVAILABLE: 'AVAILABLE', UNAVAILABLE: 'UNAVAILABLE' } as const;
export type PackageItemStatus = (typeof PackageItemStatus)[keyof typeof PackageItemStatus];

export const PackageRestriction = { SAME_DAY: 'SAME_DAY' } as const;
export type PackageRestriction = (typeof PackageRestriction)[keyof typeof PackageRestriction];

/** Several performances that are sold as one booking. */
export interface Package {
  id: PackageId;
  title: string;
  subtitle?: Html;
  shortDescription?: Html;
  description?: Html;
  listSubtitle1?: string;
  listSubtitle2?: string;
  listSubtitle3?: string;
  images?: Image[];
  type: PackageItemType;
  status: PackageItemStatus;
  presalesStart?: IsoDate;
  priceRuleGroups: PackagePriceRuleGroup[];
  packageItems: PackageItem[];
  packageItemSelectionRestrictions?: { type: PackageRestriction }[];
  events?: EventItem[];
  showEventPreview?: boolean;
  regions?: { id: RegionId }[];
  /** Seats are dealt out by the box office, not picked on the plan. */
  useBestSeatReservation?: boolean;
  /** Every ticket belongs to a named person. */
  namedTicketAssignments?: boolean;
  /** 0 is no limit. */
  maxAmountOfPersons?: number;
  /** An empty form asks for nothing. */
  customerForm?: Partial<ContactForm>;
  titleEvent?: string;
  commentEvent?: string;
  titlePerson?: string;
  commentPerson?: string;
  /** The name of an info file. */
  faqPage?: string;
  subscriptions?: Subscription[];
  searchable?: boolean;
  /** Until when, at least, the membership of a named person must run. */
  minSubscriptionValidity?: IsoDate;
}

export type TicketAssignedPerson = AssignedUser;

export type PackageSeat = Pick<Seat, 'id' | 'sectorId' | 'ticketCategoryId'> & Partial<Seat>;

export interface PackageSeatWithPrice {
  seat: PackageSeat;
  price: number;
  currency: string;
}

/** A place of the package that has its performance. */
export interface PackageReservationItem {
  id: number;
  packageItem: { id: PackageItemId };
  /** The event, with the chosen date as its selected performance. */
  performance: EventItem;
  seatsWithPrices?: PackageSeatWithPrice[];
  status?: ReservationErrorCode;
  freeSeating?: boolean;
  /** The box office had to move the party to other seats. */
  seatsChanged?: boolean;
}

export const PackageReservationState = {
  INCOMPLETE: 'INCOMPLETE',
  BOOKABLE: 'BOOKABLE',
  COMPLETED: 'COMPLETED',
  READYFORRESERVATION: 'READYFORRESERVATION',
  BROKEN: 'BROKEN',
  INVALID_DUE_TO_RESTRICTION: 'INVALID_DUE_TO_RESTRICTION',
} as const;
export type PackageReservationState = (typeof PackageReservationState)[keyof typeof PackageReservationState];

/** The booking of a package, kept by the back end; every answer replaces it as a whole. */
export interface PackageReservation {
  id: number;
  packageId: PackageId;
  executingUserId?: UserId;
  status?: PackageReservationState;
  numberOfPersons?: number;
  /** Only for packages with named persons: where it is present, its length counts the persons. */
  ticketAssignedPersons?: TicketAssignedPerson[];
  priceRuleGroup?: PackagePriceRuleGroup;
  selectedItems?: PackageReservationItem[];
}

export interface PackageReservationEntry {
  /** Null until the first answer. */
  reservation: PackageReservation | null;
  /** Seats picked for a place of the package and not yet sent. */
  seatReservations: Map<PackageItemId, Map<SeatId, SeatReservation>>;
}
