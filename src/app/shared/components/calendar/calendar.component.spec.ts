/*
 * Drives the calendar with clicks, touches and keys on the rendered page, and checks the month's
 * title, the selected day and the events reported to the parent. The calendar starts on 24 August
 * 2026 with a season of four days, none of them in October, so paging skips that month. Days are
 * looked up inside the current pane, since neighbouring months are rendered beside it. The last
 * test stands apart and takes a single week across midnight under a faked clock.
 */
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ToastController } from '@ionic/angular/toast-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { OrderedMap } from 'immutable';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { DateTime } from '@app/core/records/date-time';
import { waitUntil } from '@testing/wait';
import { CalendarPeriodComponent } from './calendar-period.component';
import { CalendarComponent } from './calendar.component';

const at = (iso: string) => DateTime.fromISO(iso, { zone: 'Europe/Vienna' });
const season = (...days: string[]) => OrderedMap(days.map((day) => [`2026-${day}`, [{}]]));

describe('CalendarComponent', () => {
  let calendar: ComponentFixture<CalendarComponent>;
  let element: HTMLElement;
  let reported: string[];

  const title = () => element.querySelector('h2')!.textContent;
  const selected = () =>
    element.querySelector('.current .day-selected [role=img]')?.getAttribute('aria-label');
  // Matches the end of the label, so a one-digit day needs its leading blank: "4 August 2026"
  // would also fit Monday, 24 August 2026, while " 4 August 2026" doesn't.
  const day = (name: string) => element.querySelector<HTMLElement>(`.current [aria-label$="${name}"]`)!;
  const arrow = (index: number) => element.querySelectorAll<HTMLElement>('.arrow')[index];

  async function tap(target: HTMLElement): Promise<void> {
    target.click();
    await calendar.whenStable();
  }

  async function swipe(distance: number, end = 'touchend'): Promise<void> {
    const target = element.querySelector('.current .day')!;
    const touch = (type: string, clientX: number) =>
      target.dispatchEvent(
        new TouchEvent(type, {
          bubbles: true,
          changedTouches: [new Touch({ identifier: 1, target, clientX, clientY: 100 })],
        }),
      );
    // The gesture begins, and counts, where the finger has left its first few pixels.
    const start = 200 + Math.sign(distance) * 6;
    // For swipe(-61) the finger goes from 200 to 194, which passes the gesture's threshold of 5,
    // and is lifted at 133.
    touch('touchstart', 200);
    touch('touchmove', start);
    touch(end, start + distance);
    await calendar.whenStable();
  }

  beforeEach(async () => {
    Settings.defaultLocale = 'en-GB';
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
    calendar = TestBed.createComponent(CalendarComponent);
    element = calendar.nativeElement as HTMLElement;
    // An element outside the document can't take the focus, on which the arrow key test depends.
    document.body.append(element);
    calendar.componentRef.setInput('view', 'month');
    calendar.componentRef.setInput('performancesPerDay', season('08-03', '08-24', '09-01', '11-20'));
    calendar.componentRef.setInput('initialDate', at('2026-08-24T19:00'));

    reported = [];
    const { instance } = calendar.componentRef;
    instance.qzSelectDate.subscribe((date) => reported.push(`select ${date.toISODate()}`));
    instance.qzNextMonth.subscribe((date) => reported.push(`next month ${date.toISODate()}`));
    instance.qzPreviousMonth.subscribe((date) => reported.push(`previous month ${date.toISODate()}`));
    await calendar.whenStable();
  });

  it('follows each new initial date without reporting a choice', async () => {
    expect([title(), selected()]).toEqual(['August 2026', 'Monday, 24 August 2026']);

    calendar.componentRef.setInput('initialDate', at('2026-11-20'));
    await calendar.whenStable();
    expect([title(), selected()]).toEqual(['November 2026', 'Friday, 20 November 2026']);
    // The effect on initialDate sets the models without going through select, so qzSelectDate
    // stays silent.
    expect(reported).toEqual([]);
  });

  it('chooses a day with performances, in the month on show or beside it, and no other', async () => {
    await tap(day(' 4 August 2026'));
    expect(reported).toEqual([]);

    await tap(day(' 3 August 2026'));
    await tap(day(' 1 September 2026'));
    // 3 August lies in the month on show and brings a choice alone. 1 September sits in August's
    // last row, and its choice is reported before the turn of the page.
    expect(reported).toEqual(['select 2026-08-03', 'select 2026-09-01', 'next month 2026-09-01']);
    expect([title(), selected()]).toEqual(['September 2026', 'Tuesday, 1 September 2026']);
  });

  // A swipe must go further than 60 pixels, so 59 and 61 stand on either side of the limit. A
  // cancelled touch turns no page, even at 61.
  it.each([
    [-59, 'touchend', 'August 2026'],
    [-61, 'touchend', 'September 2026'],
    [-61, 'touchcancel', 'August 2026'],
  ])('shows after a swipe of %i pixels and a %s %s', async (distance, end, expected) => {
    await swipe(distance, end);
    expect(title()).toBe(expected);
  });

  it('does not page back beyond a bound', async () => {
    await tap(arrow(1));
    // Both are needed to block the way back: the flag, and a bound that lies in the period on
    // show.
    calendar.componentRef.setInput('disablePreviousMonth', true);
    calendar.componentRef.setInput('disabledBeforeDate', at('2026-09-01'));
    await swipe(200);

    expect(title()).toBe('September 2026');
    expect(arrow(0)).toHaveProperty('disabled', true);
  });

  it('asks for more dates at the end, and goes on when they are there', async () => {
    const noMoreDates = vi.fn<(step: { fn: () => void }) => void>();
    calendar.componentRef.instance.qzNoMoreDatesAvailable.subscribe(noMoreDates);
    await tap(arrow(1));
    await tap(arrow(1));
    expect(title()).toBe('November 2026');

    await tap(arrow(1));
    expect(title()).toBe('November 2026');
    expect(noMoreDates).toHaveBeenCalledOnce();

    // The new season keeps 20 November, so that there is a date to turn back to below.
    calendar.componentRef.setInput('performancesPerDay', season('11-20', '12-24'));
    noMoreDates.mock.calls[0][0].fn();
    await calendar.whenStable();
    expect(title()).toBe('December 2026');

    // Not once the user has turned back.
    await tap(arrow(0));
    // The same callback as before, but the view now holds another date object than when the step
    // failed, so it must do nothing.
    noMoreDates.mock.calls[0][0].fn();
    await calendar.whenStable();
    expect(title()).toBe('November 2026');
  });

  it('lets a step rest whose dates arrive when the calendar is closed', async () => {
    const noMoreDates = vi.fn<(step: { fn: () => void }) => void>();
    calendar.componentRef.setInput('initialDate', at('2026-11-20'));
    calendar.componentRef.instance.qzNoMoreDatesAvailable.subscribe(noMoreDates);
    await calendar.whenStable();
    await tap(arrow(1));

    // 24 December arrives before the calendar closes, so the step would find a date and go on if
    // the check for a destroyed calendar didn't stop it.
    calendar.componentRef.setInput('performancesPerDay', season('11-20', '12-24'));
    await calendar.whenStable();
    calendar.destroy();
    expect(noMoreDates.mock.calls[0][0].fn).not.toThrow();
  });

  it('says so when there is nothing earlier', async () => {
    const present = vi.fn();
    const create = vi.spyOn(TestBed.inject(ToastController), 'create');
    create.mockResolvedValue({ present } as Partial<HTMLIonToastElement> as HTMLIonToastElement);
    await tap(arrow(0));

    await waitUntil(() => present.mock.calls.length);
    expect(create).toHaveBeenCalledWith(
      expect.objectContaining({ message: 'calendar.no-more-dates-available', duration: 2000 }),
    );
    expect(title()).toBe('August 2026');
  });

  it('pages through the view, where the selection stays behind', async () => {
    calendar.componentRef.setInput('shiftDate', false);
    await tap(arrow(1));
    await tap(arrow(1));

    expect(title()).toBe('November 2026');
    // The second step counts from September, which is on view, though 24 August is still selected.
    expect(reported).toEqual(['next month 2026-09-01', 'next month 2026-11-20']);
  });

  it('lets the arrow keys wander over the days and into the next month', async () => {
    const press = async (key: string) => {
      // Dispatched on whatever has the focus and left to bubble, because the period listens on its
      // host element.
      document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
      await calendar.whenStable();
    };
    const focused = () => document.activeElement!.querySelector('[role=img]')?.getAttribute('aria-label');
    element.querySelector<HTMLElement>('.current [tabindex="0"]')!.focus();

    // 24 August goes down to the 31st and right to 1 September, which August's grid still shows.
    // The next step down, to the 8th, leaves the grid and turns the page.
    await press('ArrowDown');
    await press('ArrowRight');
    expect(focused()).toBe('Tuesday, 1 September 2026');

    await press('ArrowDown');
    expect([title(), focused()]).toEqual(['September 2026', 'Tuesday, 8 September 2026']);
  });
});

it('marks the next day as today after midnight', async () => {
  // Timeouts stay real, so whenStable isn't left waiting for a clock that stands still. The month
  // is counted from 0: 7 is August.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date(2026, 7, 24, 23, 59) });
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const week = TestBed.createComponent(CalendarPeriodComponent);
  const date = DateTime.now();
  for (const [name, value] of Object.entries({
    view: 'week',
    date,
    selectedDate: date,
    selectableDays: [],
  })) {
    week.componentRef.setInput(name, value);
  }
  const today = async () => {
    await week.whenStable();
    return (week.nativeElement as HTMLElement).querySelector('[aria-current=date]')?.textContent.trim();
  };

  expect(await today()).toBe('24');
  // One minute from 23:59 is midnight, where the day key changes although no input has.
  vi.advanceTimersByTime(60_000);
  expect(await today()).toBe('25');
});
