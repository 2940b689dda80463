/*
 * Checks how the dates of one event are gathered from a list, and how a held list of dates takes
 * in further pages. The fixtures carry hardly more than ids and dates, and results are compared by
 * id.
 */
import { describe, expect, it } from 'vitest';
import type { EventItem, Performance } from '@app/core/records';
import { mergeRelevantPerformances, withRelevantPerformances } from './relevant-performances';

const performance = (id: string, date = '2025-06-07T19:30:00+02:00') => ({ id, date }) as Performance;
const idsOf = (performances: Performance[] | undefined) => performances?.map(({ id }) => id);

describe('relevant performances', () => {
  it('are all dates of the same event, the earliest first', () => {
    const entry = (id: number, selectedPerformance: Performance) =>
      ({ id, selectedPerformance }) as EventItem;
    // Both fall into the night in which the clocks go back: the texts sort the other way round.
    const early = performance('early', '2025-10-26T02:45:00+02:00');
    // In UTC, early is at 00:45 and late at 01:15, so a sort by text would put late first.
    const late = performance('late', '2025-10-26T02:15:00+01:00');

    const items = withRelevantPerformances([entry(1, late), entry(2, performance('other')), entry(1, early)]);

    expect(items.map(({ relevantPerformances }) => idsOf(relevantPerformances))).toEqual([
      ['early', 'late'],
      ['other'],
      ['early', 'late'],
    ]);
    // The gathered dates are sorted, but the entry keeps the date that it was listed with.
    expect(items[0].selectedPerformance).toBe(late);
  });

  it('grow page by page until they are reset', () => {
    const held = [performance('1'), performance('2')];
    const incoming = [performance('2'), performance('3')];

    // Id 2 is in both lists and comes out once.
    expect(idsOf(mergeRelevantPerformances(held, incoming, false))).toEqual(['1', '2', '3']);
    expect(idsOf(mergeRelevantPerformances(held, incoming, true))).toEqual(['2', '3']);
  });
});
