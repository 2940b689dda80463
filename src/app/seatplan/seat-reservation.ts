import type {
  PackageSeat,
  PriceGroup,
  Promotion,
  SeatReservation,
  TicketCategoryId,
  TicketPrice,
} from '@app/core/records';

/** What the reservation keeps of a seat in the plan. Only packages have seats without a price group. */
export function extractDataFromSeat(seat: PackageSeat): SeatReservation {
  const { comment, sectorName, row, priceGroupId = 0 } = seat;
  return {
    externalId: seat.id,
    sectorId: seat.sectorId,
    number: seat.seatNumber,
    ticketCategoryId: seat.ticketCategoryId,
    priceRuleGroupId: priceGroupId,
    rowTicketLabelType: seat.rowTicketLabelType,
    ...(comment && { comment }),
    ...(sectorName && { sectorName }),
    ...(row && row !== '-' && { row }),
  };
}

export interface SeatPrices {
  priceGroup: PriceGroup;
  /** The regular price of the same quota. */
  defaultPriceGroup: PriceGroup;
  /** The price groups that the user may choose from. */
  validPriceGroups: PriceGroup[];
  /** In place of the colour of the ticket category. */
  color?: string;
}

/** Sells the seat at the prices of a group. One that has no price for the seat's category changes nothing. */
export function withPrice(
  seatReservation: SeatReservation,
  { priceGroup, defaultPriceGroup, validPriceGroups, color }: SeatPrices,
): SeatReservation {
  const price = priceOf(priceGroup, seatReservation.ticketCategoryId);
  if (!price) return seatReservation;
  // A category may be sold at other prices only.
  const defaultPrice = priceOf(defaultPriceGroup, seatReservation.ticketCategoryId);
  return {
    ...seatReservation,
    ticketCategoryName: price.ticketCategory,
    color: color ?? (defaultPrice ?? price).color,
    ...amountOf(price),
    currency: price.currency,
    priceRuleGroupId: priceGroup.id,
    defaultPriceRuleGroupId: defaultPrice
      ? defaultPriceGroup.id
      : (seatReservation.defaultPriceRuleGroupId ?? priceGroup.id),
    priceRuleGroupLabel: priceGroup.defaultPriceGroup ? undefined : price.priceGroupLabel,
    validPriceRuleGroups: validPriceGroups,
  };
}

/** A promotion without a price of its own leaves the price to the next answer of the back end. */
export function withPromotion(
  seatReservation: SeatReservation,
  { id, promotionLabel }: Promotion,
  priceGroup?: PriceGroup,
): SeatReservation {
  const price = priceGroup && priceOf(priceGroup, seatReservation.ticketCategoryId);
  return {
    ...seatReservation,
    promotionId: id,
    promotionLabel,
    // Of the one before.
    promotionPosition: undefined,
    ...(price && amountOf(price)),
  };
}

export const removePromotionInfo = (seatReservation: SeatReservation): SeatReservation => ({
  ...seatReservation,
  promotionId: null,
  promotionLabel: null,
});

const amountOf = ({ price: executedPriceBrutto, fee, feeInclusive }: TicketPrice) => ({
  executedPriceBrutto,
  fee,
  feeInclusive,
});

const priceOf = ({ ticketPrices }: PriceGroup, ticketCategoryId: TicketCategoryId) =>
  ticketPrices.find((price) => price.ticketCategoryId === ticketCategoryId);
