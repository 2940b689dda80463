import type { IsoDate } from '@app/core/records';

/**
 * Formats a moment, in the device's zone unless the options name one. It uses `Intl`, because the first page needs it and
 * loads without Luxon.
 */
export function localDate(date: IsoDate | undefined, options: Intl.DateTimeFormatOptions): string {
  const time = Date.parse(date ?? '');
  return Number.isNaN(time) ? '' : new Intl.DateTimeFormat(globalThis.__localeId__, options).format(time);
}

/** The time of day. Users whose own clock shows another one are told the zone. */
export function localTime(date: IsoDate | undefined, timeZone?: string): string {
  const clock = { hour: 'numeric', minute: 'numeric' } as const;
  const isOwnClock =
    localDate(date, { ...clock, day: 'numeric', timeZone }) === localDate(date, { ...clock, day: 'numeric' });
  return localDate(date, { ...clock, timeZone, timeZoneName: isOwnClock ? undefined : 'short' });
}
