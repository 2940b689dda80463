import type { PriceGroup, PriceGroupId, Promotion, PromotionId, TicketPrice } from '@app/core/records';
import { PriceGroupType } from '@app/core/records';

/** One way to buy a ticket of a category. With a promotion, its price group tells the price. */
export interface PriceRow {
  priceGroup: PriceGroup;
  ticketPrice: TicketPrice;
  promotion?: Promotion;
}

interface Category {
  /** The category's price in the default price group. */
  ticketPrice: TicketPrice;
  priceGroups: readonly PriceGroup[];
  promotions: readonly Promotion[];
  /** The price group that the user has come for. */
  priceGroupId?: PriceGroupId;
  promotionId?: PromotionId;
}

/** Puts what the user has come for, or else the regular price, before the other ways to buy the category. */
export function categoryRows({ ticketPrice, priceGroups, promotions, priceGroupId, promotionId }: Category): {
  first?: PriceRow;
  others: PriceRow[];
} {
  const priced = priceGroups.flatMap((priceGroup): PriceRow[] => {
    const price = priceGroup.ticketPrices.find(
      ({ ticketCategoryId }) => ticketCategoryId === ticketPrice.ticketCategoryId,
    );
    return price ? [{ priceGroup, ticketPrice: price }] : [];
  });
  const regular = priced.find(({ priceGroup }) => priceGroup.defaultPriceGroup);
  // An old link may name a price group that is gone, or that lacks the category.
  const wanted = priced.find(({ priceGroup }) => priceGroup.id === priceGroupId) ?? regular;
  const promotion = promotions.find(({ id }) => id === promotionId);

  return {
    first: wanted && (promotion ? { ...wanted, ticketPrice, promotion } : wanted),
    others: priced
      .filter(({ priceGroup: { type } }) => !type || type === PriceGroupType.ListPriceGroup)
      .flatMap((row) => [
        ...(row === regular
          ? promotions.filter((other) => other !== promotion).map((other) => ({ ...row, promotion: other }))
          : []),
        ...(promotion || row !== wanted ? [row] : []),
      ]),
  };
}
