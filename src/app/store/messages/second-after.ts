import type { IsoDate } from '@app/core/records';

/** A second later, in UTC. That is also what a date without an offset is in. Nothing for what is no date. */
export function secondAfter(date: IsoDate): IsoDate | undefined {
  const hasOffset = /T.*(Z|[+-]\d\d:?\d\d)$/i.test(date);
  const time = Date.parse(hasOffset ? date : `${date}Z`) + 1000;
  return Number.isNaN(time) ? undefined : new Date(time).toISOString();
}
