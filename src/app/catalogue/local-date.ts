import type { IsoDate } from '@app/core/records';

/**
 * The moment as the user's own clock shows it. The platform's formatter does: events can be opened from the first page,
 * which loads without the date library.
 */
export function localDate(date: IsoDate | undefined, options: Intl.DateTimeFormatOptions): string {
  const time = Date.parse(date ?? '');
  return Number.isNaN(time) ? '' : new Intl.DateTimeFormat(globalThis.__localeId__, options).format(time);
}
