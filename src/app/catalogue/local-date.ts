import type { IsoDate } from '@app/core/records';

/**
 * Formats a moment, in the device's zone unless the options name one. It uses `Intl`, because the first page needs it and
 * loads without Luxon.
 */
export function localDate(date: IsoDate | undefined, options: Intl.DateTimeFormatOptions): string {
  const time = Date.parse(date ?? '');
  return Number.isNaN(time) ? '' : new Intl.DateTimeFormat(globalThis.__localeId__, options).format(time);
}

/** Formats a moment by the clock of a venue. Users whose own clock shows another time are told the zone. */
export function venueDate(
  date: IsoDate | undefined,
  timeZone: string | undefined,
  options: Intl.DateTimeFormatOptions,
): string {
  const moment = { day: 'numeric', hour: 'numeric', minute: 'numeric' } as const;
  const isOwnClock = localDate(date, { ...moment, timeZone }) === localDate(date, moment);
  return localDate(date, { ...options, timeZone, timeZoneName: isOwnClock ? undefined : 'short' });
}
