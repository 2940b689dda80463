import { afterNextRender, computed, Directive, effect, inject, Injector, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventFilter } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import type { FilterResetOptions, SetFiltersEvent } from '../filters/set-filters-event';
import { CalendarStore } from './calendar.store';

export interface CalendarLoad {
  resetEvents?: boolean;
  filter?: Partial<EventFilter>;
  filterResetOptions?: FilterResetOptions;
}

/** A step of the calendar that found no date. */
interface FailedStep {
  /** Repeats the step. */
  fn: () => void;
}

/** What the calendar and the list of dates have in common: both follow the selected region through its season. */
@Directive()
export abstract class CalendarBase {
  private readonly store = inject(Store);
  private readonly injector = inject(Injector);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly calendarStore = inject(CalendarStore);

  protected readonly pages = computed(() => this.saleschannelConfig().APP_CONFIG.pages);
  /** The edition's filter categories. Without any, the page has no filters. */
  protected readonly filterCategories = computed(() => this.pages().calendarPage?.filterCategories ?? []);

  constructor() {
    const regionId = this.store.selectSignal(RegionsSelectors.selectSessionRegionId);
    // A page that is covered by others reloads only when the user comes back to it.
    effect(() => {
      const region = regionId();
      if (region === undefined) return;
      // A host's page shows all that the host plays, whichever region is selected.
      untracked(() => this.load({ filter: { regions: this.calendarStore.hostId() ? [] : [region] } }));
    });
  }

  load({ resetEvents = true, filter, filterResetOptions }: CalendarLoad): void {
    this.calendarStore.handleUpdateEventFilter({
      reset: resetEvents,
      eventFilter: filter,
      filterResetOptions,
    });
    this.calendarStore.loadEvents({ queryOptions: this.calendarStore.options(), reset: resetEvents });
  }

  loadMore(failedStep?: FailedStep): void {
    this.calendarStore.loadMoreEvents({
      successCallback: (hasNewDates) => {
        if (!failedStep) return;
        if (hasNewDates) this.afterRender(() => failedStep.fn());
        else this.noMoreDatesAvailable();
      },
      errorCallback: () => failedStep && this.showToast('loading.failed'),
    });
  }

  setFilters({ filter, filterResetOptions }: SetFiltersEvent): void {
    this.load({ filter, filterResetOptions });
  }

  noMoreDatesAvailable(): void {
    this.showToast('calendar.no-more-dates-available');
  }

  protected showToast(message: string): void {
    this.store.dispatch(showToast(message, { duration: 2000 }));
  }

  /** Child components get new dates only with the next repaint. */
  protected afterRender(callback: () => void): void {
    afterNextRender(callback, { injector: this.injector });
  }
}
