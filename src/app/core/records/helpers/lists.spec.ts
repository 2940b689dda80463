/*
 * Checks the list helpers: removal of duplicates, ordering by priority and the search for a
 * group's key.
 */
import { describe, expect, it } from 'vitest';
import { compareByPriorityOrRandom, findKeyOfValue, uniqueBy } from './lists';

describe('lists', () => {
  it('keeps the first element of each value', () => {
    const items = [
      { id: 2, n: 1 },
      { id: 1, n: 2 },
      { id: 2, n: 3 },
    ];

    expect(uniqueBy(items, 'id').map(({ n }) => n)).toEqual([1, 2]);
  });

  it('compares by priority, and tosses a coin where that does not decide', () => {
    // Gathers the signs of 200 comparisons: a decided pair yields one sign, a coin toss
    // practically certainly both.
    const comparisons = (a: number, b: number) =>
      new Set(
        Array.from({ length: 200 }, () =>
          Math.sign(compareByPriorityOrRandom({ priority: a }, { priority: b })),
        ),
      );

    expect(comparisons(1, 5)).toEqual(new Set([1]));
    expect(comparisons(5, 1)).toEqual(new Set([-1]));
    // A priority of 0 counts as none, so the 5 doesn't win.
    expect(comparisons(0, 5).size).toBe(2);
    expect(comparisons(5, 5).size).toBe(2);
  });

  it.each([
    ['opera', 'stage'],
    ['film', 'film'],
    ['FILM', null],
    ['poetry', null],
  ])('finds %s under %s', (value, key) => {
    // "FILM" is the value of an entry that is no group, and such entries match by key alone.
    expect(findKeyOfValue({ stage: { a: 'opera', b: 'ballet' }, film: 'FILM', none: null }, value)).toBe(key);
  });
});
