/*
 * Answers requests for the programme with event records made for the user who asks. For a list,
 * readSearch gathers the filters, findDates picks the dates, and pageOf cuts out a page and
 * describes it with the function from personalItems. A single event may be a membership sale or a
 * production, of which one date is selected. Lookups by id throw notFound rather than return
 * nothing, so callers can use the result at once.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { EventId, EventItem, PerformanceId } from '../../src/app/core/records/index.ts';
import { findPackageItem } from '../packages/bookings.ts';
import { toPackage, withRegularSeats } from '../packages/records.ts';
import { inLanguage } from '../season/language.ts';
import { findMembershipSale, toMembershipEvent } from '../season/membership-sales.ts';
import { datesOf, packagesWith } from '../season/packages.ts';
import type { Production, ShowDate } from '../season/production.ts';
import type { ProgrammeSearch } from '../season/programme.ts';
import { findDates } from '../season/programme.ts';
import type { EventParts } from '../season/records/events.ts';
import { allTags } from '../season/tags.ts';
import { notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import {
  flag,
  languageOf,
  moment,
  optional,
  queriedIds,
  queriedTexts,
  readQuery,
  text,
  wholeNumber,
} from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { personalItems } from './personal-events.ts';

/** The programme: events, their dates, and what they can be filtered by. */
export function eventCalls(state: State): Hono {
  // Taken once when the routes are set up, whereas findProduction and findDate read the season
  // from the state at each call. A season put in its place later would reach those two but not the
  // lists.
  const { programme } = state.season;
  return new Hono()
    .get('/events', (c) => {
      const packageItemId = optional(wholeNumber, readQuery(c), 'packageItemId');
      // An item of a package narrows the dates to choose from; the filters of the search then
      // apply to these as they do to the programme.
      const offered = packageItemId ? datesOf(state.season, findPackageItem(packageItemId)) : programme;
      const found = findDates(offered, readSearch(c));
      const describe = personalItems(state, c, readParts(readQuery(c)));
      return c.json(pageOf(c, found, packageItemId ? (date) => withRegularSeats(describe(date)) : describe));
    })
    .get('/events/eventsbyname', (c) => {
      const eventIds = new Map<string, EventId[]>();
      // The programme has an entry for each date, so the set brings it down to one for each
      // production.
      for (const { id, work } of new Set(programme.map(({ production }) => production))) {
        const name = inLanguage(work.title, languageOf(c));
        // Productions with the same title in this language share an entry: two of "The Magic
        // Flute" give one name with two ids.
        eventIds.set(name, [...(eventIds.get(name) ?? []), id]);
      }
      return c.json(
        [...eventIds].map(([localizedEventName, eventIds]) => ({ localizedEventName, eventIds })),
      );
    })
    .get('/events/:id', (c) => {
      const query = readQuery(c);
      const eventId = wholeNumber(c.req.param(), 'id');
      // Membership sales are asked for under the same address as productions, so they come first:
      // findProduction would throw for an id it doesn't know.
      const sale = findMembershipSale(eventId);
      if (sale) return c.json(toMembershipEvent(sale, languageOf(c)));
      const production = findProduction(state, eventId);
      const performanceId = optional(text, query, 'performanceId');
      // A performance that is named but unknown leads to notFound; it is not replaced by the next
      // date.
      const date = performanceId
        ? production.dates.find(({ id }) => id === performanceId)
        : nextDate(production);
      if (!date) throw notFound(`The event ${production.id} has no performance ${performanceId}.`);
      // An evening that is sold in no other way leads to them.
      const packages = packagesWith(
        state.season,
        (each) => each.production === production && !!each.packageOnly,
      );
      // Without packages the field is undefined, and JSON leaves it out.
      return c.json<EventItem>({
        ...personalItems(state, c, readParts(query))(date),
        packages: packages.length ? packages.map(toPackage(state, c, {})) : undefined,
      });
    })
    .get('/tags', (c) =>
      c.json(allTags.map(({ id, label }) => ({ id, label: inLanguage(label, languageOf(c)) }))),
    );
}

export function findProduction({ season }: State, id: EventId): Production {
  const production = season.productions.get(id);
  if (!production) throw notFound(`There is no event ${id}.`);
  return production;
}

export function findDate({ season }: State, id: PerformanceId): ShowDate {
  // A performance's id is that of its event with two more digits: "90101" gives 901. The whole id
  // is then compared, so a number that the event doesn't have is not found.
  const eventId = Number(id.slice(0, -2));
  const date = season.productions.get(eventId)?.dates.find((candidate) => candidate.id === id);
  if (!date) throw notFound(`There is no performance ${id}.`);
  return date;
}

/** The performance that an event's record selects when the request names none. */
export const nextDate = ({ dates }: Production): ShowDate =>
  dates.find(({ start }) => start.toMillis() > Date.now()) ?? dates[dates.length - 1];

export const readParts = (query: Fields): EventParts => ({
  additional: optional(flag, query, 'additional'),
  details: optional(flag, query, 'details'),
  performanceinfo: optional(flag, query, 'performanceinfo'),
});

/** Some parameters have two names: the filters of the app use one, the lists behind its tiles the other. */
function readSearch(c: Context): ProgrammeSearch {
  const query = readQuery(c);
  // A given sortByDate wins even if it is false; sortOrder=BEGIN counts only without it. Several
  // keywords are joined into one text for the search.
  return {
    language: languageOf(c),
    from: optional(moment, query, 'dateFrom'),
    days: optional(wholeNumber, query, 'durationDays'),
    stretch: optional(flag, query, 'stretchDates'),
    eachDate: optional(flag, query, 'allPerformances'),
    byDate: optional(flag, query, 'sortByDate') ?? optional(text, query, 'sortOrder') === 'BEGIN',
    regionIds: queriedIds(c, 'region', 'regionIds'),
    hostIds: queriedIds(c, 'hostId', 'hostIds'),
    eventIds: queriedIds(c, 'eventIds'),
    tagIds: queriedIds(c, 'tagIds', 'tagids'),
    promotionTags: queriedTexts(c, 'promotionTagLabels'),
    keywords: queriedTexts(c, 'keywords').join(' '),
  };
}
