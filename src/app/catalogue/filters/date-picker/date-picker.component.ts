/*
 * Wraps the month calendar, groups the rows by day for it and passes its events on. The same start
 * date serves as the month first shown and as the limit before which days are disabled, so
 * changing how it is derived affects both.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import { DateTime } from '@app/core/records/date-time';
import { CalendarComponent } from '@app/shared/components/calendar/calendar.component';
import type { DayRow } from '../../calendar/dated-events';
import { groupEventsByDay } from '../../event-calendar/performances-per-day';

/** A month in which the days with performances can be chosen. */
@Component({
  selector: 'qz-date-picker',
  imports: [CalendarComponent],
  template: `
    <qz-calendar
      view="month"
      [hideToggleView]="true"
      [initialDate]="initialDate()"
      [disabledBeforeDate]="initialDate()"
      [disablePreviousMonth]="true"
      [performancesPerDay]="performancesPerDay()"
      [calendarHighlightConfig]="calendarHighlightConfig()"
      (qzSelectDate)="qzSelectDate.emit($event)"
      (qzNextMonth)="qzGoToNextMonth.emit($event)"
      (qzNextWeek)="qzGotoNextWeek.emit($event)"
      (qzNoMoreDatesAvailable)="qzNoMoreDatesAvailable.emit($event)"
    />
  `,
})
export class DatePickerComponent {
  readonly highlightedDates = input<readonly DayRow[]>([]);
  readonly calendarHighlightConfig = input<CalendarHighlightConfig>();

  readonly qzSelectDate = output<DateTime>();
  readonly qzGoToNextMonth = output<DateTime>();
  readonly qzGotoNextWeek = output<DateTime>();
  readonly qzNoMoreDatesAvailable = output<{ fn: () => void }>();

  /** Today. A list that was emptied, as for another region, begins anew with its first day. */
  protected readonly initialDate = linkedSignal<readonly DayRow[], DateTime>({
    source: this.highlightedDates,
    // Moves just when rows follow an empty list; the first row is taken unsorted, so the rows must
    // come in order of date. Lists of [], [5 Nov], [5 Nov, 1 Dec] give today, 5 Nov and still 5
    // Nov. A list that is there from the start has no previous value and gives today.
    computation: (rows, previous) =>
      previous && !previous.source.length && rows.length
        ? dayOf(rows[0])
        : (previous?.value ?? DateTime.now()),
  });

  protected readonly performancesPerDay = computed(() => groupEventsByDay(this.highlightedDates()));
}

function dayOf({ date, basicEventInfo }: DayRow): DateTime {
  // The zone decides the day: 2026-11-05T23:30Z is already 6 November in Vienna. Without a time
  // zone the date is read as UTC.
  return DateTime.fromISO(date, { zone: basicEventInfo.timeZoneId || 'utc' });
}
