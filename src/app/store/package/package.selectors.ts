/*
 * Reads packages, their lists and the loading flags from the store. Lists are held as ids, so the
 * selectors for a query item or an event combine them with the map of packages and also yield new
 * results when a package is updated.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { EventId, Package, PackageId, PackageItemId, QueryItemId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import { entriesInOrder } from '../entries-in-order';
import type { PackageState } from './package.reducer';

const selectPackageState = createFeatureSelector<PackageState>('package');
const selectPackages = createSelector(selectPackageState, ({ packages }) => packages);

/**
 * The inner selector picks out the entry of this item, so the outer one runs again only when that
 * entry changes. In a single selector, the fallback would be a new array after each change of the
 * package state, and subscribers would be told of a change that isn't one.
 */
const selectEventsForPackageItem = memoizeByArgs((packageItemId: PackageItemId) =>
  createSelector(
    createSelector(selectPackageState, ({ eventsPackageItemMap }) => eventsPackageItemMap.get(packageItemId)),
    (events) => events ?? [],
  ),
);

/**
 * `hasQueryItemId` is true from the start of the first fetch, whereas `hasEvents` waits for a list
 * that isn't empty. `selectPackagesForEvent` keeps the order of the ids and leaves out those
 * without a package: ids 3, 1 and 2 with only 1 and 3 stored give packages 3 and 1.
 */
export const PackageSelectors = {
  isFetching: createSelector(selectPackageState, ({ fetching }) => fetching),
  isFetchingEvents: createSelector(selectPackageState, ({ fetchingEvents }) => fetchingEvents),
  hasPackage: memoizeByArgs((packageId: PackageId) =>
    createSelector(selectPackages, (packages) => packages.has(packageId)),
  ),
  selectPackage: memoizeByArgs((packageId: PackageId) =>
    createSelector(selectPackages, (packages) => packages.get(packageId)),
  ),
  hasEvents: memoizeByArgs((packageItemId: PackageItemId) =>
    createSelector(selectEventsForPackageItem(packageItemId), (events) => events.length > 0),
  ),
  selectEventsForPackageItem,
  hasQueryItemId: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(selectPackageState, ({ packagesQueryItemMap }) => packagesQueryItemMap.has(queryItemId)),
  ),
  /** The packages behind a tile, in the order in which the back end lists them. */
  selectPackageForQueryItem: memoizeByArgs((queryItemId: QueryItemId) =>
    createSelector(
      selectPackages,
      createSelector(selectPackageState, ({ packagesQueryItemMap }) => packagesQueryItemMap.get(queryItemId)),
      (packages, ids = []) => entriesInOrder(packages, ids),
    ),
  ),
  selectPackagesForEvent: memoizeByArgs((eventId: EventId) =>
    createSelector(
      selectPackages,
      createSelector(selectPackageState, ({ eventsPackagesMap }) => eventsPackagesMap.get(eventId)),
      (packages, ids) =>
        (ids ?? []).map((id) => packages.get(id)).filter((pkg): pkg is Package => pkg !== undefined),
    ),
  ),
};
