/*
 * Answers which price groups and quotas a date offers to whoever is asking. Both calls find the
 * date and the account first, because the account's active memberships decide what is on offer.
 * The price list then adds the state of the seats to each ticket price, so its answer depends on
 * the bookings in the shared state as well as on the season's data.
 */
import { Hono } from 'hono';
import type { PriceGroup, Quota, TicketCategoryId } from '../../src/app/core/records/index.ts';
import { activeMemberships } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { findPackage, priceCategoryOf } from '../packages/bookings.ts';
import { toPackagePrices } from '../packages/prices.ts';
import { toPriceGroups } from '../season/records/prices.ts';
import { toQuotas } from '../season/records/promotions.ts';
import { languageOf, optional, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';
import { seatsOf, seatStateOf } from './seats.ts';

/** At which prices, and from which contingents, somebody can book a date. */
export function priceCalls(state: State): Hono {
  return new Hono()
    .get('/pricing/clientpricelist/:id', (c) => {
      const query = readQuery(c);
      const date = findDate(state, c.req.param('id'));
      const packageId = optional(wholeNumber, query, 'packageId');
      const quotaId = optional(wholeNumber, query, 'quotaId');
      const account = findAccount(state, c);
      const language = languageOf(c);
      // A package replaces the date's usual groups with a single one, priced by the category that
      // the account gets for that package.
      const groups = packageId
        ? [toPackagePrices(date, priceCategoryOf(findPackage(packageId), account), language)]
        : toPriceGroups(date, language, activeMemberships(account));
      // A quota that matches no group gives an empty list, not an error.
      const wanted = quotaId ? groups.filter((group) => group.quotaId === quotaId) : groups;
      return c.json<{ items: PriceGroup[] }>({
        items: wanted.map((group) => {
          // Seats are looked up once per group, since each group can have a quota of its own.
          const seats = seatsOf(state, date, { language, account, quotaId: group.quotaId });
          const seatState = (category: TicketCategoryId) =>
            seatStateOf(seats.filter(({ ticketCategoryId }) => ticketCategoryId === category));
          // The new ticketPrices must follow the spread, or the group's own prices without a seat
          // state would overwrite them.
          return {
            ...group,
            ticketPrices: group.ticketPrices.map((price) => ({
              ...price,
              seatState: seatState(price.ticketCategoryId),
            })),
          };
        }),
      });
    })
    .get('/performances/:id/quotas', (c) => {
      const date = findDate(state, c.req.param('id'));
      const held = activeMemberships(findAccount(state, c));
      return c.json<{ items: Quota[] }>({ items: toQuotas(date, languageOf(c), held) });
    });
}
