/*
 * Serves the app's tiles as query items, by group or singly, in the caller's language. Both routes
 * pass a tile's definition through toQueryItem, which also needs a region to fill gaps in it. The
 * group route takes that region from the query if it is there; otherwise both routes use regionOf.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { AppearanceInApp, QueryItem, QueryItemId, RegionId } from '../../src/app/core/records/index.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { regions } from '../season/regions.ts';
import type { Look, Tile } from '../season/tiles/index.ts';
import { groups, tiles } from '../season/tiles/index.ts';
import { notFound } from '../server/errors.ts';
import { languageOf, optional, readQuery, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';

const TILES_URI = '/queryitem/client';

/** The app shuffles tiles of equal priority, so each has one of its own: its place in this list. */
const lastToFirst = [...new Set(Object.values(groups).flat())].reverse();

/** The tiles that editors put together. */
export function queryItemCalls(state: State): Hono {
  return new Hono()
    .get(TILES_URI, (c) => {
      const query = readQuery(c);
      // An unknown group is no error: it gives an empty page.
      const group = groups[wholeNumber(query, 'groupId')] ?? [];
      const regionId = optional(wholeNumber, query, 'regionId') ?? regionOf(state, c);
      // A tile without a region counts as belonging to the one asked for, so it passes in every
      // region.
      const found = group.filter((id) => (tiles[id].regionId ?? regionId) === regionId);
      return c.json(pageOf(c, found, (id) => toQueryItem(id, tiles[id], regionId, languageOf(c))));
    })
    .get(`${TILES_URI}/singleitem`, (c) => {
      const id = wholeNumber(readQuery(c), 'queryItemId');
      if (!Object.hasOwn(tiles, id)) throw notFound(`There is no query item ${id}.`);
      return c.json(toQueryItem(id, tiles[id], regionOf(state, c), languageOf(c)));
    });
}

/**
 * Callers without an account get the first region of the list, which therefore must not be empty.
 */
const regionOf = (state: State, c: Context): RegionId =>
  findAccount(state, c)?.user.regionId ?? regions[0].id;

/** The list behind a tile is that of its own region, or else of the one that it was fetched for. */
export function toQueryItem(
  id: QueryItemId,
  { title, subtitle, look, queryData, regionId: ownRegionId, ...tile }: Tile,
  fetchedFor: RegionId,
  language: Language,
): QueryItem {
  const regionId = ownRegionId ?? fetchedFor;
  // Lists of tiles take their region as regionId, as the group route above does; the other lists
  // get it as region.
  const region = tile.queryUri === TILES_URI ? { regionId } : { region: regionId };
  // The tile's own region was taken out above and so stays out of the top level. Priorities count
  // from the end: if the groups hold 10, 11 and 11, 12, the reversed list is 12, 11, 10, and tile
  // 10 gets 3. A tile in no group gets 0.
  return {
    ...tile,
    id,
    uri: TILES_URI,
    title: inLanguage(title, language),
    priority: lastToFirst.indexOf(id) + 1,
    ...(subtitle && { subtitle: inLanguage(subtitle, language) }),
    ...(look && { appearanceInAppJson: JSON.stringify(toAppearance(look, !!tile.mainImage, language)) }),
    ...(queryData && { queryData: { ...queryData, queryItemId: id, ...region } }),
  };
}

function toAppearance(look: Look, hasMainImage: boolean, language: Language): AppearanceInApp {
  const say = (text?: Localized) => text && inLanguage(text, language);
  // Texts that a look lacks are undefined here, and JSON.stringify drops them.
  return {
    interstitialType: look.card,
    interstitialTitle: say(look.title),
    interstitialSubtitle: say(look.subtitle),
    interstitialDescription: say(look.description),
    interstitialCtaButtonLabel: say(look.button),
    backgroundColor: look.colour,
    ...(look.text && { textContent: say(look.text), showImageOnDetailPage: hasMainImage }),
  };
}
