/*
 * Narrows the events that can fill a package place down to the dates of one event, and emits the
 * entry that gets picked. Both input lists run through datesOf inside computed signals, so they
 * are filtered and ordered anew when the lists or the chosen event change. Picks from calendar
 * entries pass through selectEntry, and segmentModel holds which of the two views is on, shared
 * with the parent as a model.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, model, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { isPerformanceBookable } from '@app/catalogue/booking-rules';
import { EventCalendarComponent } from '@app/catalogue/event-calendar/event-calendar.component';
import type { CalendarEntry, EventItem } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { inOrderOfDates } from '../events-on-offer';

/** The choice of a date for an event of the package, from a list or a calendar. */
@Component({
  selector: 'qz-package-select-date',
  imports: [
    ContentStateComponent,
    DateDisplayComponent,
    EventCalendarComponent,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    NgTemplateOutlet,
    SafeHtmlPipe,
    TitleComponent,
    TranslatePipe,
  ],
  templateUrl: './package-select-date.component.html',
  styleUrls: [
    '../../shared/sticky-segments.css',
    '../../shared/appear.css',
    './package-select-date.component.css',
  ],
})
export class PackageSelectDateComponent {
  readonly eventItem = input.required<EventItem>();
  /** All events that can fill the place, with an entry for each date. */
  readonly events = input.required<EventItem[]>();
  /** The entries that go with the rest of the package. */
  readonly matchingEvents = input<EventItem[]>([]);
  readonly segmentModel = model<'list' | 'calendar'>('list');

  readonly qzSelectDate = output<EventItem>();

  protected readonly isFetchingEvents = inject(Store).selectSignal(PackageSelectors.isFetchingEvents);
  protected readonly dates = computed(() => this.datesOf(this.events()));
  protected readonly matchingDates = computed(() => this.datesOf(this.matchingEvents()));

  /**
   * An entry without a selected performance counts as not bookable, and the booking rules aren't
   * asked.
   */
  protected readonly isBookable = ({ selectedPerformance }: EventItem) =>
    !!selectedPerformance && isPerformanceBookable(selectedPerformance);

  protected selectSegment(segment: unknown): void {
    // The value comes in untyped, so anything other than 'calendar', undefined included, falls
    // back to the list.
    this.segmentModel.set(segment === 'calendar' ? 'calendar' : 'list');
  }

  protected selectEntry({ eventItem }: CalendarEntry): void {
    // A calendar entry may lack an event item; picking such an entry emits nothing.
    if (eventItem) this.qzSelectDate.emit(eventItem);
  }

  private datesOf(events: EventItem[]): EventItem[] {
    // Entries of one event share its id and differ by date: with ids 7, 9, 7 and event 7 chosen,
    // two remain.
    return inOrderOfDates(events.filter(({ id }) => id === this.eventItem().id));
  }
}
