import type { PreOrderPrice, SeatReservation } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { priceTickets } from '../booking/reservation-prices.ts';
import type { Language } from '../season/language.ts';
import { toPreOrderType } from '../season/lotteries.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { notFound } from '../server/errors.ts';
import type { State } from '../server/state.ts';
import type { LotteryEntry } from './entries.ts';

/** The lottery's price of this amount. */
export function findPrice({ id, lottery }: ShowDate, amount: unknown, language: Language): PreOrderPrice {
  const price =
    lottery && toPreOrderType(lottery.terms, language).prices.find((each) => each.price === amount);
  if (!price) throw notFound(`The lottery for ${id} has no price of ${String(amount)}.`);
  return price;
}

/** The seats of an entry that was drawn, at the prices that it was entered with. */
export function wonSeats(
  state: State,
  account: Account,
  { date, items, seats = [] }: LotteryEntry,
  language: Language,
): SeatReservation[] {
  const { seatReservations } = priceTickets(state, { language, account }, date, {
    // The seat has a category.
    tickets: seats.map((externalId) => ({
      externalId,
      ticketCategoryId: 0,
      priceRuleGroupId: regularPrices.id,
    })),
  });
  return seatReservations.map((seat, index) => {
    const { label, price, ...fees } = findPrice(date, items[index].price, language);
    return {
      ...seat,
      fee: undefined,
      ...fees,
      // No price group of the date, but tickets of one price have it in common.
      priceRuleGroupId: Math.round(price * 100),
      validPriceRuleGroups: undefined,
      promotionLabel: label,
      executedPriceBrutto: price,
      defaultPriceBrutto: price,
    };
  });
}
