import type { SeatReservation } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { priceTickets } from '../booking/reservation-prices.ts';
import type { Language } from '../season/language.ts';
import { toPreOrderPrice } from '../season/lotteries.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { State } from '../server/state.ts';
import type { LotteryEntry } from './entries.ts';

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
    const { label, price, ...fees } = toPreOrderPrice(items[index], language);
    return {
      ...seat,
      fee: undefined,
      ...fees,
      // No price group of the date, but tickets of one price have it in common.
      priceRuleGroupId: 1000 + items.indexOf(items[index]),
      validPriceRuleGroups: undefined,
      promotionLabel: label,
      executedPriceBrutto: price,
      defaultPriceBrutto: price,
    };
  });
}
