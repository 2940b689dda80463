/*
 * Shows filter sections whose ticks stay pending until the user confirms. The inputs give the
 * confirmed state, `changes` holds the ticks made since, and `sections` lays the second over the
 * first. Both confirming and resetting run through `apply`, which emits the selection and then
 * forgets the ticks. Nothing here stores the new event filter; it has to come back in through the
 * input.
 */
import { Component, computed, ElementRef, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircleOutline } from 'ionicons/icons';
import type { CalendarFilterCategory, EventFilter } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import type { FilterCategoryEntities } from '../filter-categories';
import type { FilterChanges, FilterOption, FilterSection } from '../filter-options';
import {
  allFilteredValuesAreAllValuesAvailable,
  applyChanges,
  initializeFilterEntitiesByCategory,
  mapFilterCategoryToFilterIdName,
  validateFiltersAndShowResetButtonIfNeeded,
} from '../filter-options';
import type { SetFiltersEvent } from '../set-filters-event';
import { AllFiltersCheckedPipe } from './all-filters-checked.pipe';

/** Lets the user tick what the calendar shows. Nothing applies before it is confirmed. */
@Component({
  selector: 'qz-filter',
  imports: [
    AllFiltersCheckedPipe,
    ContentStateComponent,
    DynamicHeaderDirective,
    FooterComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonSkeletonText,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './filter.component.html',
  styleUrl: './filter.component.css',
})
export class FilterComponent {
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly eventFilter = input.required<EventFilter>();
  readonly filterCategoryEntities = input.required<FilterCategoryEntities>();
  /** Shows this category alone. */
  readonly filterCategory = input<CalendarFilterCategory>();

  readonly setFilters = output<SetFiltersEvent>();
  readonly dismiss = output();
  /** The user wants another attempt at the values of a category. */
  readonly retry = output<CalendarFilterCategory>();

  /**
   * Ticks by category and option id, holding just what was toggled. Kept apart from the options,
   * they survive a new list of values arriving through the inputs.
   */
  private readonly changes = signal<FilterChanges>({});

  private readonly confirmedSections = computed(() =>
    initializeFilterEntitiesByCategory(
      this.filterCategoryEntities(),
      this.eventFilter(),
      this.filterCategory(),
    ),
  );
  protected readonly sections = computed(() => applyChanges(this.confirmedSections(), this.changes()));
  /**
   * Looks at the confirmed sections, so a tick that is still pending does not alter the reset
   * button.
   */
  protected readonly showsReset = computed(() =>
    validateFiltersAndShowResetButtonIfNeeded(this.confirmedSections(), this.eventFilter()),
  );

  constructor() {
    addIcons({ closeCircleOutline });
  }

  protected toggleFilter({ category }: FilterSection, { id, isChecked }: FilterOption): void {
    // A fresh Map each time, because a signal compares by reference and would not notice a change
    // made in place. With {2: false} pending, toggling an unticked 5 gives {2: false, 5: true}.
    this.changes.update((changes) => ({
      ...changes,
      [category]: new Map(changes[category]).set(id, !isChecked),
    }));
  }

  protected toggleAllFilters({ category, filters }: FilterSection): void {
    // One unticked option is enough to tick them all; only a fully ticked list gets unticked.
    const isChecked = !filters.every((option) => option.isChecked);
    this.changes.update((changes) => ({
      ...changes,
      [category]: new Map(filters.map(({ id }) => [id, isChecked])),
    }));
  }

  protected confirm(): void {
    if (allFilteredValuesAreAllValuesAvailable(this.sections())) this.dismissAndReset();
    else this.apply();
  }

  protected dismissAndReset(): void {
    // Needs at least one section. With `filterCategory` set, the first one is that category's own
    // and names the attribute to clear; otherwise the spread below adds nothing.
    const [{ entity }] = this.sections();
    this.apply({
      filterResetOptions: {
        reset: true,
        ...(this.filterCategory() && { backendFilterAttribute: entity.backendFilterAttribute }),
      },
    });
  }

  /** From here on the event filter holds what was ticked. */
  private apply(options?: Pick<SetFiltersEvent, 'filterResetOptions'>): void {
    this.setFilters.emit({ filter: mapFilterCategoryToFilterIdName(this.sections()), ...options });
    // Has to follow the reading of `sections()` above, as clearing the ticks turns it back into
    // the confirmed state.
    this.changes.set({});
  }
}
