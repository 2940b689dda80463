/*
 * Checks that merging dates sorts them by moment, keeps each id once and lets newer details
 * complete older ones.
 */
import { describe, expect, it } from 'vitest';
import type { Performance } from '@app/core/records';
import { SeatState } from '@app/core/records';
import { mergeDates } from './merge-dates';

/**
 * Without a start, the id becomes the day in June, so it has to be a single digit, and the order
 * of ids is that of the dates.
 */
const date = (id: string, start = `2025-06-0${id}T19:30:00+02:00`) => ({ id, date: start }) as Performance;
const idsOf = (dates: Performance[]) => dates.map(({ id }) => id);

describe('the dates of an event', () => {
  it('are those of all its answers, the earliest first', () => {
    // Both fall into the night in which the clocks go back: the texts sort the other way round.
    const early = date('early', '2025-10-26T02:45:00+02:00');
    // This is 01:15 UTC, half an hour after the early one at 00:45 UTC.
    const late = date('late', '2025-10-26T02:15:00+01:00');

    expect(idsOf(mergeDates([late], [early]))).toEqual(['early', 'late']);
  });

  it('are never forgotten, and are brought up to date by what is told of them', () => {
    const seatPlanActive = true;
    const known = [date('1'), { ...date('2'), seatPlanActive, seatState: SeatState.LOW }, date('4')];

    const dates = mergeDates(known, [date('3'), { ...date('2'), seatState: SeatState.FULL }]);

    expect(idsOf(dates)).toEqual(['1', '2', '3', '4']);
    // The newer answer doesn't mention the seat plan, so that survives, while the seat state it
    // does mention goes from LOW to FULL.
    expect(dates[1]).toMatchObject({ seatPlanActive, seatState: SeatState.FULL });
  });
});
