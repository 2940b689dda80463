/*
 * Works out the price groups of a date: general lists, promotions and quotas, each with one ticket
 * price per category it covers. toPriceGroups collects the pricing functions, and toTicketPrices
 * applies them to the venue's prices. Categories and prices are matched by position throughout, so
 * their order must not change on the way. The lowest and highest price are added at the end, once
 * all groups are known.
 */
import { roundToCents } from '../../../src/app/core/records/helpers/credits.ts';
import type {
  PriceGroup,
  QuotaId,
  SubscriptionId,
  TicketPrice,
} from '../../../src/app/core/records/index.ts';
import { PriceGroupType } from '../../../src/app/core/records/price.ts';
import type { Language, Localized } from '../language.ts';
import { inLanguage } from '../language.ts';
import { promotionsOf, quotasOf, seatsLeft } from '../on-offer.ts';
import type { PriceList, Pricing } from '../price-lists.ts';
import { CURRENCY, priceLists, regularPrices } from '../price-lists.ts';
import type { ShowDate } from '../production.ts';
import type { Venue } from '../venues.ts';

/** From the best seats to the last row. On the seat plan they stand out from a light page and from a dark one. */
const colours = ['#b9326f', '#d0563c', '#bd8012', '#2b8a50', '#2b78a8'];

/**
 * The venue's id leads and the position follows: the second category of venue 3 is 31. This keeps
 * ids distinct for up to ten categories, while the colours cover five.
 */
export const ticketCategories = ({ id, prices }: Venue, language: Language) =>
  prices.map((_price, index) => ({
    id: id * 10 + index,
    name: `${inLanguage({ de: 'Kategorie', en: 'Category' }, language)} ${index + 1}`,
    color: colours[index],
  }));

/** All price lists of a date that somebody with these memberships gets to see, the regular one first. */
export function toPriceGroups(
  date: ShowDate,
  language: Language,
  held: SubscriptionId[],
  promotions = promotionsOf(date),
): PriceGroup[] {
  const say = (text: Localized) => inLanguage(text, language);
  // The held memberships filter only these general lists. The quotas below are added whatever the
  // caller holds.
  const lists = priceLists
    .filter(({ onlyFor }) => !onlyFor || held.includes(onlyFor))
    .map(({ id, name, comment, prices }) => ({
      id,
      groupName: say(name),
      comment: comment && say(comment),
      type: PriceGroupType.ListPriceGroup,
      defaultPriceGroup: id === regularPrices.id,
      showAsBookingOption: !date.packageOnly,
      ticketPrices: toTicketPrices(date, language, { id, name, prices }),
    }));
  const quotas = quotasOf(date);
  // The leading undefined stands for seats outside any quota. One reducing promotion on a date
  // with two quotas thus gives three groups.
  const reductions = [undefined, ...quotas].flatMap((quota) =>
    promotions.flatMap(({ id: promotionId, label: name, prices: reduce }) => {
      // A promotion without a pricing function has no price list of its own.
      if (!reduce) return [];
      // The app tells price lists apart by their ids.
      const id = quota ? quota.id * 1000 + promotionId : promotionId;
      // The reduction works on the quota's prices, not the regular ones: if a quota turns 50 into
      // 40, a tenth off gives 36. Outside a quota it starts from the regular price.
      const prices: Pricing = (regular, genre) => reduce(quota?.prices(regular, genre) ?? regular, genre);
      // Quota 2 with promotion 15 gets id 2015. Promotion ids must stay below 1000, or two
      // combinations could share an id.
      return {
        id,
        groupName: say(name),
        type: PriceGroupType.PromotionPriceGroup,
        quotaId: quota?.id,
        promotionIds: [promotionId],
        defaultPriceGroup: false,
        ticketPrices: toTicketPrices(date, language, { id, name, prices }, quota?.id),
      };
    }),
  );
  // A promotion is listed here only if it names this very quota object; includes compares by
  // identity, not by id.
  const ofQuotas = quotas.map((quota) => ({
    id: quota.id,
    groupName: say(quota.label),
    type: PriceGroupType.ListPriceGroup,
    quotaId: quota.id,
    promotionIds: promotions.filter(({ quotas }) => quotas?.includes(quota)).map(({ id }) => id),
    defaultPriceGroup: true,
    ticketPrices: toTicketPrices(date, language, { ...quota, name: quota.label }, quota.id),
  }));
  return [...lists, ...reductions, ...ofQuotas].map((group): PriceGroup => {
    // Each group needs at least one price, because the minimum of an empty list is Infinity.
    const prices = group.ticketPrices.map(({ price }) => price);
    return {
      ...group,
      minSalesPriceBrutto: Math.min(...prices),
      maxSalesPriceBrutto: Math.max(...prices),
      currency: CURRENCY,
    };
  });
}

/** What each category costs by one price list. */
function toTicketPrices(
  date: ShowDate,
  language: Language,
  { id, name, prices }: Pick<PriceList, 'id' | 'name' | 'prices'>,
  quotaId?: QuotaId,
): TicketPrice[] {
  const { genre, venue } = date.production;
  const categories = ticketCategories(venue, language);
  // Asked once for the whole list, so all categories of a group show the same seat state.
  const left = seatsLeft(date, quotaId);
  // A price list may cover fewer categories than the venue has, but not more, since each price
  // looks up its category by index. The third price of list 12 gets id 122. The venue's fee is
  // added only outside quotas and on dates that aren't free.
  return prices(venue.prices, genre).map((price, index) => ({
    ticketPriceId: id * 10 + index,
    ticketCategoryId: categories[index].id,
    ticketCategory: categories[index].name,
    price: date.isFree ? 0 : roundToCents(price),
    ...(venue.fee &&
      !quotaId &&
      !date.isFree && { fee: venue.fee.amount, feeInclusive: venue.fee.isIncluded }),
    currency: CURRENCY,
    currencySymbol: '€',
    color: categories[index].color,
    seatState: left,
    priceGroupLabel: inLanguage(name, language),
  }));
}
