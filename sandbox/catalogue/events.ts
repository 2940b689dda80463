import type { Context } from 'hono';
import { Hono } from 'hono';
import type { EventId, EventItem, Performance, Quota } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { allTags } from '../season/offers.ts';
import type { Production, ShowDate } from '../season/production.ts';
import type { ProgrammeSearch } from '../season/programme.ts';
import { findDates } from '../season/programme.ts';
import type { EventParts } from '../season/records.ts';
import { toEventItem, toQuotas } from '../season/records.ts';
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
import { findAccount } from '../server/state.ts';

/** The programme: events, their dates, and what they can be filtered by. */
export function eventCalls(state: State): Hono {
  const { productions, programme } = state.season;
  return new Hono()
    .get('/events', (c) => {
      const parts = readParts(readQuery(c));
      const account = findAccount(state, c);
      const found = findDates(programme, readSearch(c));
      return c.json(pageOf(c, found, (date) => toPersonalItem(account, date, languageOf(c), parts)));
    })
    .get('/events/eventsbyname', (c) => {
      const eventIds = new Map<string, EventId[]>();
      for (const { id, work } of productions.values()) {
        const name = inLanguage(work.title, languageOf(c));
        eventIds.set(name, [...(eventIds.get(name) ?? []), id]);
      }
      return c.json(
        [...eventIds].map(([localizedEventName, eventIds]) => ({ localizedEventName, eventIds })),
      );
    })
    .get('/events/:id', (c) => {
      const query = readQuery(c);
      const production = findProduction(state, wholeNumber(c.req.param(), 'id'));
      const performanceId = optional(text, query, 'performanceId');
      const date = performanceId
        ? production.dates.find(({ id }) => id === performanceId)
        : nextDate(production);
      if (!date) throw notFound(`The event ${production.id} has no performance ${performanceId}.`);
      return c.json(toPersonalItem(findAccount(state, c), date, languageOf(c), readParts(query)));
    })
    .get('/performances/:id/quotas', (c) => {
      const id = c.req.param('id');
      const date = programme.find((candidate) => candidate.id === id);
      if (!date) throw notFound(`There is no performance ${id}.`);
      return c.json<{ items: Quota[] }>({ items: toQuotas(date, languageOf(c)) });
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

/** The performance that an event's record selects when the request names none. */
export const nextDate = ({ dates }: Production): ShowDate =>
  dates.find(({ start }) => start.toMillis() > Date.now()) ?? dates[dates.length - 1];

/** An event's record, with the fields that depend on the user who asks. */
export function toPersonalItem(
  account: Account | undefined,
  date: ShowDate,
  language: Language,
  parts: EventParts,
): EventItem {
  const { favourites = [], lotteryEntries = {} } = account ?? {};
  const withEntry = (performance: Performance): Performance => {
    const activePreOrder = lotteryEntries[performance.id];
    return activePreOrder ? { ...performance, activePreOrder } : performance;
  };
  const { selectedPerformance, relevantPerformances, ...item } = toEventItem(date, language, parts);
  return {
    ...item,
    favorised: favourites.includes(item.id),
    selectedPerformance: selectedPerformance && withEntry(selectedPerformance),
    relevantPerformances: relevantPerformances?.map(withEntry),
  };
}

const readParts = (query: Fields): EventParts => ({
  additional: optional(flag, query, 'additional'),
  details: optional(flag, query, 'details'),
  performanceinfo: optional(flag, query, 'performanceinfo'),
});

/** Some parameters have two names: the filters of the app use one, the lists behind its tiles the other. */
function readSearch(c: Context): ProgrammeSearch {
  const query = readQuery(c);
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
