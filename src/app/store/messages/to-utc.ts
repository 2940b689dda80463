import type { IsoDate } from '@app/core/records';

/** A date without an offset is in UTC already. Undefined for a text that is no date. */
export function toUtc(date: IsoDate): IsoDate | undefined {
  const hasOffset = /T.*(Z|[+-]\d\d:?\d\d)$/i.test(date);
  const time = Date.parse(hasOffset ? date : `${date}Z`);
  return Number.isNaN(time) ? undefined : new Date(time).toISOString();
}
