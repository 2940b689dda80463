/*
 * Links the filter bar, the modal and the store that loads the values. Opening a category fetches
 * its values anew, notes which one was opened and shows the modal; a choice is passed on to the
 * parent and closes it again. The event filter belongs to the parent: this component reads it to
 * mark active categories and reports changes through `setFilters`.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { filterOutline } from 'ionicons/icons';
import type { CalendarFilterCategory, EventFilter } from '@app/core/records';
import { categoriesOf } from '../filter-categories';
import { restrictsEvents } from '../filter-options';
import { FilterComponent } from '../filter/filter.component';
import { MultiFilterStore } from '../multi-filter.store';
import type { SetFiltersEvent } from '../set-filters-event';

/** A bar with the edition's filter categories, each of which opens in a modal; or all of them in place. */
@Component({
  selector: 'qz-multi-filter',
  imports: [FilterComponent, IonButton, IonIcon, IonModal, TranslatePipe],
  templateUrl: './multi-filter.component.html',
  styleUrl: './multi-filter.component.css',
  providers: [MultiFilterStore],
  host: { '[class.embedded]': 'embedded()' },
})
export class MultiFilterComponent implements OnInit {
  /**
   * Provided by this component, so each instance has its own values and loading states.
   */
  private readonly store = inject(MultiFilterStore);

  /** Shows the filter itself in place of the bar. */
  readonly embedded = input(false);
  readonly eventFilter = input.required<EventFilter>();
  readonly filterCategories = input.required<readonly CalendarFilterCategory[]>();

  readonly setFilters = output<SetFiltersEvent>();
  /** The embedded filter was closed without a choice. */
  readonly dismiss = output();

  protected readonly filterCategoryEntities = this.store.filterCategoryEntities;

  /** The active ones come first. */
  protected readonly buttons = computed(() =>
    categoriesOf(this.filterCategoryEntities() ?? {})
      .map(({ category, entity }) => ({ category, isActive: restrictsEvents(entity, this.eventFilter()) }))
      .sort((one, other) => Number(other.isActive) - Number(one.isActive)),
  );

  protected readonly isModalOpen = signal(false);
  /**
   * Undefined stands for all categories, not for a closed modal; `isModalOpen` tells that.
   */
  protected readonly openedCategory = signal<CalendarFilterCategory | undefined>(undefined);

  constructor() {
    addIcons({ filterOutline });
  }

  ngOnInit(): void {
    // Inputs are not set yet in the constructor, so the embedded filter starts loading here; the
    // bar waits for `openModal`.
    if (this.embedded()) this.fetchFilterCategory();
  }

  /** Shows all categories if none is given. */
  protected openModal(category?: CalendarFilterCategory): void {
    this.fetchFilterCategory(category);
    this.openedCategory.set(category);
    this.isModalOpen.set(true);
  }

  protected fetchFilterCategory(category?: CalendarFilterCategory): void {
    // Asks again even for loaded categories; the store keeps the old list until the answer is in.
    this.store.fetch({ filterCategories: category ? [category] : this.filterCategories() });
  }

  protected emitSetFilterEventAndClose(event: SetFiltersEvent): void {
    this.setFilters.emit(event);
    this.closeModal();
  }

  protected closeModal(): void {
    // `openedCategory` keeps its value; the next `openModal` sets it anew.
    this.isModalOpen.set(false);
  }
}
