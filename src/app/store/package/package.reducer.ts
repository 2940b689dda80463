/*
 * Stores every package once, by id, and keeps the lists for query items and events as ids that
 * point to them. Answers that bring packages pass through `mergeAll`, so a short answer adds to a
 * fuller one instead of replacing it. Starting a fetch puts an empty list in place of an unknown
 * one, which lets readers tell "asked for" from "not asked for".
 */
import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, EventItem, Package, PackageId, PackageItemId, QueryItemId } from '@app/core/records';
import { QueryItemActions } from '../query-items/query-item.actions';
import { PackageActions } from './package.actions';

export interface PackageState {
  fetching: boolean;
  packages: Map<PackageId, Package>;
  /**
   * In the order of the answer. A reset of the query items empties this map but leaves the
   * packages themselves.
   */
  packagesQueryItemMap: Map<QueryItemId, PackageId[]>;
  /**
   * Shared by the requests for the events of an item and for the packages of an event.
   */
  fetchingEvents: boolean;
  /** The events offered for a package item. */
  eventsPackageItemMap: Map<PackageItemId, EventItem[]>;
  /** The packages that contain an event. */
  eventsPackagesMap: Map<EventId, PackageId[]>;
}

export const initialPackageState: PackageState = {
  fetching: false,
  packages: Map(),
  packagesQueryItemMap: Map(),
  fetchingEvents: false,
  eventsPackageItemMap: Map(),
  eventsPackagesMap: Map(),
};

/**
 * For a full answer, `presalesStart: undefined` stands before the spread: a date in the answer
 * overrides it, and otherwise the explicit undefined overwrites the known date in `merge`. Simply
 * leaving the key out would keep the old date. Unlike the list of a query item, the lists for
 * events and package items are emptied each time they are fetched again.
 */
export const packageReducer = createReducer(
  initialPackageState,
  on(PackageActions.fetch, (state, { queryItemId }) => ({
    ...state,
    fetching: true,
    // A list that is known stays while it is fetched again.
    packagesQueryItemMap:
      queryItemId && !state.packagesQueryItemMap.has(queryItemId)
        ? state.packagesQueryItemMap.set(queryItemId, [])
        : state.packagesQueryItemMap,
  })),
  on(PackageActions.fetchSuccess, (state, { packages, queryItemId }) => ({
    ...state,
    fetching: false,
    // A list may tell less than the answer for one package. Where that has no presale any more, everybody can book.
    packages: mergeAll(
      state.packages,
      queryItemId ? packages : packages.map((pkg) => ({ presalesStart: undefined, ...pkg })),
    ),
    packagesQueryItemMap: queryItemId
      ? state.packagesQueryItemMap.set(queryItemId, idsOf(packages))
      : state.packagesQueryItemMap,
  })),
  on(PackageActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(QueryItemActions.resetToDefaultState, (state) => ({ ...state, packagesQueryItemMap: Map() })),

  on(PackageActions.fetchPackagesForEvent, (state, { eventId }) => ({
    ...state,
    fetchingEvents: true,
    eventsPackagesMap: state.eventsPackagesMap.set(eventId, []),
  })),
  on(PackageActions.fetchPackagesForEventSuccess, (state, { eventId, packages }) => ({
    ...state,
    fetchingEvents: false,
    packages: mergeAll(state.packages, packages),
    eventsPackagesMap: state.eventsPackagesMap.set(eventId, idsOf(packages)),
  })),

  on(PackageActions.fetchEvents, (state, { packageItemId }) => ({
    ...state,
    fetchingEvents: true,
    eventsPackageItemMap: state.eventsPackageItemMap.set(packageItemId, []),
  })),
  on(PackageActions.fetchEventsSuccess, (state, { packageItemId, events }) => ({
    ...state,
    fetchingEvents: false,
    eventsPackageItemMap: state.eventsPackageItemMap.set(packageItemId, events),
  })),
  on(PackageActions.fetchPackagesForEventError, PackageActions.fetchEventsError, (state) => ({
    ...state,
    fetchingEvents: false,
  })),
);

const idsOf = (packages: Package[]): PackageId[] => packages.map(({ id }) => id);

/**
 * An unknown package is merged with itself, which gives it the same array defaults as the others.
 * `withMutations` gathers the changes into one new map, and an empty answer returns the known map
 * unchanged.
 */
function mergeAll(known: Map<PackageId, Package>, packages: Package[]): Map<PackageId, Package> {
  return known.withMutations((all) =>
    packages.forEach((pkg) => all.update(pkg.id, pkg, (old) => merge(old, pkg))),
  );
}

/** An answer may hold only parts of a package and of its items; the others stay as they were. */
function merge(known: Package, pkg: Package): Package {
  const { packageItems = [] } = known;
  // A key that the answer lacks keeps its known value, while a key that is present with undefined
  // overwrites it. When the answer has items, it decides which ones remain and in what order: with
  // items 11 and 12 known, an answer with only 12 drops 11 and lays the new 12 over the old one.
  return {
    ...known,
    ...pkg,
    priceRuleGroups: pkg.priceRuleGroups ?? known.priceRuleGroups ?? [],
    packageItems: (pkg.packageItems ?? packageItems).map((item) => ({
      ...packageItems.find(({ id }) => id === item.id),
      ...item,
    })),
  };
}
