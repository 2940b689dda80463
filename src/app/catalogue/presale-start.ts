import type { IsoDate } from '@app/core/records';
import { displayDateInZone, formatDateTime, parseInZone } from '@app/core/records';

/** Day and time by the venue's clock. The time names the zone to users whose own clock differs. */
export function presaleStart(presalesStart: IsoDate, timeZoneId: string): { date: string; time: string } {
  const date = parseInZone(presalesStart, timeZoneId);
  return { date: formatDateTime(date, 'DDD'), time: displayDateInZone({ date, format: 't' }) };
}
