/*
 * Checks how the package reducer merges a new answer into what it already knows. Both tests run a
 * series of actions through the reducer from the initial state and then look at package 1 and, in
 * the first test, at the list of query item 174.
 */
import { expect, it } from 'vitest';
import type { EventItem, Package } from '@app/core/records';
import { PackageActions } from './package.actions';
import { initialPackageState, packageReducer } from './package.reducer';

it('keeps what a shorter answer leaves out, and the list of a tile while it is fetched again', () => {
  const events = [{ id: 7 } as EventItem];
  const full = { id: 1, title: 'Festival', events, packageItems: [{ id: 11, events }] } as unknown as Package;
  const short = { id: 1, title: 'Festival 2', packageItems: [{ id: 11 }] } as Package;
  // The second `fetch` must not empty the list, and the last answer names no query item, so it
  // must not touch the list either.
  const state = [
    PackageActions.fetch({ queryItemId: 174 }),
    PackageActions.fetchSuccess({ packages: [full], queryItemId: 174 }),
    PackageActions.fetch({ queryItemId: 174 }),
    PackageActions.fetchSuccess({ packages: [short] }),
  ].reduce(packageReducer, initialPackageState);

  // The title is from the short answer, the events are from the full one, and the price rule
  // groups, which neither has, become an empty array.
  expect(state.packages.get(1)).toMatchObject({
    title: 'Festival 2',
    events,
    packageItems: [{ id: 11, events }],
    priceRuleGroups: [],
  });
  expect(state.packagesQueryItemMap.get(174)).toEqual([1]);
});

it('forgets a presale that the answer for one package no longer tells of, and not by a list', () => {
  const packages = [{ id: 1 } as Package];
  const presalesStart = '2040-05-01T10:00:00Z';
  const state = [
    PackageActions.fetchSuccess({ packages: [{ ...packages[0], presalesStart }] }),
    PackageActions.fetchSuccess({ packages, queryItemId: 174 }),
  ].reduce(packageReducer, initialPackageState);
  expect(state.packages.get(1)?.presalesStart).toBe(presalesStart);

  // The same package as in the list before, but now without a query item, which makes the missing
  // presale count.
  const next = packageReducer(state, PackageActions.fetchSuccess({ packages }));
  expect(next.packages.get(1)?.presalesStart).toBeUndefined();
});
