import type { Html } from './common';
import type { SeatState } from './enums';
import type { PriceGroupId, PromotionId, QuotaId, TicketCategoryId } from './ids';

export const PriceGroupType = { ListPriceGroup: 'PRICE_LIST', PromotionPriceGroup: 'PROMOTION' } as const;
export type PriceGroupType = (typeof PriceGroupType)[keyof typeof PriceGroupType];

/** One price list of a performance. */
export interface PriceGroup {
  id: PriceGroupId;
  groupName: string;
  comment?: Html;
  /** A group without a type is a list price group. */
  type?: PriceGroupType;
  quotaId?: QuotaId;
  /** The promotions that sell at this group's prices. */
  promotionIds?: PromotionId[];
  defaultPriceGroup: boolean;
  showAsBookingOption?: boolean;
  minSalesPriceBrutto?: number;
  maxSalesPriceBrutto?: number;
  currency?: string;
  ticketPrices: TicketPrice[];
}

/** What one ticket category costs in one price group. */
export interface TicketPrice {
  ticketPriceId: number;
  ticketCategoryId: TicketCategoryId;
  ticketCategory: string;
  price: number;
  fee?: number;
  /** The price already holds the fee. */
  feeInclusive?: boolean;
  currency: string;
  currencySymbol?: string;
  color?: string;
  seatState: SeatState;
  priceGroupLabel?: string;
  /** Only on rows that the app merged from categories of the same name. */
  minPrice?: number;
  maxPrice?: number;
}

/** One answer of the back end: the regular prices of a performance, those of a quota, or those in a package. */
export interface PricesEntry {
  ticketpriceGroups: PriceGroup[];
  loaded: boolean;
  fetching: boolean;
}
