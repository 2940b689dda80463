import type { OrderedMap } from 'immutable';
import type { CalendarEntry, Promotion } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { isPreOrderAvailable } from '../../pipes/pre-order-available.pipe';

const MOST_LABELS = 3;

/** The place of a promotion without a priority. */
const LAST = Number.MAX_SAFE_INTEGER;

/** What the calendar shows of an entry. One that was made from a date alone has no event. */
export type DayEntry = Partial<Pick<CalendarEntry, 'eventItem' | 'performance'>>;

/** The performances of each day, under the day as `DATEFORMAT_KEY` writes it. */
export type PerformancesPerDay = OrderedMap<string, readonly DayEntry[]>;

/** The colours of a day's dots: of its promotions where they count, else of its categories, else the theme's own. */
export function setIndicator(entries: readonly DayEntry[], showsPromotions: boolean): string[] {
  if (!entries.length) return [];

  const promotions = showsPromotions ? getHighlightedPromotions(entries) : [];
  const colors = [
    promotions.map(({ highlightColor }) => highlightColor),
    entries.map(({ eventItem }) => eventItem?.additionalEventInfo?.tags?.[0]?.color),
  ].map((candidates) => [...new Set(candidates.filter((color) => !!color))] as string[]);
  return colors.find(({ length }) => length) ?? ['var(--qz-indicator-color)'];
}

/** The promotions that are named under a day: the most important ones, each name once. */
export function getUniquePromotionsForDay(entries: readonly DayEntry[]): Promotion[] {
  const byLabel = new Map<string, Promotion>();
  const promotions = getHighlightedPromotions(entries).sort(
    ({ priority: one = LAST }, { priority: other = LAST }) => one - other,
  );
  for (const promotion of promotions) {
    const { tagLabel } = promotion;
    if (tagLabel && !byLabel.has(tagLabel)) byLabel.set(tagLabel, promotion);
  }
  return [...byLabel.values()].slice(0, MOST_LABELS);
}

export function hasLottery(entries: readonly DayEntry[], now: DateTime): boolean {
  return entries.some(({ performance }) => isPreOrderAvailable(performance, now));
}

function getHighlightedPromotions(entries: readonly DayEntry[]): Promotion[] {
  return entries
    .flatMap(({ performance }) => performance?.promotions ?? [])
    .filter(({ highlightOnCalendar }) => highlightOnCalendar);
}
