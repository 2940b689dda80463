/*
 * Actions for loading packages and what hangs on them: the events offered for a package item, the
 * packages that contain an event, and a performance within a package. Each of these requests has
 * its own success and error action. The tracking actions at the end report what the user opened or
 * dismissed.
 */
import { createAction, props } from '@ngrx/store';
import type {
  EventId,
  EventItem,
  Package,
  PackageId,
  PackageItemId,
  PerformanceId,
  PerformanceQuery,
  QueryItemId,
} from '@app/core/records';

/** The packages of a query item, or one package. */
type PackageQuery =
  { queryItemId: QueryItemId; packageId?: never } | { packageId: PackageId; queryItemId?: never };

/**
 * The `queryItemId` of `fetchSuccess` does more than name the list: with it the reducer stores the
 * ids under that query item, without it the packages count as a full answer, and a missing presale
 * is then erased. It therefore has to be passed on from a `fetch` that had one. `fetchEvents` and
 * `fetchPackagesForEvent` look in opposite directions, from item to events and from event to
 * packages, but the reducer tracks both with a single flag.
 */
export const PackageActions = {
  fetch: createAction('[Packages] Fetch', props<PackageQuery>()),
  fetchSuccess: createAction(
    '[Package] Fetch Success',
    props<{ packages: Package[]; queryItemId?: QueryItemId }>(),
  ),
  fetchError: createAction('[Package] Fetch Error'),

  fetchEvents: createAction('[Package] Fetch Events', props<{ packageItemId: PackageItemId }>()),
  fetchEventsSuccess: createAction(
    '[Package] Fetch Events Success',
    props<{ packageItemId: PackageItemId; events: EventItem[] }>(),
  ),
  fetchEventsError: createAction('[Package] Fetch Events Error'),

  fetchPackagesForEvent: createAction('[Package] Fetch Packages For Event', props<{ eventId: EventId }>()),
  fetchPackagesForEventSuccess: createAction(
    '[Package] Fetch Packages For Event Success',
    props<{ eventId: EventId; packages: Package[] }>(),
  ),
  fetchPackagesForEventError: createAction('[Package] Fetch Packages For Event Error'),

  fetchPerformanceForPackage: createAction(
    '[Package] Fetch Performance For Package',
    props<{ packageId: PackageId; eventId: EventId; queryData: PerformanceQuery }>(),
  ),
  fetchPerformanceForPackageSuccess: createAction(
    '[Package] Fetch Performance For Package Success',
    // Nothing comes back for an event that the package has no more dates of.
    props<{ eventItem: EventItem | null; performanceId?: PerformanceId }>(),
  ),
  fetchPerformanceForPackageError: createAction(
    '[Package] Fetch Performance For Package Error',
    props<{ packageId: PackageId; eventId: EventId; performanceId?: PerformanceId }>(),
  ),

  openedPackageInfo: createAction('[Tracking] Openend Package Info', props<{ pkg: Package }>()),
  openedPackageSelectPeople: createAction(
    '[Tracking] Opened Package Select People',
    props<{ pkg: Package }>(),
  ),
  openedPackageSelectSlots: createAction('[Tracking] Opened Package Select Slots', props<{ pkg: Package }>()),
  dismissedPackagePrompt: createAction(
    '[Tracking] Dismissed Package Prompt',
    props<{ eventItem: EventItem; performanceId: PerformanceId }>(),
  ),
  dismissedPackagePromptForever: createAction('[Tracking] Dismissed Package Prompt Forever'),
};
