/*
 * Gathers the events for one place of a package from two sources, the events input and the search
 * of the child filter component, and passes both through filterEvents with the current
 * reservation. Choosing a filter clears the search and hands the query to the parent, which
 * supplies events in turn. From these lists and the loading flags, lack works out whether there is
 * anything to offer.
 */
import { Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import type {
  EventItem,
  Package,
  PackageItemId,
  PackageReservation,
  QueryItem,
  QueryItemId,
} from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ResultCountComponent } from '@app/shared/components/result-count/result-count.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { PackageEventFilterComponent } from '../event-filter/package-event-filter.component';
import { filterEvents } from '../events-on-offer';
import { PackageFilterItemComponent } from '../filter-item/package-filter-item.component';

/** The choice of an event for one place of the package: from its list, through its filters, or by a search. */
@Component({
  selector: 'qz-package-select-events',
  imports: [
    CalendarEventItemComponent,
    ContentStateComponent,
    IonSpinner,
    PackageEventFilterComponent,
    PackageFilterItemComponent,
    ResultCountComponent,
    TitleComponent,
    TranslatePipe,
  ],
  templateUrl: './package-select-events.component.html',
  styleUrls: ['../../shared/appear.css', './package-select-events.component.css'],
})
export class PackageSelectEventsComponent {
  private readonly store = inject(Store);

  /** Counted from 1. */
  readonly index = input.required<number>();
  readonly packageItemId = input.required<PackageItemId>();
  readonly package = input.required<Package>();
  readonly packageReservation = input<PackageReservation | null>();
  /** The events that can fill the place, with an entry for each date. */
  readonly events = input<EventItem[]>([]);

  readonly qzSelectFilter = output<QueryItem>();
  readonly qzSelectEvent = output<EventItem>();

  /**
   * Empty when the package has no item with this id, or the item has no filters.
   */
  protected readonly filters = computed(
    () => this.package().packageItems.find(({ id }) => id === this.packageItemId())?.queryItems ?? [],
  );
  private readonly chosenFilter = signal<QueryItemId | undefined>(undefined);
  private readonly isFetchingEvents = this.store.selectSignal(PackageSelectors.isFetchingEvents);
  /**
   * chosenFilter keeps its value after loading ends, so the flag decides: the filter shows as
   * loading only while events are being fetched.
   */
  protected readonly fetchingFilter = computed(() =>
    this.isFetchingEvents() ? this.chosenFilter() : undefined,
  );

  /**
   * Undefined as long as the child isn't rendered, hence the optional calls on it below.
   */
  private readonly search = viewChild(PackageEventFilterComponent);
  protected readonly hasSearched = signal(false);
  protected readonly isSearching = computed(() => !!this.search()?.isSearching());
  protected readonly searchResult = computed(() =>
    filterEvents(this.packageReservation(), [...(this.search()?.found() ?? [])]),
  );

  protected readonly filteredEvents = computed(() => filterEvents(this.packageReservation(), this.events()));
  /**
   * Any event, filter or search hit means nothing is lacking, even during a fetch: no events but
   * two filters gives undefined. Only when all three are empty does it tell 'loading' from
   * 'empty'.
   */
  protected readonly lack = computed((): ContentState | undefined => {
    if (this.filteredEvents().length || this.filters().length || this.searchResult().length) return undefined;
    return this.isFetchingEvents() || this.isSearching() ? 'loading' : 'empty';
  });

  protected selectFilter(queryItem: QueryItem): void {
    this.search()?.clear();
    // Set before the emit, so that a fetch the parent starts at once already finds its filter
    // marked.
    this.chosenFilter.set(queryItem.id);
    this.qzSelectFilter.emit(queryItem);
  }
}
