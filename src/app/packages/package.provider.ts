import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { OrderedMap } from 'immutable';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { getPackageButtonLabels } from '@app/catalogue/booking-button';
import { EventProvider } from '@app/catalogue/event.provider';
import { injectRepeatAfterChange } from '@app/catalogue/repeat-after-change';
import type { CallOptions } from '@app/core/http/api';
import { Api } from '@app/core/http/api';
import { buildVerbatimParams } from '@app/core/http/verbatim-params';
import type {
  BookingButtonLabels,
  EventId,
  EventItem,
  Package,
  PackageId,
  PackageItem,
  PackageItemId,
  PerformanceQuery,
  QueryItem,
  QueryItemId,
  QueryOptions,
} from '@app/core/records';
import { selectSnapshot } from '@app/core/streams';
import { injectRead } from '@app/store/inject-read';
import { PackageActions } from '@app/store/package/package.actions';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { injectLoad } from './inject-load';

/** Loads packages and their events into the store. Whoever waits for an answer gets null when there is none. */
@Injectable({ providedIn: 'root' })
export class PackageProvider {
  private readonly api = inject(Api);
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();
  private readonly load = injectLoad();
  private readonly eventProvider = inject(EventProvider);
  private readonly repeatAfterChange = injectRepeatAfterChange();

  getBookingButtonLabels({ packageItem }: { packageItem: Package }): BookingButtonLabels {
    return getPackageButtonLabels(packageItem);
  }

  /** The packages behind a tile. Its own query, if it has one, decides how much they tell. */
  fetchPackages$({ id: queryItemId, queryData }: QueryItem): Observable<Package[] | null> {
    const query = queryData ?? { includeEvents: true, includePackageItemEvents: false };
    const params = buildVerbatimParams({ validAppVersion: true, ...query });
    return this.load({
      start: PackageActions.fetch({ queryItemId }),
      request: this.get$<Package[]>('/package', params, { empty: [] }),
      success: (packages) => PackageActions.fetchSuccess({ packages, queryItemId }),
      failure: () => PackageActions.fetchError(),
    });
  }

  fetchPackages(queryItem: QueryItem): void {
    this.fetchPackages$(queryItem).subscribe();
  }

  /** Fetches the packages unless the store has some: an empty list may be all that a failed request has left. */
  getPackagesByQueryItemId$(queryItem: QueryItem): Observable<OrderedMap<PackageId, Package>> {
    const packages = PackageSelectors.selectPackageForQueryItem(queryItem.id);
    const isComing = this.hasQueryItemId(queryItem.id) && this.isFetching();
    if (!isComing && !this.read(packages).size) this.fetchPackages(queryItem);
    return this.store.select(packages);
  }

  fetchPackage$(
    packageId: PackageId,
    includeEvents = false,
    includePackageItemEvents = false,
  ): Observable<Package | null> {
    const params = { includeEvents, includePackageItemEvents, validAppVersion: true };
    return this.load({
      start: PackageActions.fetch({ packageId }),
      request: this.get$<Package>(`/package/${packageId}`, params),
      success: (pkg) => PackageActions.fetchSuccess({ packages: [pkg] }),
      failure: () => PackageActions.fetchError(),
    });
  }

  fetchPackage(packageId: PackageId, includeEvents = false, includePackageItemEvents = false): void {
    this.fetchPackage$(packageId, includeEvents, includePackageItemEvents).subscribe();
  }

  /** Fetches the package unless the store has it, or may get it with an answer that is on its way. */
  getPackageById$(
    packageId: PackageId,
    includeEvents = false,
    includePackageItemEvents = false,
    forceFetch = false,
  ): Observable<Package | undefined> {
    if (forceFetch || !(this.hasPackage(packageId) || this.isFetching())) {
      this.fetchPackage(packageId, includeEvents, includePackageItemEvents);
    }
    return this.store.select(PackageSelectors.selectPackage(packageId));
  }

  getPackageById(packageId: PackageId): Package | undefined {
    return selectSnapshot(this.getPackageById$(packageId));
  }

  /** Null as long as the package isn't in the store. */
  getPackageItemById(packageId: PackageId, packageItemId: PackageItemId): PackageItem | null | undefined {
    const pkg = this.getPackageById(packageId);
    return pkg ? pkg.packageItems.find(({ id }) => id === packageItemId) : null;
  }

  /** The dates that can fill a place of the package: all, or those of one event. */
  fetchEventsForPackageItem$(
    packageItemId: PackageItemId,
    eventId?: EventId,
  ): Observable<EventItem[] | null> {
    const path = `/package/item/${packageItemId}/event${eventId ? `/${eventId}` : ''}`;
    const events$ = this.repeatAfterChange(this.api.getList<EventItem>(path, { withChannel: true }));
    return this.loadEvents$(packageItemId, events$);
  }

  fetchEventsForPackageItem(packageItemId: PackageItemId, eventId?: EventId): void {
    this.fetchEventsForPackageItem$(packageItemId, eventId).subscribe();
  }

  getEventsForPackageItem$(packageItemId: PackageItemId, eventId?: EventId): Observable<EventItem[]> {
    this.fetchEventsForPackageItem(packageItemId, eventId);
    return this.store.select(PackageSelectors.selectEventsForPackageItem(packageItemId));
  }

  /** The dates that can fill a place of the package and that a filter lets through. */
  fetchEventsForQueryItem$(
    packageItemId: PackageItemId,
    queryOptions: QueryOptions,
  ): Observable<EventItem[] | null> {
    return this.loadEvents$(packageItemId, this.eventProvider.fetchEventsForPackageItem$(queryOptions));
  }

  /** An event with the dates that belong to the package, or null when the package holds it no more. */
  fetchRelevantPerformancesForPackage$(
    packageId: PackageId,
    eventId: EventId,
    queryData: PerformanceQuery,
  ): Observable<EventItem | null> {
    const params = buildVerbatimParams(queryData);
    return this.get$(`/package/${packageId}/event/${eventId}`, params, { empty: null });
  }

  fetchPackagesForEvent$(eventId: EventId): Observable<Package[]> {
    return this.get$(`/events/${eventId}/package`, {}, { empty: [] });
  }

  hasPackage(packageId: PackageId): boolean {
    return this.read(PackageSelectors.hasPackage(packageId));
  }

  hasQueryItemId(queryItemId: QueryItemId): boolean {
    return this.read(PackageSelectors.hasQueryItemId(queryItemId));
  }

  hasEvents(packageItemId: PackageItemId): boolean {
    return this.read(PackageSelectors.hasEvents(packageItemId));
  }

  isFetching(): boolean {
    return this.read(PackageSelectors.isFetching);
  }

  private get$<Answer>(path: string, params?: object, options?: CallOptions): Observable<Answer> {
    return this.repeatAfterChange(this.api.get<Answer>(path, { params, withChannel: true, ...options }));
  }

  private loadEvents$(
    packageItemId: PackageItemId,
    request: Observable<{ items: EventItem[] }>,
  ): Observable<EventItem[] | null> {
    return this.load({
      start: PackageActions.fetchEvents({ packageItemId }),
      request: request.pipe(map(({ items }) => items)),
      success: (events) => PackageActions.fetchEventsSuccess({ packageItemId, events }),
      failure: () => PackageActions.fetchEventsError(),
    });
  }
}
