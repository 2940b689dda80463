import { PriceGroupType, SeatState } from '../../../src/app/core/records/enums.ts';
import type { PriceGroup, SubscriptionId } from '../../../src/app/core/records/index.ts';
import type { Language } from '../language.ts';
import { inLanguage } from '../language.ts';
import { priceLists, regularPrices } from '../price-lists.ts';
import type { ShowDate } from '../production.ts';
import { promotionsOf, quotasOf } from '../promotions.ts';
import type { Venue } from '../venues.ts';

/** From the best seats to the last row, as on the seat plan. */
const colours = ['#8c1d4f', '#c0503a', '#d99a1e', '#1e7b45', '#1d5c6b'];

export const ticketCategories = ({ id, prices }: Venue, language: Language) =>
  prices.map((_price, index) => ({
    id: id * 10 + index,
    name:
      prices.length > 1
        ? `${inLanguage({ de: 'Kategorie', en: 'Category' }, language)} ${index + 1}`
        : inLanguage({ de: 'Freie Platzwahl', en: 'Free seating' }, language),
    color: colours[index],
  }));

/** All price lists of a date that somebody with these memberships gets to see, the regular one first. */
export function toPriceGroups(date: ShowDate, language: Language, held: SubscriptionId[]): PriceGroup[] {
  const { genre, venue } = date.production;
  const categories = ticketCategories(venue, language);
  const last = categories.length - 1;

  const toGroup = (group: Omit<PriceGroup, 'ticketPrices'>, prices: number[], fee?: Venue['fee']) => ({
    ...group,
    minSalesPriceBrutto: Math.min(...prices),
    maxSalesPriceBrutto: Math.max(...prices),
    currency: 'EUR',
    ticketPrices: prices.map((price, index) => ({
      ticketPriceId: group.id * 10 + index,
      ticketCategoryId: categories[index].id,
      ticketCategory: categories[index].name,
      price,
      ...(fee && { fee: fee.amount, feeInclusive: fee.isIncluded }),
      currency: 'EUR',
      currencySymbol: '€',
      color: categories[index].color,
      // The cheap seats go first.
      seatState: date.seats === SeatState.LOW && last > 0 && index === last ? SeatState.FULL : date.seats,
      priceGroupLabel: group.groupName,
    })),
  });

  return [
    ...priceLists
      .filter(({ onlyFor }) => !onlyFor || held.includes(onlyFor))
      .map((list) =>
        toGroup(
          {
            id: list.id,
            groupName: inLanguage(list.name, language),
            comment: list.comment && inLanguage(list.comment, language),
            type: PriceGroupType.ListPriceGroup,
            defaultPriceGroup: list === regularPrices,
            showAsBookingOption: !date.packageOnly,
          },
          list.prices(venue.prices, genre),
          venue.fee,
        ),
      ),
    ...promotionsOf(date).flatMap(({ id, label, prices }) =>
      prices
        ? toGroup(
            {
              id,
              groupName: inLanguage(label, language),
              type: PriceGroupType.PromotionPriceGroup,
              promotionIds: [id],
              defaultPriceGroup: false,
            },
            prices(venue.prices, genre),
            venue.fee,
          )
        : [],
    ),
    ...quotasOf(date).map((quota) =>
      toGroup(
        {
          id: quota.id,
          groupName: inLanguage(quota.label, language),
          type: PriceGroupType.ListPriceGroup,
          quotaId: quota.id,
          promotionIds: promotionsOf(date)
            .filter(({ quotas }) => quotas?.includes(quota))
            .map(({ id }) => id),
          defaultPriceGroup: true,
        },
        quota.prices(venue.prices, genre),
      ),
    ),
  ];
}
