import { NgComponentOutlet } from '@angular/common';
import type { ElementRef, Type } from '@angular/core';
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  linkedSignal,
  resource,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { injectVirtualizer } from '@tanstack/angular-virtual';
import { dayInZone } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { toDayKey } from '@app/shared/components/calendar/selectable-days';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import type { CalendarListEventItemBase } from '../calendar-list-event-items/calendar-list-event-item-base';
import { CalendarListEventItemVariants } from '../calendar-list-event-items/calendar-list-event-item-variants';
import type { CalendarLoad } from '../calendar/calendar-base';
import { CalendarBase } from '../calendar/calendar-base';
import { CalendarStore } from '../calendar/calendar.store';
import type { DayRow } from '../calendar/dated-events';
import { findDay } from '../calendar/dated-events';
import { EmptyListNoteComponent } from '../empty-list-note/empty-list-note.component';
import { CalendarListFilterComponent } from '../filters/calendar-list-filter/calendar-list-filter.component';
import { measureRow, observeVisibleOffset, observeVisibleRect } from './measuring';

/** More dates are loaded when no more rows than these follow the first visible one. */
const ROWS_AHEAD = 10;

/** The room below the last row, in pixels: the same for the spinner, the notice and the end of the season. */
const END_HEIGHT = 260;

/** All dates one after the other, under the headers of their days. It fills the content area around it. */
@Component({
  selector: 'qz-calendar-list',
  imports: [
    CalendarListFilterComponent,
    ContentStateComponent,
    DateDisplayComponent,
    EmptyListNoteComponent,
    IonProgressBar,
    IonSkeletonText,
    NgComponentOutlet,
    TranslatePipe,
  ],
  providers: [CalendarStore],
  templateUrl: './calendar-list.component.html',
  styleUrl: './calendar-list.component.css',
})
export class CalendarListComponent extends CalendarBase {
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  private readonly rowElements = viewChildren<ElementRef<HTMLElement>>('row');

  protected readonly PLACEHOLDERS = [1, 2, 3, 4, 5];
  protected readonly END_HEIGHT = END_HEIGHT;

  private readonly isInSight = signal(true);
  /** Nothing can be scrolled on a hidden page. There the rows stay as they are until it is seen again. */
  protected readonly rows = linkedSignal<readonly DayRow[] | undefined, readonly DayRow[]>({
    source: () => (this.isInSight() ? this.calendarStore.eventsByDay() : undefined),
    computation: (rows, previous) => rows ?? previous?.value ?? [],
  });
  protected readonly rowComponent = resource({ loader: () => this.getComponent() });

  protected readonly list = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const rows = this.rows();
    return {
      scrollElement: this.scroller(),
      count: rows.length,
      getItemKey: (index) => rows[index].selectedPerformance.id,
      estimateSize: () => 160,
      paddingEnd: rows.length ? END_HEIGHT : 0,
      overscan: 10,
      // Rows on screen stay there when others come or go above them. The end of the list holds nobody.
      anchorTo: 'end',
      scrollEndThreshold: -1,
      measureElement: measureRow,
      observeElementOffset: observeVisibleOffset,
      observeElementRect: (list, update) =>
        observeVisibleRect(
          list,
          (rect) => {
            this.isInSight.set(true);
            update(rect);
          },
          () => this.isInSight.set(false),
        ),
    };
  });

  /** The rows on screen and around it. Each day is an element of its own, in which its header sticks. */
  protected readonly days = computed(() => {
    const rows = this.rows();
    const days: { date: string; rows: { index: number; row: DayRow }[] }[] = [];
    for (const { index } of this.list.getVirtualItems()) {
      const row = rows[index];
      if (days.at(-1)?.date !== row.date) days.push({ date: row.date, rows: [] });
      days.at(-1)?.rows.push({ index, row });
    }
    return days;
  });

  constructor() {
    super();
    afterRenderEffect(() =>
      this.rowElements().forEach(({ nativeElement }) => this.list.measureElement(nativeElement)),
    );
    effect(() => {
      const { startIndex } = this.list.range() ?? {};
      const isReady = !this.calendarStore.loading() && !this.calendarStore.hasFailed();
      if (startIndex !== undefined && isReady && startIndex + ROWS_AHEAD >= this.rows().length) {
        untracked(() => this.loadMore());
      }
    });
    this.followRenewal();
  }

  /** An evening that was on screen may be over when the list is renewed: it then begins at the top. */
  private followRenewal(): void {
    let first: DayRow | undefined;
    effect(() => {
      const { startIndex = 0 } = this.list.range() ?? {};
      const rows = this.rows();
      const isOver = first && rows.length && first.date < rows[0].date;
      if (isOver) untracked(() => this.list.scrollToOffset(0));
      first = rows.at(startIndex);
    });
  }

  /** A list that is loaded from the beginning on a hidden page is seen at its top, however soon the answer comes. */
  override load(options: CalendarLoad): void {
    if (!this.isInSight() && options.resetEvents !== false) {
      this.rows.set([]);
      // A jump to a day may have begun just before, and would go on in the new rows.
      this.list.scrollToOffset(0);
    }
    super.load(options);
  }

  /** Loads more dates first when the list ends before that day. */
  scrollToDate(date: DateTime | undefined): void {
    if (!date || !this.rows().length) return;
    const index = findDay(this.rows(), toDayKey(date));
    if (index >= 0) return this.list.scrollToIndex(index, { align: 'start' });

    this.calendarStore.loadMoreEvents({
      until: date.plus({ weeks: 1 }).endOf('week'),
      successCallback: (hasNewDates) => {
        if (hasNewDates) this.afterRender(() => this.scrollToDate(date));
        else this.noMoreDatesAvailable();
      },
      errorCallback: () => this.showToast('loading.failed'),
    });
  }

  /** Days are those of the venue, also for a device in a far zone. */
  protected isToday({ date, basicEventInfo }: DayRow): boolean {
    return date === dayInZone(this.calendarStore.now().toISO(), basicEventInfo.timeZoneId);
  }

  protected retry(): void {
    if (this.rowComponent.error()) this.rowComponent.reload();
    if (this.calendarStore.hasFailed()) this.loadMore();
  }

  private getComponent(): Promise<Type<CalendarListEventItemBase>> {
    const { SALESCHANNEL } = this.saleschannelConfig();
    return (CalendarListEventItemVariants[SALESCHANNEL] ?? CalendarListEventItemVariants.default)();
  }
}
