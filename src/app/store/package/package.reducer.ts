import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventId, EventItem, Package, PackageId, PackageItemId, QueryItemId } from '@app/core/records';
import { PackageActions } from './package.actions';

export interface PackageState {
  fetching: boolean;
  packages: Map<PackageId, Package>;
  packagesQueryItemMap: Map<QueryItemId, PackageId[]>;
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

export const packageReducer = createReducer(
  initialPackageState,
  // An answer may hold only parts of a package; the others stay as they were.
  on(PackageActions.fetchSuccess, (state, { packages }) => ({
    ...state,
    packages: state.packages.withMutations((merged) =>
      packages.forEach((pkg) => merged.set(pkg.id, { ...merged.get(pkg.id), ...pkg })),
    ),
  })),
);
