import type { IsoDate } from '../common';
import { DateTime } from '../date-time';
import { FirstWeekday } from '../enums';

/** Luxon's name for the time zone of the device. */
const DEVICE_ZONE = 'system';

export function parseInZone(isoDate: string, zone: string): DateTime {
  return DateTime.fromISO(isoDate, { zone });
}

/** Takes one of the configuration's date patterns, or options of `Intl.DateTimeFormat`. */
export function formatDateTime(date: DateTime, format: string | Intl.DateTimeFormatOptions): string {
  return typeof format === 'string' ? date.toFormat(format) : date.toLocaleString(format);
}

/** Shows the moment as the user's own clock shows it, whatever the zone of the date. */
export function formatIntlDate(
  date: DateTime,
  options: Intl.DateTimeFormatOptions = {
    month: 'short',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
  },
): string {
  try {
    return new Intl.DateTimeFormat(date.locale ?? undefined, options).format(date.toJSDate());
  } catch {
    return date.toFormat('ff');
  }
}

/** Compares clocks, not names: someone in Vienna needs no hint at an event in Berlin. */
function isDifferentTimezone(date: DateTime): boolean {
  return date.offset !== date.toLocal().offset;
}

/** Formats the date in the event's zone, and names the zone to users whose clock differs. */
export function displayDateInZone({
  date,
  timeZoneId = DEVICE_ZONE,
  format = 'ff',
}: {
  date: string | DateTime;
  timeZoneId?: string;
  format?: string;
}): string {
  const dateTime = typeof date === 'string' ? parseInZone(date, timeZoneId) : date;
  return dateTime.toFormat(isDifferentTimezone(dateTime) ? `${format} ZZZZ` : format);
}

export function getFirstWeekday(): FirstWeekday {
  return globalThis.__localeId__ === 'en-US' ? FirstWeekday.SUNDAY : FirstWeekday.MONDAY;
}

const dayFormats = new Map<string, Intl.DateTimeFormat>();

/**
 * The day at the venue, such as "2026-03-14". A season has thousands of dates, and `Intl.DateTimeFormat` takes a tenth
 * of the time that Luxon needs.
 */
export function dayInZone(date: IsoDate, timeZoneId: string): string {
  let format = dayFormats.get(timeZoneId);
  if (!format) {
    // Swedish writes its days as ISO does.
    format = new Intl.DateTimeFormat('sv-SE', {
      timeZone: timeZoneId || undefined,
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
    });
    dayFormats.set(timeZoneId, format);
  }
  return format.format(Date.parse(date));
}
