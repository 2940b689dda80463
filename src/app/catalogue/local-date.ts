import type { IsoDate } from '@app/core/records';

/** Formats a moment in the device's zone. It uses `Intl`, because the first page needs it and loads without Luxon. */
export function localDate(date: IsoDate | undefined, options: Intl.DateTimeFormatOptions): string {
  const time = Date.parse(date ?? '');
  return Number.isNaN(time) ? '' : new Intl.DateTimeFormat(globalThis.__localeId__, options).format(time);
}
