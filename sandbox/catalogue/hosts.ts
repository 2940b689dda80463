/*
 * Lists the season's venues as hosts, filtered and paged, and answers for a single one by its id.
 */
import { Hono } from 'hono';
import { toHost } from '../season/records/hosts.ts';
import { notFound } from '../server/errors.ts';
import { languageOf, queriedIds, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';

export function hostCalls({ season: { venues } }: State): Hono {
  return new Hono()
    .get('/hostscache', (c) => {
      const regionIds = queriedIds(c, 'region', 'regionIds');
      const hostIds = queriedIds(c, 'hostId', 'hostIds');
      // A filter without ids lets every venue through; if both are given, a venue has to meet
      // both. Venues abroad are left out of the list whatever the filters say.
      const found = [...venues.values()].filter(
        ({ id, regionId, abroad }) =>
          !abroad &&
          (!hostIds.length || hostIds.includes(id)) &&
          (!regionIds.length || regionIds.includes(regionId)),
      );
      return c.json(pageOf(c, found, (venue) => toHost(venue, languageOf(c))));
    })
    .get('/hostscache/:id', (c) => {
      const id = wholeNumber(c.req.param(), 'id');
      // Unlike the list, this also finds a venue abroad.
      const venue = venues.get(id);
      if (!venue) throw notFound(`There is no host ${id}.`);
      return c.json(toHost(venue, languageOf(c)));
    });
}
