import { getFirstWeekday } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';

export type CalendarView = 'week' | 'month';

/** Six rows, so that paging from month to month moves nothing below the calendar. */
const MOST_WEEKS = 6;

export function startOfPeriod(date: DateTime, view: CalendarView): DateTime {
  if (view === 'month') return date.startOf('month');
  return date.startOf('day').minus({ days: (date.weekday - getFirstWeekday() + 7) % 7 });
}

export function endOfPeriod(date: DateTime, view: CalendarView): DateTime {
  return view === 'month' ? date.endOf('month') : startOfPeriod(date, view).plus({ days: 6 });
}

export function getWeekDaysFromDate(date: DateTime): DateTime[] {
  return daysFrom(startOfPeriod(date, 'week'), 7);
}

/** Whole weeks: those of the month, and one more where there is room for it. */
export function getCalendarDaysFromDate(date: DateTime): DateTime[] {
  const firstOfMonth = date.startOf('month');
  const start = startOfPeriod(firstOfMonth, 'week');
  const daysBefore = Math.round(firstOfMonth.diff(start, 'days').days);
  const weeks = Math.ceil((daysBefore + firstOfMonth.daysInMonth!) / 7);
  return daysFrom(start, Math.min(weeks + 1, MOST_WEEKS) * 7);
}

function daysFrom(start: DateTime, count: number): DateTime[] {
  return Array.from({ length: count }, (_, days) => start.plus({ days }));
}
