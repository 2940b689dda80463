/*
 * Puts a single date into an event and counts what datesOnOffer returns, so each row shows whether
 * one state keeps that date or removes it. The last rows change the event instead and leave the
 * date bookable.
 */
import { expect, it } from 'vitest';
import type { EventItem, Performance } from '@app/core/records';
import { datesOnOffer } from './booking-rules';

/**
 * Taken from the real clock, one day (86,400,000 ms) to either side, which leaves ample room for a
 * slow run.
 */
const [YESTERDAY, TOMORROW] = [-1, 1].map((days) => new Date(Date.now() + days * 86_400_000).toISOString());

// The two lottery rows are both full and differ only in the processing date: ahead, the date still
// counts; past, it does not.
it.each<{ what: string; event?: object; date: Partial<Performance>; count: number }>([
  { what: 'with seats', date: {}, count: 1 },
  { what: 'that is sold out', date: { seatState: 'FULL' }, count: 0 },
  { what: 'that is no longer sold', date: { presalesEnd: YESTERDAY }, count: 0 },
  { what: 'that is cancelled', date: { performanceState: 'CANCELED' }, count: 0 },
  { what: 'in a lottery', date: { seatState: 'FULL', preOrderProcessingDate: TOMORROW }, count: 1 },
  { what: 'after its draw', date: { seatState: 'FULL', preOrderProcessingDate: YESTERDAY }, count: 0 },
  { what: 'of an event that is over', event: { eventState: 'PAST' }, date: {}, count: 0 },
  { what: 'of an event that is sold out', event: { seatState: 'FULL' }, date: {}, count: 0 },
])('a date $what counts as $count on offer', ({ event: basicEventInfo, date, count }) => {
  // The row's values come last and so win over the defaults of a bookable date.
  const performance = { id: '1', date: TOMORROW, seatState: 'LOW', performanceState: 'OK', ...date };
  const event = {
    basicEventInfo: { eventState: 'ACTIVE', ...basicEventInfo },
    relevantPerformances: [performance],
  } as EventItem;
  expect(datesOnOffer(event)).toHaveLength(count);
});
