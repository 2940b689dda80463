import type { ElementRef } from '@angular/core';
import { Component, computed, input, model, output, signal, viewChildren } from '@angular/core';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { TranslatePipe } from '@ngx-translate/core';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import { DateTime } from '@app/core/records/date-time';
import { injectClock } from '@app/core/streams/clock';
import { BreakLineAtUppercasePipe } from '../../pipes/break-line-at-uppercase.pipe';
import type { PerformancesPerDay } from './day-marks';
import { getUniquePromotionsForDay, hasLottery, setIndicator } from './day-marks';
import type { CalendarView } from './periods';
import { getCalendarDaysFromDate, getWeekDaysFromDate, startOfPeriod } from './periods';
import { toDayKey } from './selectable-days';

/** How far an arrow key moves the focus, in days. */
const ARROW_KEYS: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -7,
  ArrowDown: 7,
};

/** The days of one week or month. */
@Component({
  selector: 'qz-calendar-period',
  imports: [BreakLineAtUppercasePipe, IonRippleEffect, TranslatePipe],
  templateUrl: './calendar-period.component.html',
  styleUrl: './calendar-period.component.css',
  host: { '(keydown)': 'moveFocus($event)' },
})
export class CalendarPeriodComponent {
  readonly view = input.required<CalendarView>();
  /** Any date of the period. */
  readonly date = input.required<DateTime>();
  readonly selectedDate = input.required<DateTime>();
  readonly selectableDays = input.required<readonly string[]>();
  readonly performancesPerDay = input<PerformancesPerDay>();
  readonly calendarHighlightConfig = input<CalendarHighlightConfig>();

  readonly focusedDay = model<string>();

  readonly qzSelectDate = output<DateTime>();
  /** An arrow key left the period for this day. */
  readonly qzLeave = output<string>();

  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('day');

  private readonly clock = injectClock();
  /** Changes at midnight, through which a phone may keep the calendar open. */
  private readonly today = computed(() => toDayKey(this.clock()));

  /** The period's first day, the same object for each of its dates, so that `days` isn't computed anew. */
  private readonly start = computed(() => startOfPeriod(this.date(), this.view()), {
    equal: (one, other) => one.equals(other),
  });

  protected readonly days = computed(() => {
    // Days are counted in UTC: without a zone's clock changes Luxon is several times as fast.
    const start = this.start().setZone('utc', { keepLocalTime: true });
    const isMonth = this.view() === 'month';
    const selectableDays = new Set(this.selectableDays());
    const { highlightPromotions, highlightLottery } = this.calendarHighlightConfig() ?? {};
    const showsDots = highlightPromotions === 'dot' || highlightPromotions === 'both';
    const showsLabels = highlightPromotions === 'tagLabel' || highlightPromotions === 'both';
    const today = this.today();
    const now = DateTime.now();

    return (isMonth ? getCalendarDaysFromDate(start) : getWeekDaysFromDate(start)).map((date) => {
      const key = toDayKey(date);
      const entries = this.performancesPerDay()?.get(key) ?? [];
      return {
        key,
        date,
        name: date.toLocaleString(DateTime.DATE_HUGE),
        isToday: key === today,
        isOutside: isMonth && date.month !== start.month,
        isDisabled: !selectableDays.has(key),
        hasHighlights: !!highlightPromotions,
        hasLottery: !!highlightLottery && hasLottery(entries, now),
        dots: setIndicator(entries, showsDots),
        promotions: showsLabels ? getUniquePromotionsForDay(entries) : [],
      };
    });
  });

  protected readonly selectedDay = computed(() => toDayKey(this.selectedDate()));
  /** Only the day under the finger has a ripple: one in each would cost more than the days themselves. */
  protected readonly pressedDay = signal<string | undefined>(undefined);

  /** The one day that the tab key reaches; the arrow keys reach the others. */
  protected readonly tabStop = computed(() => {
    const days = this.days();
    const candidates = [this.focusedDay(), this.selectedDay()];
    const wanted = candidates.find((candidate) => days.some(({ key }) => key === candidate));
    return wanted ?? (days.find(({ isDisabled }) => !isDisabled) ?? days[0]).key;
  });

  protected selectDate(date: DateTime): void {
    this.qzSelectDate.emit(date.setZone(this.date().zone, { keepLocalTime: true }));
  }

  protected moveFocus(event: KeyboardEvent): void {
    const distance = ARROW_KEYS[event.key];
    if (!distance) return;
    event.preventDefault();

    const buttons = this.buttons().map(({ nativeElement }) => nativeElement);
    const index = buttons.indexOf(event.target as HTMLElement);
    const target = buttons[index + distance];
    if (target) target.focus();
    else this.qzLeave.emit(toDayKey(this.days()[index].date.plus({ days: distance })));
  }
}
