import { SeatState } from '../../src/app/core/records/enums.ts';
import type { QuotaId } from '../../src/app/core/records/index.ts';
import type { ShowDate } from './production.ts';
import type { PromotionOffer, QuotaOffer } from './promotions.ts';
import { seatsFor } from './promotions.ts';
import { codePromotions } from './special-codes.ts';

/** Wherever we sell tickets to everybody, some of the best seats are kept for our members. */
export function promotionsOf(date: ShowDate): PromotionOffer[] {
  const { production, seats, membersOnly, packageOnly, premiere, promotions } = date;
  const isOnSale =
    !production.outsideShop &&
    !production.onlyWith &&
    !membersOnly &&
    !packageOnly &&
    seats !== SeatState.FULL;
  return [
    ...(isOnSale ? [seatsFor.members] : []),
    ...(isOnSale && premiere ? [seatsFor.friends] : []),
    ...promotions,
  ];
}

/** Includes the promotions that nobody announces: the box office offers them for some seats, or for a code. */
export const allPromotionsOf = (date: ShowDate): PromotionOffer[] => [
  ...promotionsOf(date),
  ...(date.suggestions ?? []),
  // They can't take the place of a promotion that every ticket needs.
  ...(date.requiredPromotions ? [] : codePromotions),
];

/** How many seats are left in a quota, or outside of all. */
export function seatsLeft({ seats, regularSeats = seats, soldOutQuotas }: ShowDate, quotaId?: QuotaId) {
  if (!quotaId) return regularSeats;
  return soldOutQuotas?.includes(quotaId) ? SeatState.FULL : seats;
}

/** The quotas of a date, each once, however many promotions lead there. */
export const quotasOf = (date: ShowDate): QuotaOffer[] => [
  ...new Set(promotionsOf(date).flatMap(({ quotas = [] }) => quotas)),
];
