/*
 * Plans whole seasons and checks the rules their dates must keep: their range and order, closed
 * Mondays, one piece per house and day, and special cases that show up soon enough. Further tests
 * ask for a longer season, compare two starts on one day, and turn a season into records in both
 * languages.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { DateTime } from 'luxon';
import type { Language } from './language.ts';
import type { EventParts } from './records/events.ts';
import { toEventItem } from './records/events.ts';
import { toHost } from './records/hosts.ts';
import { toPriceGroups } from './records/prices.ts';
import { toQuotas } from './records/promotions.ts';
import { planSeason } from './season.ts';
import { specialCases } from './special-cases.ts';

const everything: EventParts = { additional: true, details: true, performanceinfo: true };
/** The one special case that is over. */
const PAST = 917;

test('on every day of the year there is a full season ahead', () => {
  for (let month = 1; month <= 12; month++) {
    // Each month has a 28th, and at 23 o'clock tomorrow is only an hour away, so a date planned
    // for the evening just gone fails the check against now.
    const now = DateTime.fromObject({ year: 2027, month, day: 28, hour: 23 }, { zone: 'Europe/Vienna' });
    const { productions, programme } = planSeason(now);
    const dates = programme.filter(({ production }) => production.id !== PAST);

    assert.ok(dates.length > 500, `only ${dates.length} dates from ${now.toISODate()} on`);
    assert.ok([...productions.values()].every((production) => production.dates.length > 0));
    assert.ok(dates.every(({ start }) => start > now && start < now.plus({ months: 12, days: 2 })));
    assert.ok(
      dates.every(({ start }) => start.weekday !== 1),
      'the houses are closed on Mondays',
    );
    assert.equal(new Set(programme.map(({ id }) => id)).size, programme.length);
    assert.ok(programme.every(({ start }, index) => index === 0 || programme[index - 1].start <= start));

    const pieces = new Map<string, number>();
    for (const { production, start } of programme) {
      const evening = `${production.venue.id} ${start.toISODate()}`;
      // The first date of an evening is compared with itself. Later ones must belong to the same
      // production, so event 911 may play three times on one day.
      assert.equal(
        pieces.get(evening) ?? production.id,
        production.id,
        `two pieces in one house on ${evening}`,
      );
      pieces.set(evening, production.id);
    }

    for (const id of Object.keys(specialCases).map(Number)) {
      const { dates } = productions.get(id) ?? assert.fail(`there is no event ${id}`);
      const soon = dates.every(({ start }) => start < now.plus({ days: 15 }));
      // Reads as: soon, and "the first date is past" equals "this is event 917". So 917 must have
      // begun, and no other special case may have.
      assert.ok(soon && dates[0].start < now === (id === PAST), `event ${id} is not to be seen`);
    }
  }
});

test('a season can be made longer than usual', () => {
  const { productions, programme, venues } = planSeason(DateTime.now(), 3000);
  assert.ok(programme.length >= 3000);
  // Compares objects, not ids: the map must hold the very venue a production plays in, further
  // halls included.
  assert.ok([...productions.values()].every(({ venue }) => venues.get(venue.id) === venue));
});

test('two starts on one day agree', () => {
  // The clocks in Vienna go forward the night after, so nearly all dates compared lie beyond the
  // change.
  const morning = DateTime.fromISO('2027-03-27T08:00', { zone: 'Europe/Vienna' });
  const items = [morning, morning.set({ hour: 22 })].map((now) =>
    planSeason(now).programme.map((date) => toEventItem(date, 'de', everything)),
  );
  assert.deepEqual(items[0], items[1]);
});

test('everything can be read in German and in English', () => {
  const { programme, venues } = planSeason();
  const records = (language: Language) =>
    JSON.stringify([
      ...programme.map((date) => toEventItem(date, language, everything)),
      ...programme.map((date) => [toPriceGroups(date, language, [10]), toQuotas(date, language)]),
      ...[...venues.values()].map((venue) => toHost(venue, language)),
    ]);
  const [german, english] = [records('de'), records('en')];
  assert.match(german, /Die Zauberflöte/);
  // JSON.stringify drops undefined properties, so the word can only come from a value built into a
  // string, as can "[object" from a text not yet put into one language.
  assert.doesNotMatch(english, /Zauberflöte|Kategorie|Mitglied|Pause|Premiere"|undefined|\[object/);
  assert.doesNotMatch(german, /Magic Flute|undefined|\[object/);
});
