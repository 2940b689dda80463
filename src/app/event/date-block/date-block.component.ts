/*
 * Stacks the month, the day and, on request, the year of one date by giving the same date and time
 * zone to a date display for each part, with a different format.
 */
import { booleanAttribute, Component, input } from '@angular/core';
import type { IsoDate } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';

/** The day of a date at the start of its row, like a leaf of a calendar. */
@Component({
  selector: 'qz-date-block',
  imports: [DateDisplayComponent],
  template: `
    <qz-date-display
      class="month"
      format="LLLL"
      hideTimeZoneInfo
      [date]="date()"
      [timeZoneId]="timeZoneId()"
    />
    <qz-date-display class="day" format="d" hideTimeZoneInfo [date]="date()" [timeZoneId]="timeZoneId()" />
    @if (showYear()) {
      <qz-date-display format="yyyy" hideTimeZoneInfo [date]="date()" [timeZoneId]="timeZoneId()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-width: min(5.5rem, 24vw);
      padding-block: 8px;
      font-size: 0.75rem;
      line-height: 1.2;
    }

    .month {
      text-transform: uppercase;
    }

    .day {
      font-family: var(--qz-header-font-family);
      font-size: 1.75rem;
      font-weight: 700;
    }
  `,
})
export class DateBlockComponent {
  readonly date = input<IsoDate>();
  /**
   * Decides which day is shown, as one instant can fall on two: 2030-05-03T23:30:00Z is the 3rd in
   * UTC, but already the 4th in Vienna.
   */
  readonly timeZoneId = input.required<string>();
  /**
   * The transform lets the bare attribute in a template count as true.
   */
  readonly showYear = input(false, { transform: booleanAttribute });
}
