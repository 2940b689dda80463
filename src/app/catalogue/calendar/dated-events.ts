import type { EventFilter, EventItem, Performance } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { datesOf } from '@app/store/event-items/merge-dates';
import { groupEventsByDay } from '../event-calendar/performances-per-day';

/** An event at one of its dates. */
export interface DatedEvent extends EventItem {
  selectedPerformance: Performance;
}

/** A dated event in a list that is grouped by day. */
export interface DayRow extends DatedEvent {
  /** The first of its day. */
  firstEvent: boolean;
  /** The day at the venue, such as "2026-03-14". */
  date: string;
}

type DateWindow = Pick<EventFilter, 'dateFrom' | 'dateUntil'>;

/** Lists every date once. When all are known already, the list stays the one it was. */
export function addDates(known: readonly DatedEvent[], events: readonly EventItem[]): readonly DatedEvent[] {
  const ids = new Set(known.map(({ selectedPerformance }) => selectedPerformance.id));
  const added = events.filter((event): event is DatedEvent => {
    const id = event.selectedPerformance?.id;
    if (id === undefined || ids.has(id)) return false;
    ids.add(id);
    return true;
  });
  return added.length ? [...known, ...added] : known;
}

/** Takes over how the customer stands to the lotteries of an event that has been fetched. */
export function withEntries(events: readonly DatedEvent[], fetched: EventItem): readonly DatedEvent[] {
  const entries = new Map(datesOf(fetched).map(({ id, activePreOrder }) => [id, activePreOrder]));
  const isOutdated = ({ selectedPerformance: { id, activePreOrder } }: DatedEvent) =>
    entries.has(id) && entries.get(id)?.status !== activePreOrder?.status;
  if (!events.some(isOutdated)) return events;
  return events.map((event) => {
    if (!isOutdated(event)) return event;
    const { selectedPerformance: date } = event;
    return { ...event, selectedPerformance: { ...date, activePreOrder: entries.get(date.id) } };
  });
}

/**
 * Reaches from the last date that is known to the end of the month after it. That date comes back with the answer, and
 * with it whatever else begins at the same time.
 */
export function windowAfter({ selectedPerformance: { date } }: DatedEvent, until?: DateTime): DateWindow {
  const end = until ?? DateTime.fromISO(date).plus({ months: 1 }).endOf('month');
  return { dateFrom: date, dateUntil: end.toISO() ?? undefined };
}

/** Ends a day after the last known date, as the back end counts in whole days, but not before the window does. */
export function upTo(
  { selectedPerformance: { date } }: DatedEvent,
  { dateUntil = '' }: DateWindow,
): DateWindow {
  const end = DateTime.max(DateTime.fromISO(date).plus({ days: 1 }), DateTime.fromISO(dateUntil));
  return { dateUntil: end.toISO() ?? undefined };
}

/** A year reaches beyond every summer break. If it brings no dates, there are no more to load. */
export function yearFrom({ dateFrom }: DateWindow): DateWindow {
  const start = dateFrom ? DateTime.fromISO(dateFrom) : DateTime.now();
  return { dateFrom: start.toISO() ?? undefined, dateUntil: start.plus({ years: 1 }).toISO() ?? undefined };
}

/** Days keep the order in which they first occur, and their events too. */
export function toDayRows(events: readonly DatedEvent[]): DayRow[] {
  return [...groupEventsByDay(events)].flatMap(([date, entries]) =>
    entries.map(({ eventItem }, index) => toDayRow(eventItem, index === 0, date)),
  );
}

/** Where a day begins, or the next one that has events; -1 when the list ends before it. */
export function findDay(rows: readonly DayRow[], day: string): number {
  return rows.findIndex(({ date }) => date >= day);
}

const dayRows = new WeakMap<DatedEvent, DayRow>();

/** While the list grows its rows stay the same, so that those on screen need no repainting. */
function toDayRow(event: DatedEvent, firstEvent: boolean, date: string): DayRow {
  const known = dayRows.get(event);
  if (known?.firstEvent === firstEvent) return known;
  const row = { ...event, firstEvent, date };
  dayRows.set(event, row);
  return row;
}
