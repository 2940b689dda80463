import type { BasicEventInfo } from '@app/core/records';
import { parseInZone } from '@app/core/records';

/** The first and the last day of an event, or its only one. Empty when the first isn't known. */
export function seasonText({
  performancesStart = '',
  performancesEnd = '',
  timeZoneId,
}: Pick<BasicEventInfo, 'performancesStart' | 'performancesEnd' | 'timeZoneId'>): string {
  const start = parseInZone(performancesStart, timeZoneId);
  const end = parseInZone(performancesEnd, timeZoneId);
  if (!start.isValid) return '';
  // "Mar 5", but "5. März".
  const format = start.locale?.startsWith('de') ? 'd. MMM' : 'LLL d';
  const days = (end > start ? [start, end] : [start]).map((day) => day.toFormat(format));
  return [...new Set(days)].join(' - ');
}
