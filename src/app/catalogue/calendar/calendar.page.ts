/*
 * Joins the event calendar to the loading that CalendarBase does. The page provides its own
 * CalendarStore, so dates and filter live and end with the page. A change of region or filter
 * arrives in load(), which prepares the calendar component before the base class fetches. A chosen
 * entry goes to EventService, which checks it and navigates.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import type { CalendarEntry } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { EmptyListNoteComponent } from '../empty-list-note/empty-list-note.component';
import { EventCalendarComponent } from '../event-calendar/event-calendar.component';
import { EventService } from '../event.service';
import { MultiFilterComponent } from '../filters/multi-filter/multi-filter.component';
import type { CalendarLoad } from './calendar-base';
import { CalendarBase } from './calendar-base';
import { CalendarStore } from './calendar.store';

/** The season as a calendar, and under it the events of the chosen day. */
@Component({
  selector: 'qz-calendar-page',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    EmptyListNoteComponent,
    EventCalendarComponent,
    IonContent,
    IonHeader,
    MultiFilterComponent,
    NgTemplateOutlet,
    TabbarHeaderComponent,
    TabTitleComponent,
    TranslatePipe,
  ],
  providers: [CalendarStore],
  templateUrl: './calendar.page.html',
  styleUrl: './calendar.page.css',
})
export class CalendarPage extends CalendarBase {
  private readonly route = inject(ActivatedRoute);
  private readonly eventService = inject(EventService);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Inside a host's page, which has a header of its own. */
  readonly embedded = input(false, { transform: booleanAttribute });
  readonly overrideCalenderHighlightConfig = input<CalendarHighlightConfig>();

  /**
   * Undefined as long as the template hasn't rendered the calendar, which is why load() checks for
   * it.
   */
  private readonly eventCalendar = viewChild(EventCalendarComponent);

  /** A calendar that starts anew shows its first date. */
  override load(options: CalendarLoad): void {
    const eventCalendar = this.eventCalendar();
    // Leaving resetEvents out counts as true, as in the base class. Only an explicit false keeps
    // the calendar where it is.
    if (eventCalendar && options.resetEvents !== false) {
      eventCalendar.resetInitialDateAfterRegionChange = true;
    }
    // Comes after the flag, because an idle store empties its events within this very call, and
    // the calendar should know of the new start by then.
    super.load(options);
  }

  protected selectEvent({ eventItem, performance }: CalendarEntry): void {
    // An entry may come without an event, and then there is nothing to open.
    if (!eventItem) return;
    void this.eventService.checkIfPerformanceIsBookableAndRoute(eventItem, performance, this.route);
  }
}
