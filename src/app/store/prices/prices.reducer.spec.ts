/*
 * Replays price actions through the reducer and then looks at the regular entry of performance 12:
 * its groups, their order and its flags.
 */
import { expect, it } from 'vitest';
import type { PriceGroup } from '@app/core/records';
import { PricesActions } from './prices.actions';
import { initialPricesState, pricesReducer } from './prices.reducer';

const { fetch, fetchSuccess, fetchError, clear } = PricesActions;
const performanceId = '12';

/**
 * Leaves out ticketPrices, which the reducer has to fill in for the last expectation to hold.
 */
const group = (id: number, groupName = 'old', defaultPriceGroup?: boolean) =>
  ({ id, groupName, defaultPriceGroup }) as PriceGroup;
const answer = (...ticketpriceGroups: PriceGroup[]) => fetchSuccess({ performanceId, ticketpriceGroups });

// In the first case the second group 3 is dropped as a duplicate, and the default group 1 moves
// behind 3 and 2, which keep their order. The last case writes, clears and refetches under three
// other keys, such as "12 quota 7", and the regular entry must come through untouched. Flags that
// a case leaves out are expected as loaded and not fetching.
it.each([
  {
    rule: 'the default group comes last, the others keep their order',
    actions: [answer(group(1, 'old', true), group(3), group(3, 'copy'), group(2))],
    groups: ['3 old', '2 old', '1 old'],
  },
  {
    rule: 'the default group of a quota comes after the regular one',
    actions: [answer({ ...group(1, 'old', true), quotaId: 7 }, group(2, 'old', true), group(3))],
    groups: ['3 old', '2 old', '1 old'],
  },
  {
    rule: 'the latest answer counts, as groups may have gone or cost something else',
    actions: [answer(group(1), group(2)), answer(group(1, 'new'))],
    groups: ['1 new'],
  },
  {
    rule: 'prices stay on screen while others are fetched',
    actions: [answer(group(1)), fetch({ performanceId })],
    groups: ['1 old'],
    fetching: true,
  },
  {
    rule: 'and when those fail',
    actions: [answer(group(1)), fetch({ performanceId }), fetchError({ performanceId })],
    groups: ['1 old'],
    loaded: false,
  },
  {
    rule: 'those of a quota, of a package and of another date have places of their own',
    actions: [
      answer(group(1)),
      ...[{ performanceId, quotaId: 7 }, { performanceId, packageId: 7 }, { performanceId: '13' }].flatMap(
        (query) => [
          fetchSuccess({ ...query, ticketpriceGroups: [group(1, 'other')] }),
          clear(query),
          fetch(query),
        ],
      ),
    ],
    groups: ['1 old'],
  },
])('$rule', ({ actions, groups, loaded = true, fetching = false }) => {
  const { pricesPerPerformance } = actions.reduce(pricesReducer, initialPricesState);
  // A query without quota and package has the bare performance id as its key.
  const entry = pricesPerPerformance.get(performanceId);
  expect(entry?.ticketpriceGroups.map(({ id, groupName }) => `${id} ${groupName}`)).toEqual(groups);
  expect(entry).toMatchObject({ loaded, fetching });
  expect(entry?.ticketpriceGroups.every(({ ticketPrices }) => Array.isArray(ticketPrices))).toBe(true);
});
