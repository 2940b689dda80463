/*
 * Works out what tickets cost inside a package. The factor of a price category is applied to
 * regular prices, once for the full price list of a date and once for the least that a person pays
 * for the whole package. Both go through `priceInPackage`, so a single ticket costs the same in
 * either.
 */
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type { PriceGroup } from '../../src/app/core/records/index.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { PackageOffer, PriceCategory } from '../season/packages.ts';
import { datesOf } from '../season/packages.ts';
import type { ShowDate } from '../season/production.ts';
import { toPriceGroups } from '../season/records/prices.ts';
import type { Season } from '../season/season.ts';

/**
 * A regular price of 45 with a factor of 0.8 becomes 36. Each ticket is rounded by itself, before
 * anything is added up.
 */
export const priceInPackage = (regular: number, { factor }: PriceCategory): number =>
  roundToCents(regular * factor);

/** The regular price list of a date, as it is in a package. Nobody pays fees there. */
export function toPackagePrices(date: ShowDate, category: PriceCategory, language: Language): PriceGroup {
  // Only the first price group is used, and it has to exist.
  const [regular] = toPriceGroups(date, language, []);
  const groupName = inLanguage(category.name, language);
  const ticketPrices = regular.ticketPrices.map((ticket) => ({
    ...ticket,
    price: priceInPackage(ticket.price, category),
    fee: undefined,
    feeInclusive: undefined,
    priceGroupLabel: groupName,
  }));
  // The lowest and highest price must come from the reduced tickets, as the values spread from
  // `regular` are still the full ones.
  const prices = ticketPrices.map(({ price }) => price);
  return {
    ...regular,
    groupName,
    showAsBookingOption: true,
    ticketPrices,
    minSalesPriceBrutto: Math.min(...prices),
    maxSalesPriceBrutto: Math.max(...prices),
  };
}

/** What one person pays at least. */
export const lowestPrice = (season: Season, { items }: PackageOffer, category: PriceCategory): number =>
  roundToCents(
    items
      .filter(({ isOptional }) => !isOptional)
      .map((item) => Math.min(...datesOf(season, item).flatMap(({ production }) => production.venue.prices)))
      .reduce((sum, price) => sum + priceInPackage(price, category), 0),
  );
