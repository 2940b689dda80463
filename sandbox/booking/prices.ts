import { Hono } from 'hono';
import type { PriceGroup, Quota } from '../../src/app/core/records/index.ts';
import { activeMemberships } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { quotasOf } from '../season/on-offer.ts';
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
      const seats = new Map(
        [undefined, ...quotasOf(date).map(({ id }) => id)].map((id) => [
          id,
          seatsOf(state, date, { language, account, quotaId: id }),
        ]),
      );
      const groups = toPriceGroups(date, language, activeMemberships(account)).map((group) => ({
        ...group,
        ticketPrices: group.ticketPrices.map((price) => ({
          ...price,
          seatState: seatStateOf(
            (seats.get(group.quotaId) ?? []).filter(
              ({ ticketCategoryId }) => ticketCategoryId === price.ticketCategoryId,
            ),
          ),
        })),
      }));
      return c.json<{ items: PriceGroup[] }>({
        // Packages are made of the regular seats.
        items: quotaId || packageId ? groups.filter((group) => group.quotaId === quotaId) : groups,
      });
    })
    .get('/performances/:id/quotas', (c) => {
      const date = findDate(state, c.req.param('id'));
      const held = activeMemberships(findAccount(state, c));
      return c.json<{ items: Quota[] }>({ items: toQuotas(date, languageOf(c), held) });
    });
}
