/*
 * Holds the open state of two side menus and passes on what is chosen in them. The chosen day is
 * kept back until it is confirmed, whereas the filters arrive as a finished event that is emitted
 * unchanged. Both ways end in closeContextMenu. Nothing is filtered or fetched here: the parent
 * supplies rows, categories and the current filter, and has to act on the outputs.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendarOutline, filterOutline } from 'ionicons/icons';
import { iconSource } from '@app/core/config/icon-source';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { CalendarFilterCategory, EventFilter } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import type { DayRow } from '../../calendar/dated-events';
import { DatePickerComponent } from '../date-picker/date-picker.component';
import { MultiFilterComponent } from '../multi-filter/multi-filter.component';
import type { SetFiltersEvent } from '../set-filters-event';
import { sideMenuAnimation } from './side-menu-animation';

/** The bar above the calendar list, with a side menu for its dates and one for its filters. */
@Component({
  selector: 'qz-calendar-list-filter',
  imports: [
    DatePickerComponent,
    FooterComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    MultiFilterComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './calendar-list-filter.component.html',
  styleUrl: './calendar-list-filter.component.css',
})
export class CalendarListFilterComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /**
   * Required inputs have no value during construction, and reading one there throws. Use them in
   * the template or in a computed.
   */
  readonly highlightedDates = input.required<readonly DayRow[]>();
  readonly filterCategories = input.required<readonly CalendarFilterCategory[]>();
  readonly eventFilter = input.required<EventFilter>();

  /** Undefined when the user has confirmed without choosing a day. */
  readonly qzSelectDate = output<DateTime | undefined>();
  readonly qzGoToNextMonth = output();
  readonly qzGotoNextWeek = output();
  readonly qzNoMoreDatesAvailable = output<{ fn: () => void }>();
  readonly setFilters = output<SetFiltersEvent>();

  protected readonly iconSource = iconSource;
  protected readonly icons = computed(() => this.saleschannelConfig().APP_CONFIG.icons);
  /**
   * Undefined if the configuration has no calendarList page.
   */
  protected readonly highlights = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.calendarList?.highlights,
  );

  protected readonly isDateMenuOpen = signal(false);
  protected readonly isFilterMenuOpen = signal(false);

  /**
   * The date menu slides in from the left, from -100% to 0, and the filter menu from the right,
   * from 100% to 0. Closing plays the same movement in reverse.
   */
  protected readonly dateMenuAnimation = sideMenuAnimation('start');
  protected readonly filterMenuAnimation = sideMenuAnimation('end');

  /**
   * The day picked since the menu was opened. It needn't be a signal, as it is read just once, in
   * confirm.
   */
  private selectedDate: DateTime | undefined;

  constructor() {
    addIcons({ calendarOutline, filterOutline });
  }

  protected openDateMenu(): void {
    // Without this reset, opening the menu again and confirming at once would emit the day of the
    // last visit.
    this.selectedDate = undefined;
    this.isDateMenuOpen.set(true);
  }

  protected selectDate(date: DateTime): void {
    this.selectedDate = date;
  }

  protected confirm(): void {
    // Emits even when no day was picked, so listeners must handle undefined.
    this.qzSelectDate.emit(this.selectedDate);
    this.closeContextMenu();
  }

  protected emitSetFilterEventAndClose(event: SetFiltersEvent): void {
    this.setFilters.emit(event);
    this.closeContextMenu();
  }

  /**
   * Closes whichever menu is open; setting a signal that is false already changes nothing. Since
   * selectedDate isn't emitted here, closing this way drops the pick.
   */
  protected closeContextMenu(): void {
    this.isDateMenuOpen.set(false);
    this.isFilterMenuOpen.set(false);
  }
}
