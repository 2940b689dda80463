/*
 * Serves the tiles that lead to lists of events, to the hosts or to a video, either as a group for
 * a page or one at a time. The tiles are fixed data in two languages; a request only chooses among
 * them, and toQueryItem then adds the language, the id and the region. The region comes from the
 * request if the group call names one, otherwise from the account, and failing that from the first
 * region in the list.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { ActionType } from '../src/app/core/records/enums.ts';
import type {
  QueryItem,
  QueryItemData,
  QueryItemId,
  QueryResult,
  RegionId,
} from '../src/app/core/records/index.ts';
import { notFound } from './errors.ts';
import { languageOf, optional, readQuery, wholeNumber } from './input.ts';
import type { Localized } from './season/language.ts';
import { inLanguage } from './season/language.ts';
import { familyTag, genreTags } from './season/offers.ts';
import { regions } from './season/regions.ts';
import type { State } from './state.ts';
import { findAccount } from './state.ts';

/**
 * Leaves out what is only known per request or follows from the key in the table, and holds the
 * texts in both languages until a tile is sent.
 */
interface Tile extends Omit<QueryItem, 'id' | 'uri' | 'title' | 'subtitle'> {
  title: Localized;
  subtitle?: Localized;
}

/**
 * The given query is spread last so that a tile can override the defaults: 152 switches sortByDate
 * off that way, while 151 keeps it and adds its own fields.
 */
const events = (title: Localized, subtitle: Localized, query: QueryItemData): Tile => ({
  title,
  subtitle,
  actionType: ActionType.EventAction,
  appRoute: 'events',
  queryUri: '/events',
  queryData: { limit: 24, additional: true, sortByDate: true, ...query },
});

/** The tiles that editors put together. */
const tiles: Record<QueryItemId, Tile> = {
  50: {
    title: { de: 'Ein Blick hinter den Vorhang', en: 'A look behind the curtain' },
    actionType: ActionType.QueryItemAction,
    appRoute: 'video-page',
    videoId: 'lakmora-01',
  },
  151: events(
    { de: 'In den nächsten Tagen', en: 'In the next few days' },
    { de: 'Jeder Termin einzeln', en: 'Every single date' },
    { allPerformances: true, durationDays: 14 },
  ),
  152: events(
    { de: 'Oft gewünscht', en: 'On many wish lists' },
    { de: 'Was anderen gefällt', en: 'What others like' },
    { sortByDate: false },
  ),
  153: events(
    { de: 'Oper und Ballett', en: 'Opera and ballet' },
    { de: 'Große Stimmen, große Sprünge', en: 'Great voices, great leaps' },
    { tagids: [genreTags.OPERA.id, genreTags.BALLET.id] },
  ),
  154: events(
    { de: 'Mit Kindern', en: 'With children' },
    { de: 'Kurz genug für kleine Leute', en: 'Short enough for small people' },
    { tagids: [familyTag.id] },
  ),
  155: {
    title: { de: 'Alle Häuser', en: 'All houses' },
    actionType: ActionType.HostAction,
    appRoute: 'hosts',
    queryUri: '/hostscache',
    queryData: { basic: true, additional: true },
  },
};

/** What the home page and the host list show, by the group that stands for the page. */
const groups: Record<number, QueryItemId[]> = { 2: [151, 152, 153, 154], 4: [155] };

export function queryItemCalls(state: State): Hono {
  return new Hono()
    .get('/queryitem/client', (c) => {
      const query = readQuery(c);
      const groupId = wholeNumber(query, 'groupId');
      const regionId = optional(wholeNumber, query, 'regionId') ?? regionOf(state, c);
      // An unknown group gives an empty list with counts of 0, not an error, unlike an unknown id
      // in the call for a single item.
      const items = (groups[groupId] ?? []).map((id) => toQueryItem(id, regionId, c));
      return c.json<QueryResult<QueryItem>>({ items, resultsCount: items.length, totalCount: items.length });
    })
    .get('/queryitem/client/singleitem', (c) => {
      const id = wholeNumber(readQuery(c), 'queryItemId');
      // Has to come before toQueryItem, which takes the tile apart and would throw a plain
      // TypeError for an id that is not in the table.
      if (!Object.hasOwn(tiles, id)) throw notFound(`There is no query item ${id}.`);
      return c.json(toQueryItem(id, regionOf(state, c), c));
    });
}

/**
 * Covers both a request without an account and an account without a region.
 */
const regionOf = (state: State, c: Context): RegionId =>
  findAccount(state, c)?.user.regionId ?? regions[0].id;

/** The list behind a tile is that of the region which the tile was fetched for. */
function toQueryItem(id: QueryItemId, region: RegionId, c: Context): QueryItem {
  const { title, subtitle, queryData, ...tile } = tiles[id];
  // The id and region follow the spread, so they win over fields of the same name in the tile. A
  // tile without a subtitle or query data, such as 50, gets no such key at all instead of one that
  // is undefined.
  return {
    ...tile,
    id,
    uri: '/queryitem/client',
    title: inLanguage(title, languageOf(c)),
    ...(subtitle && { subtitle: inLanguage(subtitle, languageOf(c)) }),
    ...(queryData && { queryData: { ...queryData, queryItemId: id, region } }),
  };
}
