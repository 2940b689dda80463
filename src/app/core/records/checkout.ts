import type { Html, IsoDate } from './common';
import type { CreditId, PackageId, PromotionId } from './ids';
import type { PerformancePromotion, PromotionPosition } from './promotion';
import type { PerformanceReservationResponse, SeatReservation } from './reservation';

/** An open balance of the customer: a redeemed voucher, a welcome or referral bonus. */
export interface Credit {
  id: CreditId;
  label: Html;
  /** The whole value; what is left to spend is this less `spentCredits`. */
  credits: number;
  spentCredits: number;
  currency: string;
  /** The tickets in the cart must cost at least this much. */
  minimumPayment?: number;
  expirationDate?: IsoDate;
}

/** A credit's share in paying for the tickets. */
export interface ActivatedCredit extends Pick<Credit, 'id' | 'label' | 'currency'> {
  amount: number;
  /** What the credit holds afterwards. */
  remaining: number;
}

export interface Fee {
  value: number;
  /** The price of the cart line already contains the fee. */
  inclusive: boolean;
}

/** One line of the cart summary. Its texts are shown in the order of their names. */
export interface CartLineItem {
  text0?: Html;
  text0_5?: Html;
  text1?: Html;
  text2?: Html;
  text3?: Html;
  text4?: Html;
  fees?: Fee[];
  originalSalesPriceBruttoTotal: number;
  executedSalesPriceBruttoTotal: number;
  currency: string;
  showOriginal: boolean;
  showExecuted: boolean;
}

/** A donation that lies in the cart. */
export interface CartContributionItem {
  contributionOptionId: number;
  executedSalesPriceBrutto: number;
}

/** What was reserved, with its promotions. */
export interface CartReservationItem {
  promotionId?: PromotionId;
  promotionLabel?: string;
  promotionPosition?: PromotionPosition;
  seatReservations: SeatReservation[];
}

export const CartType = { MULTI_ITEM: 'MULTI_ITEM', VOUCHER: 'VOUCHER', PACKAGE: 'PACKAGE' } as const;
export type CartType = (typeof CartType)[keyof typeof CartType];

/** The cart as the back end keeps it until it is paid. */
export interface CartReservation {
  bookingType: CartType;
  lineItems: CartLineItem[];
  /** The price before promotions. */
  shoppingCartAmount: number;
  /** The price to pay, fees included. */
  executedShoppingCartAmount: number;
  /** The part of the price that credits may pay: the tickets. */
  executedTicketPriceAmount: number;
  /** The tax that the price to pay contains. */
  executedCartTax?: number;
  currency: string;
  showPriceDifference: boolean;
  priceDifference?: number;
  promotionLabel?: string;
  contributionItems?: CartContributionItem[];
  packageId?: PackageId;
  reservationItems?: CartReservationItem[];
}

export const SpecialCodeType = { PROMOTION: 'PROMOTION', CREDIT: 'CREDIT' } as const;
export type SpecialCodeType = (typeof SpecialCodeType)[keyof typeof SpecialCodeType];

/** A code that the back end accepted, in the spelling that redeems it. */
export interface SpecialCodeValidation {
  type: SpecialCodeType;
  specialCode: string;
}

export interface PromotionCodeRedemption {
  promotionCode: string;
  performancePromotion?: PerformancePromotion;
  performanceReservationWrapper?: PerformanceReservationResponse;
  reservation?: CartReservation;
}

export interface CreditCodeRedemption {
  /** Absent when the code brought nothing. */
  credit?: Credit;
  voucherCode: string;
}

export interface VoucherType {
  id: number;
  label: string;
  currency: string;
}

/** Puts a gift voucher into the cart. */
export interface VoucherReservationItem {
  salesChannelKey: string;
  /** In whole units of the voucher type's currency. */
  voucherAmount: number;
  voucherTypeId: number;
}
