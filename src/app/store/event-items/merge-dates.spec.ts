import { describe, expect, it } from 'vitest';
import type { EventItem, Performance } from '@app/core/records';
import { SeatState } from '@app/core/records';
import { mergeDates } from './merge-dates';

const date = (id: string, start = `2025-06-0${id}T19:30:00+02:00`) => ({ id, date: start }) as Performance;
const entry = (selectedPerformance?: Performance, relevantPerformances?: Performance[]) =>
  ({ id: 1, selectedPerformance, relevantPerformances }) as EventItem;
const idsOf = (dates: Performance[]) => dates.map(({ id }) => id);

describe('the dates of an event', () => {
  it('are those of all its entries, the earliest first', () => {
    // Both fall into the night in which the clocks go back: the texts sort the other way round.
    const early = date('early', '2025-10-26T02:45:00+02:00');
    const late = date('late', '2025-10-26T02:15:00+01:00');

    expect(idsOf(mergeDates(undefined, [entry(late), entry(early)]))).toEqual(['early', 'late']);
  });

  it('are never forgotten, and always the latest that was told', () => {
    const soldOut = { ...date('2'), seatState: SeatState.FULL };
    const known = [date('1'), date('2'), date('4')];

    const dates = mergeDates(known, [entry(soldOut, [date('3'), date('2')]), entry()]);

    expect(idsOf(dates)).toEqual(['1', '2', '3', '4']);
    expect(dates[1]).toBe(soldOut);
  });
});
