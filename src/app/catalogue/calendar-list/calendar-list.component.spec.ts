/*
 * Runs the real list, with its store and virtual scrolling, in a browser against a programme held
 * in memory. `show` configures the app, creates the list and waits for its first rows; the tests
 * then scroll, jump, hide or renew it and poll until the screen agrees, because loading and
 * measuring take several frames. `isOnline` and `programme` are read at the moment of an answer,
 * so a test can change them after `show` and affect the next request. `requests` counts what was
 * asked for.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { ofType } from '@ngrx/effects';
import { provideMockActions } from '@ngrx/effects/testing';
import type { Action } from '@ngrx/store';
import { ActionsSubject } from '@ngrx/store';
import { Settings } from 'luxon';
import { map, NEVER, Subject, timer } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { NetworkPort } from '@app/core/platform/network.port';
import type { EventItem, QueryOptions } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { provideTestApp } from '@testing/app';
import { CalendarListEventItemBase } from '../calendar-list-event-items/calendar-list-event-item-base';
import { CalendarListEventItemVariants } from '../calendar-list-event-items/calendar-list-event-item-variants';
import { ContentProvider } from '../content.provider';
import { EventService } from '../event.service';
import { CalendarListComponent } from './calendar-list.component';

/** As high as its performance's id says: nobody can estimate that. */
@Component({
  template: `<div [style.height.px]="60 + (+item()!.selectedPerformance!.id % 7) * 40"></div>`,
})
class UnequalRowComponent extends CalendarListEventItemBase {}

/**
 * Midnight in the device's zone, which `season` also uses as the venue's, so that day keys agree
 * on both sides.
 */
const today = DateTime.local(2026, 5, 20);
const dayAfter = (days: number) => today.plus({ days });

/** Ten dates a day, for a hundred days. */
const season = Array.from({ length: 1000 }, (_, index) => ({
  basicEventInfo: { timeZoneId: today.zoneName },
  selectedPerformance: {
    id: String(index),
    date: dayAfter(Math.floor(index / 10))
      .set({ hour: 10 + (index % 10) })
      .toISO(),
  },
})) as EventItem[];

/** Only then does the list learn of a scroll, or that it was hidden. */
const untilDrawn = () => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));

// State below is reset before each test, except `actions$`, which is just a channel.
describe('CalendarListComponent', () => {
  let isOnline: boolean;
  let programme: EventItem[];
  let requests: number;
  // Stands in for the NgRx actions, so that a test can send `renewLists` itself.
  const actions$ = new Subject<Action>();

  async function show() {
    // Has to be registered before the list is created, as its loader looks up the row by
    // `SALESCHANNEL`, here 'spec'. The record is shared by the module, so `afterEach` takes the
    // entry out again.
    CalendarListEventItemVariants['spec'] = () => Promise.resolve(UnequalRowComponent);
    // Answers in a later task, as a network would. An error thrown inside `map` reaches the
    // subscriber as a failed request.
    const fetch$ = ({ eventFilter }: QueryOptions) =>
      timer(0).pipe(
        map(() => {
          // Counted before the check for the network, so failed requests are included.
          requests++;
          if (!isOnline) throw new Error('Offline');
          const [from, until] = [eventFilter!.dateFrom!, eventFilter!.dateUntil!].map((date) =>
            Date.parse(date),
          );
          return {
            items: programme.filter(({ selectedPerformance }) => {
              // Both ends of the requested range are inclusive.
              const time = Date.parse(selectedPerformance!.date);
              return time >= from && time <= until;
            }),
          };
        }),
      );
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            SALESCHANNEL: 'spec',
            APP_CONFIG: {
              pages: { calendarPage: { dateFormat: 'yyyy-MM-dd' } },
            },
          },
          selectors: [{ selector: RegionsSelectors.selectSessionRegionId, value: 1 }],
        }),
        provideMockActions(() => actions$),
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({}) } } },
        { provide: ContentProvider, useValue: { fetch$ } },
        { provide: EventService, useValue: {} },
        { provide: NetworkPort, useValue: { backOnline$: NEVER } },
      ],
    });
    const fixture = TestBed.createComponent(CalendarListComponent);
    const element = fixture.nativeElement as HTMLElement;
    // Gives the scroller a limited height; the number of rows drawn depends on it.
    element.style.height = '600px';
    // Counts the rows that are drawn, not those that are loaded.
    const rows = () => element.querySelectorAll('.row').length;
    await expect.poll(rows).toBeGreaterThan(0);
    const scroller = element.querySelector('.scroller')!;
    return {
      element,
      list: fixture.componentInstance,
      scroller,
      rows,
      /** The header that is at the top, or has been pushed beyond it. */
      day: () =>
        [...element.querySelectorAll('h2')]
          .filter((header) => header.getBoundingClientRect().top <= scroller.getBoundingClientRect().top + 1)
          .at(-1)?.innerText,
      /** Where a day begins on the screen. */
      topOf: (day: string) =>
        [...element.querySelectorAll('section')]
          .find((section) => section.innerText.startsWith(day))
          ?.getBoundingClientRect().top,
      text: () => element.innerText,
    };
  }

  beforeEach(() => {
    // Only `Date` is faked. Frames, `timer(0)` and polling need the real timers to go on.
    vi.useFakeTimers({ toFake: ['Date'], now: today.toJSDate() });
    isOnline = true;
    programme = season;
    requests = 0;
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    delete CalendarListEventItemVariants['spec'];
  });

  it('jumps to a day among rows of unequal heights, and holds only those around it', async () => {
    const { list, scroller, rows, day } = await show();
    await expect.poll(day).toBe('calendar-list.today');

    // The last of them has to be loaded first.
    for (const date of [dayAfter(20), dayAfter(3), dayAfter(21), dayAfter(90)]) {
      list.scrollToDate(date);
      await expect.poll(day).toBe(date.toISODate());
      // Rows are 60 to 300 pixels high, 180 on average, so about four fit into 600 pixels. Ten
      // more on either side from `overscan` make about 24, well below the 200 or more that are
      // loaded by day 20.
      expect(rows()).toBeLessThan(40);
    }
    // Ten rows in a row measure at least 1560 pixels, so 500 further down it is still the same
    // day.
    scroller.scrollTop += 500;
    await expect.poll(day).toBe(dayAfter(90).toISODate());
  });

  it.each([
    { where: 'in sight', display: '' },
    { where: 'on a hidden page', display: 'none' },
  ])('stays where it is when it is renewed $where, unless that day is over', async ({ display }) => {
    const { element, list, scroller, day, topOf } = await show();
    // Waits for the new request while the list may be hidden, shows it again, and takes a changed
    // total height as the sign that the renewed rows have arrived.
    const renewIn = async (days: number) => {
      const known = requests;
      const height = () => element.querySelector<HTMLElement>('.list')!.style.height;
      const before = height();
      element.style.display = display;
      // The list must have noticed that it is hidden before the renewal starts.
      await untilDrawn();
      // Set before the action, since the renewal is to start from the new day.
      vi.setSystemTime(dayAfter(days).toJSDate());
      actions$.next(NativeShellActions.renewLists());
      await expect.poll(() => requests).toBeGreaterThan(known);
      element.style.display = '';
      await expect.poll(height).not.toBe(before);
    };
    const nextDay = dayAfter(4).toISODate()!;
    list.scrollToDate(dayAfter(3));
    await expect.poll(day).toBe(dayAfter(3).toISODate());
    // Moves into the row, so that the position to be kept isn't simply a row's edge.
    scroller.scrollTop += 50;
    await untilDrawn();
    // Day 4 begins at row 40, below the visible part. Rows 30 to 33 fill the screen here, and ten
    // rows of overscan reach to row 43, so its section is drawn.
    await expect.poll(() => topOf(nextDay)).toBeDefined();
    const top = topOf(nextDay)!;

    const position = scroller.scrollTop;
    await renewIn(2);
    // Two days fewer are above it.
    await expect.poll(() => scroller.scrollTop).toBeLessThan(position);
    // Twenty rows have gone from above, yet the day keeps its place on the screen while
    // `scrollTop` shrinks.
    await expect.poll(() => topOf(nextDay)).toBeCloseTo(top, 0);

    // Day 3 was at the top and now lies before the first remaining day, 9, so `followRenewal`
    // scrolls to the start.
    await renewIn(9);
    await expect.poll(() => scroller.scrollTop).toBe(0);
  });

  it('begins at its top when it is seen again, if it was loaded from the beginning meanwhile', async () => {
    const { element, list, scroller, day } = await show();
    list.scrollToDate(dayAfter(20));
    await expect.poll(day).toBe(dayAfter(20).toISODate());
    element.style.display = 'none';
    await untilDrawn();
    const known = requests;
    // Without `resetEvents: false` this counts as loading from the beginning, which empties the
    // rows and resets the offset while hidden.
    list.load({});
    await expect.poll(() => requests).toBeGreaterThan(known);
    await untilDrawn();
    element.style.display = '';
    await expect.poll(() => [scroller.scrollTop, day()]).toEqual([0, 'calendar-list.today']);
  });

  it("calls the venue's day today, on a device where it is still yesterday", async () => {
    // At 06:00 UTC it is 19:00 on May 19 in Pago Pago, but 8:00 on May 20 in Vienna, the day of
    // the event.
    Settings.defaultZone = 'Pacific/Pago_Pago';
    vi.setSystemTime('2026-05-20T06:00Z');
    programme = [
      {
        basicEventInfo: { timeZoneId: 'Europe/Vienna' },
        selectedPerformance: { id: '1', date: '2026-05-20T18:00Z' },
      },
    ] as EventItem[];
    const { text } = await show();
    expect(text()).toContain('calendar-list.today');
  });

  it('loads on until the season is over, and then says so and asks no more', async () => {
    const { scroller, text } = await show();
    const end = 'calendar.no-more-dates-available';
    // Polled as a function, so each attempt scrolls to the bottom anew after loaded dates have
    // lengthened the list.
    const scrollDown = () => {
      scroller.scrollTop = scroller.scrollHeight;
      return text();
    };
    await expect.poll(scrollDown).toContain(end);
    const requestsOfSeason = requests;
    // Going up and down again gives the loading effect another occasion, which must not lead to a
    // request.
    scroller.scrollTop -= 1000;
    await expect.poll(scrollDown).toContain(end);
    expect(requests).toBe(requestsOfSeason);
  });

  it('keeps its dates without a network, and goes on when asked to', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { list, scroller, rows, text } = await show();
    isOnline = false;
    scroller.scrollTop = scroller.scrollHeight;
    await expect.poll(text).toContain('loading.failed');
    // The first load and one failure: the effect doesn't load on while `hasFailed` is set.
    expect(requests).toBe(2);
    expect(rows()).toBeGreaterThan(0);

    isOnline = true;
    // Called directly, it isn't held back by that condition.
    list.loadMore();
    await expect.poll(text).not.toContain('loading.failed');
  });

  it.each([
    { name: 'repeats it once there are later dates', outcome: ['repeated'] },
    { name: 'says that there are none', isOver: true, outcome: ['calendar.no-more-dates-available'] },
    { name: 'says that the network is gone', isOffline: true, outcome: ['loading.failed'] },
  ])('after a step that found no date: $name', async ({ isOver, isOffline, outcome }) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { list } = await show();
    // Collects toasts and the repeated step in one list.
    const seen: string[] = [];
    TestBed.inject(ActionsSubject)
      .pipe(ofType(ToastActions.create))
      .subscribe(({ options }) => seen.push(options.message as string));
    // Changed after the first load, so the list has dates but the next request finds none, or
    // fails.
    if (isOver) programme = [];
    isOnline = !isOffline;
    list.loadMore({ fn: () => seen.push('repeated') });
    await expect.poll(() => seen).toEqual(outcome);
  });
});
