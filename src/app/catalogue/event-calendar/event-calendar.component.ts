import type { AnimationCallbackEvent } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderedMap } from 'immutable';
import { addIcons } from 'ionicons';
import { arrowBack, arrowForward } from 'ionicons/icons';
import { distinctUntilChanged, skip, switchMap } from 'rxjs';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { CalendarEntry, EventId, EventItem, PerformanceId } from '@app/core/records';
import { toCalendarEntry } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { OnEnterPageBase } from '@app/core/routing/on-enter-page-base';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { createNotifier, filterNotNull } from '@app/core/streams';
import { CalendarComponent } from '@app/shared/components/calendar/calendar.component';
import { fadeIn } from '@app/shared/components/calendar/motion';
import type { CalendarView } from '@app/shared/components/calendar/periods';
import { toDayKey } from '@app/shared/components/calendar/selectable-days';
import { DebounceClickDirective } from '@app/shared/directives/debounce-click.directive';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { CalendarEventItemComponent } from '../calendar-event-item/calendar-event-item.component';
import type { EventsPerDay } from './performances-per-day';
import {
  convertPerformanceToCalendarItem,
  findOpeningEvent,
  groupByDay,
  groupEventsByDay,
} from './performances-per-day';

/** As many as fit on a phone. */
const FIRST_CARDS = 4;

/** The dates of one event, whose page shows what a day has; or those of many events, with the chosen day's cards. */
@Component({
  selector: 'qz-event-calendar',
  imports: [
    CalendarComponent,
    CalendarEventItemComponent,
    DebounceClickDirective,
    IonButton,
    IonIcon,
    TranslatePipe,
  ],
  templateUrl: './event-calendar.component.html',
  styleUrls: ['../../shared/components/calendar/arrow.css', './event-calendar.component.css'],
})
export class EventCalendarComponent extends OnEnterPageBase {
  private readonly storage = inject(StorageService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly singleEventCalendar = input(true, { transform: booleanAttribute });
  readonly singleEvent = input<EventItem>();
  /** The chosen performance of the single event. */
  readonly performanceId = input<PerformanceId | null>();
  /** Each at its selected performance, in the order of their dates. */
  readonly events = input<readonly EventItem[]>();
  readonly fetching = input(false);
  readonly calendarHighlightConfig = input<CalendarHighlightConfig>();

  readonly qzUpdateSelectedDate = output<{ eventId: EventId; performanceIds: PerformanceId[] }>();
  readonly qzSelectEvent = output<CalendarEntry>();
  readonly qzGoToNextMonth = output<DateTime>();
  readonly qzGoToNextWeek = output<DateTime>();
  readonly qzNoMoreDatesAvailable = output<{ fn: () => void }>();

  /** Set by a page that begins a new list: the calendar then moves to the list's first date. */
  resetInitialDateAfterRegionChange = true;

  private readonly calendar = viewChild.required(CalendarComponent);

  private readonly visits = createNotifier();
  private readonly storedView = toSignal(
    toObservable(this.visits.listen).pipe(
      switchMap(() => this.storage.get<CalendarView>(StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_DEFAULT_VIEW)),
    ),
  );
  readonly initialView = computed(
    () => this.storedView() ?? this.saleschannelConfig().APP_CONFIG.pages.calendarPage?.defaultView,
  );

  protected readonly initialDate = signal<DateTime>(DateTime.now());
  protected readonly currentDate = linkedSignal(() => this.initialDate());
  protected readonly currentDay = computed(() => toDayKey(this.currentDate()));
  protected readonly dayTitle = computed(() => this.currentDate().toFormat('DD'));

  private readonly performances = computed(() => {
    const event = this.singleEvent();
    const performances = event?.relevantPerformances?.map((performance) =>
      convertPerformanceToCalendarItem(performance, event),
    );
    return performances ?? [];
  });

  /** Holds no Luxon dates: creating those of a whole season would keep the user waiting. */
  private readonly eventsPerDay = linkedSignal<readonly EventItem[] | undefined, EventsPerDay>({
    source: this.events,
    computation: (events, previous) =>
      events ? groupEventsByDay(events) : (previous?.value ?? OrderedMap()),
  });

  protected readonly performancesPerDay = computed(() =>
    this.singleEventCalendar() ? groupByDay(this.performances()) : this.eventsPerDay(),
  );

  private readonly dayEntries = computed(() => {
    const entries = this.eventsPerDay().get(this.currentDay()) ?? [];
    return entries.map(({ eventItem }) => toCalendarEntry(eventItem));
  });

  /** A city has dozens of events a day: the cards below the screen wait until the first have been painted. */
  private readonly isPainted = linkedSignal({ source: this.currentDay, computation: () => false });
  protected readonly cards = computed(() =>
    this.isPainted() ? this.dayEntries() : this.dayEntries().slice(0, FIRST_CARDS),
  );

  /** The day that was last reported to the parent component. */
  private reportedDay?: string;

  constructor() {
    super();
    addIcons({ arrowBack, arrowForward });

    effect(() => {
      const events = this.events();
      if (events) untracked(() => this.openEvents(events));
    });

    effect(() => {
      const entries = this.performances();
      if (this.singleEvent()) untracked(() => this.openPerformances(entries));
    });

    effect(() => {
      if (this.isPainted() || !this.dayEntries().length) return;
      requestAnimationFrame(() => setTimeout(() => this.isPainted.set(true)));
    });

    inject(Store)
      .select(RegionsSelectors.selectSelectedRegionId)
      .pipe(filterNotNull(), distinctUntilChanged(), skip(1), takeUntilDestroyed())
      .subscribe(() => (this.resetInitialDateAfterRegionChange = true));
  }

  /** The user may come from the settings, where the view is chosen. */
  onEnter(): void {
    this.visits.notify();
  }

  selectDate(date: DateTime): void {
    this.currentDate.set(date);
    const event = this.singleEvent();
    if (!this.singleEventCalendar() || !event) return;

    this.reportedDay = this.currentDay();
    const entries = this.performancesPerDay().get(this.reportedDay) ?? [];
    const performanceIds = entries.flatMap(({ performance }) => performance?.id ?? []);
    this.qzUpdateSelectedDate.emit({ eventId: event.id, performanceIds });
  }

  selectEvent(entry: CalendarEntry): void {
    this.qzSelectEvent.emit(entry);
  }

  goToNextDay(): void {
    this.calendar().nextDay();
  }

  goToPreviousDay(): void {
    this.calendar().previousDay();
  }

  /** The cards are drawn one after another, fast enough to be there before the user scrolls to them. */
  protected showCard({ target, animationComplete }: AnimationCallbackEvent, index: number): void {
    const delay = Math.min(index, FIRST_CARDS) * 100;
    fadeIn(target as HTMLElement, { duration: 500, delay, easing: 'ease-out', fill: 'backwards' });
    animationComplete();
  }

  /** A chosen day gives way once its last evening has begun and the list has gone on without it. */
  private openEvents(events: readonly EventItem[]): void {
    const day = this.currentDay();
    if (day <= toDayKey(DateTime.now()) && !this.eventsPerDay().has(day)) {
      this.initialDate.set(DateTime.now());
      this.resetInitialDateAfterRegionChange = true;
    }
    if (!this.resetInitialDateAfterRegionChange) return;
    if (!events.length) {
      this.initialDate.set(DateTime.now());
      return;
    }
    this.resetInitialDateAfterRegionChange = false;
    const opening = findOpeningEvent(events, this.initialDate().toMillis());
    if (opening) this.initialDate.set(toCalendarEntry(opening).startTime);
  }

  /**
   * Each tap on the event's heart brings a new event record. The chosen day is not reported again while the event still
   * has it, because that would reset the time chosen on that day.
   */
  private openPerformances(entries: readonly CalendarEntry[]): void {
    const chosenId = this.performanceId();
    const chosen = entries.find(({ performanceId }) => performanceId === chosenId);
    if (chosen) {
      this.initialDate.set(chosen.startTime);
      return;
    }
    if (!chosenId) {
      if (this.reportedDay && this.performancesPerDay().has(this.reportedDay)) return;
      if (entries.length) this.initialDate.set(entries[0].startTime);
    }
    this.selectDate(this.currentDate());
  }
}
