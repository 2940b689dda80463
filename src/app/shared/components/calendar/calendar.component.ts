/*
 * Keeps two dates apart, the one on show and the one selected, and lets taps, arrows, swipes, keys
 * and the parent move them. The inputs yield the selectable days, and these yield the panes
 * together with the shown date. A step looks up a target among the selectable days, selects it if
 * asked to, shows it and then tells the parent; without a target it reports that the dates have
 * run out. Animated changes measure the DOM before the signals are set and move it after the next
 * render.
 */
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { GestureDetail } from '@ionic/angular';
import { GestureController } from '@ionic/angular/gesture-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowBack, arrowForward, chevronDown, chevronUp } from 'ionicons/icons';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import { injectText } from '@app/core/overlays/inject-text';
import { injectToastController } from '@app/core/overlays/overlay-controllers';
import { DateTime } from '@app/core/records/date-time';
import { toastOptions } from '@app/store/overlays/toast.actions';
import { CalendarPeriodComponent } from './calendar-period.component';
import type { PerformancesPerDay } from './day-marks';
import { easeHeight, fadeIn, slideIntoPlace, turnPage } from './motion';
import type { CalendarView } from './periods';
import { getWeekDaysFromDate, startOfPeriod } from './periods';
import {
  findNextDay,
  findPreviousDay,
  findSelectableDays,
  findValidDateInFuture,
  findValidDateInPast,
  toDayKey,
} from './selectable-days';

/** The period on show and its neighbours, which a swipe brings into view. */
const TimePeriods = [-1, 0, 1] as const;

type Direction = -1 | 1;

interface StepOptions {
  animate?: boolean;
  /** Moves the selection along with the view. */
  shiftDate?: boolean;
}

/** How far a swipe has to go, in pixels, to turn the page. */
const SWIPE_DISTANCE = 60;

const YEARS_PER_PAGE = 28;

/** Lets the user choose a day with performances from a week or a month, and page through them. */
@Component({
  selector: 'qz-calendar',
  imports: [CalendarPeriodComponent, IonButton, IonIcon, IonProgressBar, TranslatePipe],
  templateUrl: './calendar.component.html',
  styleUrls: ['./arrow.css', './calendar.component.css'],
})
export class CalendarComponent {
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly text = injectText();
  private readonly toastController = injectToastController();

  private readonly today = DateTime.now();

  readonly view = model<CalendarView | undefined>('week');
  readonly performancesPerDay = input.required<PerformancesPerDay>();
  readonly calendarHighlightConfig = input<CalendarHighlightConfig>();
  readonly availableDates = input<readonly DateTime[]>([]);
  readonly disabledDates = input<readonly DateTime[]>();
  readonly disabledDays = input<readonly number[]>();
  readonly disabledBeforeDate = input<DateTime>();
  readonly disabledAfterDate = input<DateTime>();
  readonly selectedDate = model<DateTime>(this.today);
  readonly viewDate = model<DateTime>();
  readonly year = input(this.today.year);
  readonly month = input(this.today.month);
  /** The view and the selection follow whenever it changes. */
  readonly initialDate = input<DateTime>();
  readonly disabled = input(false);
  /** Paging also moves the selection. */
  readonly shiftDate = input(true);
  readonly disablePreviousMonth = input(false);
  readonly disableNextMonth = input(false);
  readonly hideToggleView = input(false);
  readonly loading = input(false);

  readonly qzSelectDate = output<DateTime>();
  readonly qzNextWeek = output<DateTime>();
  readonly qzPreviousWeek = output<DateTime>();
  readonly qzNextMonth = output<DateTime>();
  readonly qzPreviousMonth = output<DateTime>();
  /** A step forwards found no date. After loading more dates, the parent repeats the step with `fn`. */
  readonly qzNoMoreDatesAvailable = output<{ fn: () => void }>();

  /**
   * Looked up by view and direction in step, so the event follows the kind of step, not the view
   * on show: nextWeek emits qzNextWeek in a month view too.
   */
  private readonly arrivals = {
    week: { [-1]: this.qzPreviousWeek, 1: this.qzNextWeek },
    month: { [-1]: this.qzPreviousMonth, 1: this.qzNextMonth },
  };

  private readonly title = viewChild<ElementRef<HTMLElement>>('title');
  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  protected readonly DAY_SHORT_NAMES = getWeekDaysFromDate(this.today).map((day) => day.weekdayShort);
  protected readonly currentYear = this.today.year;

  protected readonly internalView = computed(() => this.view() ?? 'week');
  /**
   * Until something sets viewDate, year and month decide. Luxon keeps the day within the month:
   * with today on 31 January and month 2, the result is the last day of February.
   */
  protected readonly shownDate = computed(
    () => this.viewDate() ?? this.today.set({ year: this.year(), month: this.month() }),
  );
  protected readonly periodTitle = computed(() => this.shownDate().toFormat('LLLL yyyy'));

  protected readonly selectableDays = computed(() =>
    findSelectableDays(this.performancesPerDay().keys(), {
      disabled: this.disabled(),
      availableDates: this.availableDates(),
      disabledDates: this.disabledDates(),
      disabledDays: this.disabledDays(),
      disabledBeforeDate: this.disabledBeforeDate(),
      disabledAfterDate: this.disabledAfterDate(),
    }),
  );

  /** The period on show and, where there are dates, the ones before and after it. */
  protected readonly panes = computed(() => {
    // The period on show has a pane even when it has no dates; a neighbour without dates is left
    // out. The key is built from the period's start, so another day of the same week or month
    // yields the same key.
    const view = this.internalView();
    return TimePeriods.flatMap((offset) => {
      const date = offset ? this.findNeighbour(view, offset) : this.shownDate();
      return date ? [{ offset, date, key: view + toDayKey(startOfPeriod(date, view)) }] : [];
    });
  });

  /**
   * The flag alone blocks nothing: the bound must also be in view, so the user can page up to it.
   */
  protected readonly disablePrevious = computed(
    () => this.disablePreviousMonth() && this.isInView(this.disabledBeforeDate()),
  );
  protected readonly disableNext = computed(
    () => this.disableNextMonth() && this.isInView(this.disabledAfterDate()),
  );

  /** Where the arrow keys have gone from the selected day. */
  protected readonly focusedDay = linkedSignal<DateTime, string | undefined>({
    source: this.selectedDate,
    computation: () => undefined,
  });

  protected readonly showYears = signal(false);
  protected readonly calendarYears = signal<readonly number[]>([]);
  protected readonly dragging = signal(false);

  /** Where the panes stood when the finger came down: it may catch them on their way. */
  private dragStart = 0;

  constructor() {
    addIcons({ arrowBack, arrowForward, chevronDown, chevronUp });

    // Sets the models directly instead of through select and show, so a date from the parent isn't
    // reported back as the user's choice and comes without animation. An absent date leaves both
    // as they are.
    effect(() => {
      const date = this.initialDate();
      if (!date) return;
      this.viewDate.set(date);
      this.selectedDate.set(date);
    });

    // Injected here because the callback below runs outside the injection context; the effect in
    // it is given the injector for the same reason. The gesture waits for the first render, as its
    // frame doesn't exist before.
    const gestureController = inject(GestureController);
    afterNextRender(() => {
      const gesture = gestureController.create({
        el: this.frame().nativeElement,
        gestureName: 'calendar-swipe',
        gesturePriority: 100,
        threshold: 5,
        onStart: () => this.startSwipe(),
        onMove: ({ deltaX }) => this.drawPanesAt(this.dragStart + deltaX),
        onEnd: (detail) => this.endSwipe(detail),
      });
      effect(() => gesture.enable(!this.disabled() && !this.showYears()), { injector: this.injector });
      this.destroyRef.onDestroy(() => gesture.destroy());
    });
  }

  next(event: Event): void {
    event.preventDefault();
    this.page(1);
  }

  previous(event: Event): void {
    event.preventDefault();
    this.page(-1);
  }

  nextWeek(options?: StepOptions): void {
    this.step('week', 1, options);
  }

  previousWeek(options?: StepOptions): void {
    this.step('week', -1, options);
  }

  /** Goes straight to `nextDate` when it is given. */
  nextMonth({ nextDate, ...options }: StepOptions & { nextDate?: DateTime } = {}): void {
    this.step('month', 1, { ...options, date: nextDate });
  }

  /** Looks back from `previousDate` when it is given. */
  previousMonth({ previousDate, ...options }: StepOptions & { previousDate?: DateTime } = {}): void {
    // If this finds nothing, date is undefined and step searches back from the shown date instead.
    const date = previousDate && findValidDateInPast(this.selectableDays(), previousDate, 'month');
    this.step('month', -1, { ...options, date });
  }

  nextDay(): void {
    // Counts from the selected day, not the shown one, and emits no week or month event. The
    // repeat calls the whole method, so it searches the newly loaded days.
    const date = findNextDay(this.selectableDays(), this.selectedDate());
    if (!date) return this.reportNoMoreDates(1, () => this.nextDay());
    this.select(date);
    this.show(date, 1);
  }

  previousDay(): void {
    const date = findPreviousDay(this.selectableDays(), this.selectedDate());
    if (!date) return this.reportNoMoreDates(-1, () => this.previousDay());
    this.select(date);
    this.show(date, -1);
  }

  selectDate(date: DateTime): void {
    if (this.isDateDisabled(date)) return;

    const shown = this.shownDate();
    // The day is selected here, so the step below must not select and report it a second time.
    const turn = { animate: true, shiftDate: false };
    this.select(date);
    if (this.internalView() === 'week' || date.hasSame(shown, 'month')) this.show(date);
    else if (date < shown) this.previousMonth({ ...turn, previousDate: date });
    else this.nextMonth({ ...turn, nextDate: date });
  }

  isDateDisabled(date: DateTime): boolean {
    return !this.selectableDays().includes(toDayKey(date));
  }

  toggleView(): void {
    this.change(() => this.view.set(this.internalView() === 'month' ? 'week' : 'month'));
  }

  toggleYearView(): void {
    this.showYears.update((isShown) => !isShown);
    if (this.showYears()) this.calendarYears.set(range(this.shownDate().year - 14, YEARS_PER_PAGE - 1));
  }

  selectYear(year: number): void {
    // Moves the view alone: the selection stays, and the year may be one without performances. 29
    // February becomes the 28th in a common year.
    this.viewDate.set(this.shownDate().set({ year }));
    this.toggleYearView();
  }

  nextYear(): void {
    // A page of 2028 to 2055 is followed by 2056 to 2083.
    this.calendarYears.update((years) => range(years[years.length - 1] + 1, YEARS_PER_PAGE));
  }

  previousYear(): void {
    this.calendarYears.update((years) => range(years[0] - YEARS_PER_PAGE, YEARS_PER_PAGE));
  }

  protected page(direction: Direction): void {
    // Arrows, and the keys that leave a period, come through here and stop at the bounds. The
    // public week, month and day methods don't check these flags.
    if (direction > 0 ? this.disableNext() : this.disablePrevious()) return;
    if (!this.showYears()) this.step(this.internalView(), direction, { animate: true });
    else if (direction > 0) this.nextYear();
    else this.previousYear();
  }

  /** The arrow keys go on in the next period. When it lacks the day, they begin at its selected one. */
  protected leavePeriod(day: string): void {
    // Day keys sort like their dates, so comparing strings gives the direction. The page is turned
    // first: its step may select another date, which would wipe a focused day set earlier. The
    // focus itself moves after the render, when the new tab stop is known.
    this.page(day > toDayKey(this.shownDate()) ? 1 : -1);
    this.focusedDay.set(day);
  }

  /** Goes to the nearest dates of another week or month. Says whether there are any. */
  private step(
    view: CalendarView,
    direction: Direction,
    {
      animate = false,
      shiftDate = this.shiftDate(),
      date = this.findNeighbour(view, direction),
    }: StepOptions & { date?: DateTime } = {},
  ): boolean {
    if (!date) {
      // The repeat passes no date, so that the search runs again over the days loaded since.
      this.reportNoMoreDates(direction, () => this.step(view, direction, { animate, shiftDate }));
      return false;
    }
    // Selection, view, event, in this order: when the parent hears of the new period, both dates
    // are settled already.
    if (shiftDate) this.select(date);
    this.show(date, animate ? direction : undefined);
    this.arrivals[view][direction].emit(date);
    return true;
  }

  private findNeighbour(view: CalendarView, direction: Direction): DateTime | undefined {
    // From 24 August a month's step aims at 24 September and yields 1 September if that is the
    // month's one date. With no dates in the target period the result lies further off, as in
    // November when October is empty.
    const target = this.shownDate().plus({ [view]: direction });
    const find = direction > 0 ? findValidDateInFuture : findValidDateInPast;
    return find(this.selectableDays(), target, view);
  }

  private isInView(date: DateTime | undefined): boolean {
    const startOf = (day: DateTime, view: CalendarView) => toDayKey(startOfPeriod(day, view));
    const views: CalendarView[] = ['week', 'month'];
    return !!date && views.some((view) => startOf(date, view) === startOf(this.shownDate(), view));
  }

  private select(date: DateTime): void {
    this.selectedDate.set(date);
    this.qzSelectDate.emit(date);
  }

  private show(date: DateTime, direction?: Direction): void {
    this.change(() => this.viewDate.set(date), direction);
  }

  /** Says that there are no earlier dates. Later ones may not be loaded yet, so the page is asked to load more. */
  private reportNoMoreDates(direction: Direction, step: () => void): void {
    if (direction < 0) {
      void this.presentNoMoreDates();
      return;
    }
    // Compared by identity later: a new DateTime counts as moving on even if it names the same
    // day.
    const [shownDate, selectedDate] = [this.shownDate(), this.selectedDate()];
    this.qzNoMoreDatesAvailable.emit({
      // Users who have moved on meanwhile are not pulled back, and may have closed the calendar.
      fn: () => {
        if (this.destroyRef.destroyed) return;
        if (this.shownDate() === shownDate && this.selectedDate() === selectedDate) step();
      },
    });
  }

  private async presentNoMoreDates(): Promise<void> {
    const toastController = await this.toastController();
    const message = this.text('calendar.no-more-dates-available');
    const toast = await toastController.create(toastOptions(message, { duration: 2000 }));
    await toast.present();
  }

  /** The change comes first and its motion after, so that a quick second tap finds everything in place. */
  private change(apply: () => void, direction?: Direction): void {
    // Measured before apply, since the next render redraws the DOM from the signals, and the old
    // height, title and focus can't be read after it.
    const frame = this.frame().nativeElement;
    const height = frame.offsetHeight;
    const title = this.periodTitle();
    const leaving = this.currentPane;
    const hasFocus = leaving.contains(document.activeElement);
    apply();

    this.afterRender(() => {
      const arriving = this.currentPane;
      // When the pane's element is still the same, no other period has come in and there is
      // nothing to animate.
      if (arriving === leaving) return;
      if (direction) turnPage(leaving, arriving, direction);
      if (title !== this.periodTitle()) fadeIn(this.title()?.nativeElement);
      // The focus follows from the old pane to the tab stop of the new one, so the keys go on
      // working there. A focus elsewhere, say on an arrow, stays.
      if (hasFocus) arriving.querySelector<HTMLElement>('[tabindex="0"]')?.focus({ preventScroll: true });
      easeHeight(frame, height);
    });
  }

  private startSwipe(): void {
    const strip = this.strip().nativeElement;
    // The computed style includes a running animation. The matrix's e is the horizontal shift: 0
    // at rest, or -120 when the strip is caught 120 pixels left of its place.
    this.dragStart = new DOMMatrixReadOnly(getComputedStyle(strip).transform).e;
    // Drawn before the animations are cancelled, as the strip would otherwise jump from where the
    // finger caught it.
    this.drawPanesAt(this.dragStart);
    strip.getAnimations().forEach((animation) => animation.cancel());
    this.dragging.set(true);
  }

  private endSwipe({ deltaX, event }: GestureDetail): void {
    const direction = deltaX < 0 ? 1 : -1;
    const isBlocked = direction > 0 ? this.disableNext() : this.disablePrevious();
    const isMeant = Math.abs(deltaX) > SWIPE_DISTANCE && event.type !== 'touchcancel';
    // The step comes last because it acts: it runs once the swipe is meant and not blocked. Its
    // false says that no date was found, and the strip goes back.
    const hasPaged = isMeant && !isBlocked && this.step(this.internalView(), direction);

    this.dragging.set(false);
    // After the render the new pane is in the middle. On a strip 300 wide that started at rest, a
    // swipe of -61 that has paged begins its slide at -61 + 300 = 239, where the finger left those
    // days; one that hasn't begins at -61.
    this.afterRender(() => {
      const strip = this.strip().nativeElement;
      strip.style.transform = '';
      // The new days have become the ones in the middle: they start from where they were a moment ago.
      slideIntoPlace(strip, this.dragStart + deltaX + (hasPaged ? direction * strip.offsetWidth : 0));
    });
  }

  private drawPanesAt(distance: number): void {
    this.strip().nativeElement.style.transform = `translateX(${distance}px)`;
  }

  private get currentPane(): HTMLElement {
    return this.strip().nativeElement.querySelector<HTMLElement>('.current')!;
  }

  private afterRender(callback: () => void): void {
    // Callers run outside the injection context, so afterNextRender needs the injector handed to
    // it.
    afterNextRender(callback, { injector: this.injector });
  }
}

function range(start: number, count: number): number[] {
  // For example, range(2030, 3) gives 2030, 2031 and 2032.
  return Array.from({ length: count }, (_, index) => start + index);
}
