import { DATEFORMAT_KEY } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import type { CalendarView } from './periods';
import { endOfPeriod, startOfPeriod } from './periods';

/** How many days a search looks ahead or back before it gives up. */
const SLIGHTLY_MORE_THAN_1_YEAR = 400;

export interface DayRules {
  disabled?: boolean;
  /** When there are any, no other day can be chosen. */
  availableDates?: readonly DateTime[];
  disabledDates?: readonly DateTime[];
  /** Days of the month, from 1 to 31. */
  disabledDays?: readonly number[];
  disabledBeforeDate?: DateTime;
  disabledAfterDate?: DateTime;
}

/** The day under which a date is filed. These texts are in the order of their days. */
export function toDayKey(date: DateTime): string {
  return date.toFormat(DATEFORMAT_KEY);
}

/** The days with performances that can be chosen, in order. */
export function findSelectableDays(daysWithPerformances: Iterable<string>, rules: DayRules): string[] {
  if (rules.disabled) return [];

  const available = new Set(rules.availableDates?.map(toDayKey));
  const disabled = new Set(rules.disabledDates?.map(toDayKey));
  const first = rules.disabledBeforeDate && toDayKey(rules.disabledBeforeDate);
  const last = rules.disabledAfterDate && toDayKey(rules.disabledAfterDate);
  return [...daysWithPerformances]
    .filter(
      (day) =>
        (!available.size || available.has(day)) &&
        !disabled.has(day) &&
        (!first || day >= first) &&
        (!last || day <= last) &&
        !rules.disabledDays?.includes(DateTime.fromISO(day).day),
    )
    .sort();
}

/** Looks in the period of the date first, from the date back to its start, then ahead. */
export function findValidDateInFuture(
  selectableDays: readonly string[],
  date: DateTime,
  view: CalendarView,
): DateTime | undefined {
  const start = toDayKey(startOfPeriod(date, view));
  const target = toDayKey(date);
  const day = selectableDays.findLast((day) => day >= start && day <= target);
  return day ? moveToDay(date, day) : findNextDay(selectableDays, date);
}

/** Looks in the period of the date first, from the date on to its end, then back. */
export function findValidDateInPast(
  selectableDays: readonly string[],
  date: DateTime,
  view: CalendarView,
): DateTime | undefined {
  const end = toDayKey(endOfPeriod(date, view));
  const target = toDayKey(date);
  const day = selectableDays.find((day) => day >= target && day <= end);
  return day ? moveToDay(date, day) : findPreviousDay(selectableDays, date);
}

export function findNextDay(selectableDays: readonly string[], date: DateTime): DateTime | undefined {
  const today = toDayKey(date);
  const horizon = toDayKey(date.plus({ days: SLIGHTLY_MORE_THAN_1_YEAR }));
  const day = selectableDays.find((day) => day > today);
  return day && day <= horizon ? moveToDay(date, day) : undefined;
}

export function findPreviousDay(selectableDays: readonly string[], date: DateTime): DateTime | undefined {
  const today = toDayKey(date);
  const horizon = toDayKey(date.minus({ days: SLIGHTLY_MORE_THAN_1_YEAR }));
  const day = selectableDays.findLast((day) => day < today);
  return day && day >= horizon ? moveToDay(date, day) : undefined;
}

/** Keeps the time of day and the zone. */
function moveToDay(date: DateTime, key: string): DateTime {
  const { year, month, day } = DateTime.fromISO(key);
  return date.set({ year, month, day });
}
