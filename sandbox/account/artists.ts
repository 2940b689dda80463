/*
 * Serves a search among the artists of the season and each customer's list of favourites. The
 * searchable names are gathered once, when the calls are set up, while favourites are kept on the
 * account as plain names. Both ways of changing them answer with the new list.
 */
import { Hono } from 'hono';
import { listOf, readBody, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

const SEARCH_LIMIT = 30;

/**
 * Reads the names from a body as well as from a query.
 */
const names = listOf(text);

/** The people on the season's playbills, and whom of them a customer likes. An artist is known by name alone. */
export function artistCalls(state: State): Hono {
  const casts = [...state.season.productions.values()].flatMap(({ cast }) => cast);
  // An artist in several productions is listed once. The German order sorts "Ä" next to "A"
  // instead of after "Z".
  const artists = [...new Set(casts.map(({ name }) => name))].sort((a, b) => a.localeCompare(b, 'de'));
  return new Hono()
    .get('/artists', (c) => {
      const wanted = c.req.query('name')?.trim().toLowerCase();
      // A missing or blank search finds nobody. Without this check, the empty text would be
      // contained in every name.
      const found = wanted ? artists.filter((name) => name.toLowerCase().includes(wanted)) : [];
      return c.json(found.slice(0, SEARCH_LIMIT));
    })
    .get('/customer/artists', (c) => c.json(customerOf(state, c).artists ?? []))
    .put('/customer/artists', async (c) => {
      const account = customerOf(state, c);
      // The set keeps the first occurrence, so a name that is liked again stays in its old place
      // and new ones follow at the end.
      account.artists = [...new Set([...(account.artists ?? []), ...names(await readBody(c), 'names')])];
      return c.json(account.artists);
    })
    .delete('/customer/artists', (c) => {
      const account = customerOf(state, c);
      // `queries` gives a list for each key, so "?names=A&names=B" removes both.
      const disliked = names(c.req.queries(), 'names');
      account.artists = account.artists?.filter((name) => !disliked.includes(name)) ?? [];
      return c.json(account.artists);
    });
}
