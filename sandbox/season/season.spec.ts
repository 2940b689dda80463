import assert from 'node:assert/strict';
import { test } from 'node:test';
import { DateTime } from 'luxon';
import { toEventItem, toHost } from './records.ts';
import { planSeason } from './season.ts';

test('on every day of the year there is a full season ahead', () => {
  for (let month = 1; month <= 12; month++) {
    const now = DateTime.fromObject({ year: 2027, month, day: 28, hour: 23 }, { zone: 'Europe/Vienna' });
    const productions = [...planSeason(now).productions.values()];
    const dates = productions.flatMap((production) => production.dates);

    assert.ok(dates.length > 500, `only ${dates.length} dates from ${now.toISODate()} on`);
    assert.ok(productions.every((production) => production.dates.length > 0));
    assert.ok(dates.every(({ start }) => start > now && start < now.plus({ months: 12, days: 2 })));
    assert.ok(
      dates.every(({ start }) => start.weekday !== 1),
      'the houses are closed on Mondays',
    );
    assert.equal(new Set(dates.map(({ id }) => id)).size, dates.length);

    const evenings = productions.flatMap(({ venue, dates }) =>
      dates.map(({ start }) => `${venue.id} ${start.toISODate()}`),
    );
    assert.equal(new Set(evenings).size, evenings.length, 'a house plays one piece a day');
  }
});

test('two starts on one day agree', () => {
  const morning = DateTime.fromISO('2027-03-27T08:00', { zone: 'Europe/Vienna' });
  const items = [morning, morning.set({ hour: 22 })].map((now) =>
    [...planSeason(now).productions.values()].map((production) => toEventItem(production, 'de')),
  );
  assert.deepEqual(items[0], items[1]);
});

test('everything can be read in German and in English', () => {
  const { productions, venues } = planSeason();
  const records = (language: 'de' | 'en') => [
    ...[...productions.values()].map((production) => toEventItem(production, language)),
    ...[...venues.values()].map((venue) => toHost(venue, language)),
  ];
  const [german, english] = [records('de'), records('en')].map((items) => JSON.stringify(items));
  assert.match(german, /Die Zauberflöte/);
  assert.doesNotMatch(english, /Zauberflöte|Kategorie|Premiere"|undefined|\[object/);
  assert.doesNotMatch(german, /Magic Flute|undefined|\[object/);
});
