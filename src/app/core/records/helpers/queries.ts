import { EVENTLOADLIMIT } from '../constants';
import { DateTime } from '../date-time';
import type { EventId, PerformanceId } from '../ids';
import type { PerformanceQuery } from '../performance';
import type { EventFilter, EventQuery, HostFilter, HostQuery } from '../query';

const DAY_IN_MS = 86_400_000;

export function defaultCalendarFilter(): EventFilter {
  const now = DateTime.now();
  return {
    offset: 0,
    limit: 1000,
    dateFrom: now.toISO(),
    dateUntil: now.plus({ months: 1 }).endOf('month').toISO(),
    allPerformances: true,
    stretchDates: true,
    additional: true,
  };
}

export function defaultEventListFilter(): EventFilter {
  const now = DateTime.now();
  return {
    offset: 0,
    limit: EVENTLOADLIMIT,
    dateFrom: now.toISO(),
    dateUntil: now.plus({ days: 1000 }).toISO(),
    stretchDates: false,
    additional: true,
  };
}

export function defaultHostFilter(): HostFilter {
  return { offset: 0, limit: 1000, basic: true, additional: true, hostId: null, regions: [] };
}

/** What a filter adds to the request of an event list. Its start date is not part of it: the request adds that. */
export function buildEventQuery(filter: EventFilter, recommendationImpact = false): EventQuery {
  const { durationDays } = normalizeDateRange(filter);
  return {
    basic: true,
    sortByDate: true,
    ...(durationDays !== null && { durationDays }),
    ...(filter.keywords?.length && { keywords: filter.keywords }),
    ...(filter.hostId && { hostId: filter.hostId }),
    ...(filter.stretchDates && { stretchDates: true }),
    ...(filter.allPerformances && { allPerformances: true }),
    ...(filter.additional && { additional: true }),
    recommendationImpact,
  };
}

export function buildHostQuery({ basic, additional, hostId }: HostFilter): HostQuery {
  return { basic, additional, ...(hostId && { hostId }) };
}

/**
 * The range in whole days, beginning today at the earliest. A day is 24 hours here: across the change to summer time
 * the back end is asked for one day less.
 */
export function normalizeDateRange({ dateFrom, dateUntil }: Pick<EventFilter, 'dateFrom' | 'dateUntil'>): {
  dateFrom: string | null;
  durationDays: number | null;
} {
  const from = startOfDayFromToday(dateFrom);
  const until = startOfDayFromToday(dateUntil);
  return {
    dateFrom: from?.toISO() ?? null,
    durationDays: from && until ? Math.floor(Math.abs(until.toMillis() - from.toMillis()) / DAY_IN_MS) : null,
  };
}

function startOfDayFromToday(isoDate: string | undefined): DateTime<true> | null {
  const date = DateTime.fromISO(isoDate ?? '');
  return date.isValid ? DateTime.max(date, DateTime.now()).startOf('day') : null;
}

/** Asks for everything about one event; without a performance the back end selects one. */
export function singlePerformanceQuery({
  eventId,
  performanceId,
  saleschannel,
}: {
  eventId: EventId;
  performanceId?: PerformanceId | null;
  saleschannel: string;
}): PerformanceQuery {
  return {
    salesChannelKey: saleschannel,
    ...(performanceId && { performanceId }),
    eventId,
    basic: true,
    additional: true,
    details: true,
    performanceinfo: true,
    recommendationImpact: true,
    includeHiddenPromotions: true,
  };
}
