/*
 * Checks the tiles of the start pages against the rest of the season: their lists, routes,
 * languages, pictures and order. Most tests walk from the three pages in each region down through
 * the nested lists, using the same calls as the app. Others take every tile there is, whether or
 * not a page leads to it. All of them share one state and only read from it, so their order does
 * not matter.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Hono } from 'hono';
import { ActionType, InAppComponentType, QueryItemDisplayType } from '../../src/app/core/records/enums.ts';
import type {
  AppearanceInApp,
  EventItem,
  Host,
  QueryItem,
  QueryResult,
  RegionId,
} from '../../src/app/core/records/index.ts';
import { imageCalls } from '../images/images.ts';
import { membershipsOnOffer } from '../season/memberships.ts';
import { regions } from '../season/regions.ts';
import { Group, groups, tiles } from '../season/tiles/index.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';

const state = createState();
const calls = api(state);
/**
 * The API is called without the images, so they get a router of their own, under the prefix that
 * the addresses in the records have.
 */
const pictures = new Hono().route('/images', imageCalls(state));
const pages = [Group.Home, Group.Hosts, Group.Community];

async function read<T>(path: string, query: object, language = 'de'): Promise<T> {
  // A list becomes a repeated parameter: eventstate with FULL and ACTIVE is sent as
  // eventstate=FULL&eventstate=ACTIVE. A single value is wrapped first, so both take the same
  // path.
  const parameters = Object.entries(query).flatMap(([name, value]) =>
    [value].flat().map((element) => [name, String(element)]),
  );
  const address = `${path}?${new URLSearchParams(parameters)}`;
  const answer = await calls.request(address, { headers: { 'Accept-Language': language } });
  // Any other status fails the test and names the address. Some tests below rely on this and call
  // read only to prove that something exists.
  assert.equal(answer.status, 200, address);
  return (await answer.json()) as T;
}

const list = async <T>(path: string, query: object = {}) => (await read<QueryResult<T>>(path, query)).items;
const group = (groupId: number, regionId: RegionId) =>
  list<QueryItem>('/queryitem/client', { groupId, regionId });
const everyTile = (language?: string) =>
  Promise.all(
    Object.keys(tiles).map((queryItemId) =>
      read<QueryItem>('/queryitem/client/singleitem', { queryItemId }, language),
    ),
  );
/**
 * A tile without appearance data counts as an empty object and has no card type.
 */
const cardOf = ({ appearanceInAppJson = '{}' }: QueryItem) =>
  (JSON.parse(appearanceInAppJson) as AppearanceInApp).interstitialType;

/** All that can be reached from some tiles by following their lists. */
async function withChildren(items: QueryItem[]): Promise<QueryItem[]> {
  // Only tiles whose list consists of tiles have children. Each call goes one level deeper and
  // stops at a level without such parents, so the tiles must not lead back to themselves, or this
  // would never end.
  const parents = items.filter(({ queryUri }) => queryUri === '/queryitem/client');
  const children = await Promise.all(
    parents.map(({ queryData }) => list<QueryItem>('/queryitem/client', queryData)),
  );
  return parents.length ? [...items, ...(await withChildren(children.flat()))] : items;
}

async function shownIn(regionId: RegionId): Promise<QueryItem[]> {
  return withChildren((await Promise.all(pages.map((page) => group(page, regionId)))).flat());
}

test('a list is of its tile’s kind and region, and no row of a page is empty', async () => {
  // Tells for events and houses how to find the region of a list entry. Other kinds of tile have
  // no function here, and their entries are treated as tiles.
  const regionOf: Partial<Record<ActionType, (entry: never) => RegionId | undefined>> = {
    EVENTACTION: ({ id }: EventItem) => state.season.productions.get(id)?.venue.regionId,
    HOSTACTION: ({ hostBasicInfo }: Host) => state.season.venues.get(hostBasicInfo.id ?? 0)?.regionId,
  };
  // Only tiles that stand directly on a page must have entries. Those further down may be empty.
  const rows = pages.flatMap((page) => groups[page]);
  for (const { id: regionId } of regions) {
    for (const { id, actionType, queryUri, queryData } of await shownIn(regionId)) {
      const what = `tile ${id} in region ${regionId}`;
      const locate = regionOf[actionType];
      if (!queryUri) {
        // Without an address there is nothing to load, which is fine unless the tile is of a kind
        // that shows events or houses.
        assert.ok(!locate, `${what} would get no card`);
        continue;
      }
      const entries = await list<never>(queryUri, queryData);
      assert.ok(entries.length > 0 || !rows.includes(id), `${what} is empty`);
      // Events and houses must lie in the region itself. A tile may also have no region, in which
      // case it fits all of them.
      const fits = locate
        ? (entry: never) => locate(entry) === regionId
        : (entry: QueryItem) =>
            entry.uri === '/queryitem/client' && (tiles[entry.id].regionId ?? regionId) === regionId;
      assert.ok(entries.every(fits), what);
    }
  }
});

test('priorities keep the order of every group', async () => {
  for (const groupId of Object.values(Group)) {
    for (const { id: regionId } of regions) {
      const priorities = (await group(groupId, regionId)).map(({ priority = 0 }) => priority);
      // Each priority must be higher than the next, and the last one is compared with 0. So 3, 2,
      // 1 passes, while 2, 2 fails for being equal and 1, 0 for ending at zero.
      assert.ok(
        priorities.every((priority, index) => priority > (priorities[index + 1] ?? 0)),
        `group ${groupId}: ${priorities.join()}`,
      );
    }
  }
});

test('each region has every kind of tile, and a face of its own', async () => {
  const faces = new Set<string | undefined>();
  for (const { id } of regions) {
    const shown = await shownIn(id);
    // Puts action types, component names and card types into one list, so that the values of all
    // three enums can be looked up in the same place.
    const kinds = shown.flatMap((item) => [item.actionType, item.inAppComponentName, cardOf(item)]);
    const wanted = [ActionType, InAppComponentType, QueryItemDisplayType].flatMap((kind) =>
      Object.values(kind),
    );
    assert.deepEqual(
      wanted.filter((kind) => !kinds.includes(kind)),
      [],
    );
    // The face is the first picture of the first full-size card. A set drops repeats, so two
    // regions with the same picture make it smaller than the number of regions.
    faces.add(shown.find((item) => cardOf(item) === 'FULL')?.images?.[0]);
  }
  assert.equal(faces.size, regions.length);
});

test('a route names only tiles, dates, donations and memberships that exist', async () => {
  const memberships = membershipsOnOffer('de').map((offer) => offer.id);
  for (const { appRoute = '' } of await everyTile()) {
    // A route ending in performances/901/12 gives that page, the id 901 and the date 12. A route
    // without a number at its end matches nothing, leaves the page undefined and is skipped.
    const [, page, id, dateId] = /([\w-]+)\/(\d+)(?:\/(\d+))?$/.exec(appRoute) ?? [];
    if (page === 'performances') await read(`/events/${id}`, { performanceId: dateId });
    else if (page === 'contribution-option') await read(`/contributions/options/${id}`, {});
    else if (page === 'subscription-sign-up') assert.ok(memberships.includes(Number(id)));
    else if (page) await read('/queryitem/client/singleitem', { queryItemId: id });
  }
});

test('tiles speak the language of the one who asks', async () => {
  // Looks for a few common words of the other language, as whole words only. The last part finds
  // texts that were put into a string before a language was chosen.
  assert.doesNotMatch(JSON.stringify(await everyTile('en')), /\b(und|die|du)\b|\[object/);
  assert.doesNotMatch(JSON.stringify(await everyTile('de')), /\b(and|the|you)\b|\[object/);
});

test('every picture of a tile or a house can be had, and is light', async () => {
  // Searching the finished JSON finds addresses in any field, and the set has each picture drawn
  // only once.
  const records = JSON.stringify([await everyTile(), await list<Host>('/hostscache')]);
  const addresses = new Set(records.match(/\/images\/[^"]+/g));
  // Without this, a pattern that finds nothing would let the loop pass with no picture checked.
  assert.ok(addresses.size > 50);
  for (const address of addresses) {
    const drawing = await (await pictures.request(address)).text();
    assert.match(drawing, /^<svg/, address);
    // Either word in a drawing points to a failed calculation or a missing value.
    assert.doesNotMatch(drawing, /NaN|undefined/, address);
    assert.ok(drawing.length < 12_000, `${address} has ${drawing.length} bytes`);
  }
  // Every plain object inherits a property of this name, so a simple lookup would find something
  // that is no illustration.
  assert.equal((await pictures.request('/images/illustrations/constructor/night/full')).status, 404);
});

test('a house lists its own events by date, in whichever region, and says whether it has any', async () => {
  const eventsTab = {
    durationDays: 1000,
    stretchDates: false,
    basic: true,
    applyuserregion: false,
    limit: 20,
    eventstate: ['FULL', 'ACTIVE'],
    eventvisibility: ['QUERYITEM'],
    sortOrder: 'BEGIN',
    queryItemId: 1,
    offset: 0,
  };
  for (const { id: region } of regions) {
    const hosts = await list<Host>('/hostscache', { region, offset: 0 });
    // Each region needs a house without events, or the comparison below would never meet that
    // case.
    assert.ok(hosts.some(({ hostBasicInfo }) => !hostBasicInfo.hasActiveEvents));
    for (const { id: hostId, hostBasicInfo } of hosts) {
      // No region is sent here: the house alone decides which events are listed.
      const events = await list<EventItem>('/events', { hostId, ...eventsTab });
      const starts = events.map(({ selectedPerformance }) => Date.parse(selectedPerformance?.date ?? ''));
      assert.equal(events.length > 0, hostBasicInfo.hasActiveEvents, hostBasicInfo.name);
      assert.ok(events.every(({ basicEventInfo }) => basicEventInfo.hostId === hostId));
      // The sorted list is a copy, so the order as received stays intact for the comparison.
      assert.deepEqual(
        starts,
        starts.toSorted((a, b) => a - b),
        hostBasicInfo.name,
      );
    }
  }
});
