/*
 * Asks the API for lists and single events and compares the answers with the season's own data.
 * For the filters, each query is paired with a condition on a date, and the answer must hold the
 * dates that meet it, in the order of the programme. The tests share one state and one API; the
 * last one signs in through an app of its own.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EventItem, QueryResult } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import type { ShowDate } from '../season/production.ts';
import { tagsOf } from '../season/tags.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

const state = createState();
const calls = api(state);
/**
 * Event 917 is taken out of the expected dates: a list without filters must hold exactly the rest.
 */
const upcoming = state.season.programme.filter(({ production }) => production.id !== 917);

/**
 * Each list is sorted by date, which makes its order comparable with that of the programme.
 */
async function list(query: string, language = 'de'): Promise<QueryResult<EventItem>> {
  const answer = await calls.request(`/events?sortByDate=true&${query}`, {
    headers: { 'Accept-Language': language },
  });
  assert.equal(answer.status, 200, query);
  return (await answer.json()) as QueryResult<EventItem>;
}

const idsOf = ({ items }: QueryResult<EventItem>) =>
  items.map(({ selectedPerformance }) => selectedPerformance?.id);

test('a list holds the dates that were asked for', async () => {
  const eleventh = upcoming[10].start;
  // The time has to be encoded, as a plus sign in its offset would be read as a space.
  const at = (seconds: number) => encodeURIComponent(eleventh.plus({ seconds }).toISO() ?? '');
  // The window ends with the day in Vienna, not at the hour it began: three days from an evening
  // on the 10th reach to the end of the 13th. The zone is set first because it decides when that
  // day ends.
  const lastDay = eleventh.plus({ days: 3 }).setZone('Europe/Vienna').endOf('day');
  // The time counts in whole seconds: 0.9 seconds after the eleventh date still includes it, a
  // full second doesn't. Ids may be repeated, separated by commas or given under either name of a
  // parameter. Keywords ignore case and accents, so DVORAK finds Dvořák, and all of them have to
  // fit.
  const cases: [query: string, isWanted: (date: ShowDate) => boolean][] = [
    ['', () => true],
    [`dateFrom=${at(0)}`, ({ start }) => start >= eleventh],
    [`dateFrom=${at(0.9)}`, ({ start }) => start >= eleventh],
    [`dateFrom=${at(1)}`, ({ start }) => start > eleventh],
    [`dateFrom=${at(0)}&durationDays=3`, ({ start }) => start >= eleventh && start <= lastDay],
    ['region=2&regionIds=2', ({ production }) => production.venue.regionId === 2],
    ['hostId=11', ({ production }) => production.venue.id === 11],
    ['hostIds=11&hostIds=21', ({ production }) => [11, 21].includes(production.venue.id)],
    ['eventIds=901,902&eventIds=921', ({ production }) => [901, 902, 921].includes(production.id)],
    ['tagids=55', ({ production }) => tagsOf(production).some(({ id }) => id === 55)],
    [
      'tagIds=51&region=1',
      ({ production }) => production.genre === 'OPERA' && production.venue.regionId === 1,
    ],
    ['promotionTagLabels=Familie', ({ promotions }) => promotions.some(({ id }) => id === 62)],
    [
      'keywords=neuen+DVORAK',
      ({ production }) => production.work.author === 'Antonín Dvořák' && production.genre === 'CONCERT',
    ],
    ['region=7', () => false],
  ];
  for (const [query, isWanted] of cases) {
    const answer = await list(`allPerformances=true&${query}`);
    assert.deepEqual(
      idsOf(answer),
      upcoming.filter(isWanted).map(({ id }) => id),
      query,
    );
    // Without a limit the whole result has to fit on the first page.
    assert.equal(answer.totalCount, answer.resultsCount, query);
  }
});

test('an event stands in a list once unless all its dates are wanted', async () => {
  const { items } = await list('region=1');
  // As many different ids as items means that no event is listed twice.
  assert.equal(new Set(items.map(({ id }) => id)).size, items.length);
  assert.equal(items.find(({ id }) => id === 901)?.selectedPerformance?.id, '90101');
  assert.equal((await list('eventIds=901&allPerformances=true')).totalCount, 4);
});

test('pages follow each other without a gap', async () => {
  const whole = await list('limit=50');
  const pages = [await list('limit=30'), await list('limit=20&offset=30')];
  assert.deepEqual(pages.flatMap(idsOf), idsOf(whole));
  // The first number counts what is on the page, 30 and then 20; the second counts all that was
  // found and is the same on each page.
  assert.deepEqual(
    pages.map(({ resultsCount, totalCount }) => [resultsCount, totalCount]),
    [30, 20].map((count) => [count, whole.totalCount]),
  );
});

test('a short window reaches on to the next dates if it may', async () => {
  const window = 'allPerformances=true&hostId=21&durationDays=3';
  const [plain, stretched, all] = [
    await list(window),
    await list(`${window}&stretchDates=true`),
    await list('allPerformances=true&hostId=21'),
  ];
  // The stretching shows only if the window alone is short, so this makes sure of it.
  assert.ok(plain.totalCount < 5);
  assert.equal(stretched.totalCount, 12);
  // The stretched list has to be the start of the full one, so no date may be skipped on the way
  // to twelve.
  assert.deepEqual(idsOf(stretched), idsOf(all).slice(0, 12));
});

test('an answer has the parts and the language that were asked for', async () => {
  const [short] = (await list('eventIds=901')).items;
  // Parts that weren't asked for are left out altogether, not sent empty.
  assert.deepEqual(
    [short.additionalEventInfo, short.eventDetails, short.relevantPerformances],
    [undefined, undefined, undefined],
  );
  const [long] = (await list('eventIds=1001&additional=true&details=true&performanceinfo=true', 'en')).items;
  assert.equal(long.basicEventInfo.name, 'The Magic Flute');
  assert.equal(long.additionalEventInfo?.tags?.[0].label, 'Opera');
  assert.ok(long.eventDetails?.persons?.length);
  assert.ok(long.relevantPerformances?.length);
});

test('a cast shows whom the user likes, also where a guest sings', async () => {
  const app = openApp(calls);
  await app.start();
  const liked = async () => {
    const path = '/events/901?details=true&performanceinfo=true';
    const { eventDetails, relevantPerformances = [] } = await app.read<EventItem>('GET', path);
    // Names are gathered from the event and from each performance without removing duplicates, so
    // the expected lists also tell how often a name turns up.
    return [eventDetails, ...relevantPerformances].flatMap((part) =>
      (part?.persons ?? []).filter((person) => person.liked).map(({ name }) => name),
    );
  };
  assert.deepEqual(await liked(), []);
  await app.send('POST', '/login', demoLogin);
  assert.deepEqual(await liked(), ['Selma Zimtblüh', 'Cosima Federmohn']);
  // The plus sign stands for the space in the name.
  await app.send('DELETE', '/customer/artists?names=Cosima+Federmohn');
  assert.deepEqual(await liked(), ['Selma Zimtblüh']);
});
