import type { EventFilter, HostFilter, IsoDate, QueryOptions } from '@app/core/records';
import { buildEventQuery, buildHostQuery } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';

type ListFilter = Partial<Omit<EventFilter, 'hostId'>> & Pick<HostFilter, 'hostId'>;

/** Sent with every list, ready-made queries included. */
const RESTRICTIONS = ['hostId', 'hostIds', 'eventIds', 'tagIds', 'promotionTagLabels'] as const;

/**
 * The query of one page of events or hosts. A ready-made query knows its own region and page size, so of the filter
 * only the restrictions, the dates and the place in the list go with it.
 */
export function buildListQuery(
  { eventFilter, hostFilter, queryData }: QueryOptions,
  recommendationImpact = false,
): Record<string, unknown> {
  const filter: ListFilter = eventFilter ?? hostFilter ?? {};
  return {
    ...Object.fromEntries(RESTRICTIONS.filter((key) => filter[key]).map((key) => [key, filter[key]])),
    ...dateWindow(filter),
    ...(queryData ?? {
      ...(eventFilter && buildEventQuery(eventFilter, recommendationImpact)),
      ...(!eventFilter && hostFilter && buildHostQuery(hostFilter)),
      limit: filter.limit,
      ...(filter.regions?.length && { region: filter.regions, regionIds: filter.regions }),
    }),
    ...(filter.offset !== undefined && { offset: filter.offset }),
    ...(filter.context && { context: filter.context }),
  };
}

function dateWindow({ dateFrom, dateUntil }: Pick<EventFilter, 'dateFrom' | 'dateUntil'>): {
  dateFrom?: IsoDate;
  durationDays?: number;
} {
  const from = DateTime.fromISO(dateFrom ?? '');
  const until = DateTime.fromISO(dateUntil ?? '');
  if (!from.isValid || !until.isValid) return {};
  return { dateFrom: from.toISO(), durationDays: Math.floor(until.diff(from, 'days').days) };
}
