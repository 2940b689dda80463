/*
 * Mounts the real calendar with a stubbed storage and drives it as a page would: inputs are set,
 * the fixture settles, then the selected day, the card titles or the emitted outputs are read. One
 * group covers many events, where the component picks a day and shows its cards; the other covers
 * a single event, where it reports the performances of the day to its parent. Dates are counted
 * from today in Vienna, so they lie ahead whenever the tests run.
 */
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventItem, PerformanceId } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { EventCalendarComponent } from './event-calendar.component';

/** In a given number of days, at the venue's time. */
const inDays = (days: number, time = '19:30') =>
  DateTime.now()
    .setZone('Europe/Vienna')
    .startOf('day')
    .plus({ days })
    .set({ hour: Number(time.slice(0, 2)), minute: Number(time.slice(3)) });

const performance = (id: PerformanceId, date: DateTime) => ({ id, date: date.toISO()! });

/**
 * Performance ids join the event's id and the position of the date: the second date of event 1 is
 * "1-1". The first date is the selected one.
 */
const event = (id: number, ...dates: DateTime[]) => {
  const relevantPerformances = dates.map((date, index) => performance(`${id}-${index}`, date));
  const basicEventInfo = { id, name: `Event ${id}`, timeZoneId: 'Europe/Vienna' };
  return {
    id,
    basicEventInfo,
    selectedPerformance: relevantPerformances[0],
    relevantPerformances,
  } as EventItem;
};

describe('EventCalendarComponent', () => {
  let fixture: ComponentFixture<EventCalendarComponent>;
  let element: HTMLElement;
  const storedView = vi.fn<() => Promise<string | undefined>>();

  // The calendar names a day in full for screen readers, which makes the label comparable with
  // DATE_HUGE in the same locale.
  const selectedDay = () => element.querySelector('.current .day-selected [role=img]')?.ariaLabel;
  const nameOf = (date: DateTime) => date.toLocaleString(DateTime.DATE_HUGE);

  // Inputs set together take effect together, and waiting lets the component's effects run before
  // anything is read.
  async function set(inputs: Record<string, unknown>): Promise<void> {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  }

  beforeEach(() => {
    Settings.defaultLocale = 'en-GB';
    // With nothing stored, the view falls back to the one in the configuration.
    storedView.mockReset().mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular(),
        provideRouter([]),
        { provide: StorageService, useValue: { get: storedView } },
      ],
    });
    fixture = TestBed.createComponent(EventCalendarComponent);
    element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
  });

  it('opens in the view that the user prefers, and looks again with each visit', async () => {
    const days = () => element.querySelectorAll('.current .day').length;
    await set({});
    await waitUntil(() => days() === 7);

    storedView.mockResolvedValue('month');
    // The storage is read again only when a visit is announced; the new value alone would change
    // nothing.
    fixture.componentInstance.onEnter();
    await waitUntil(() => days() > 7);
  });

  describe('with many events', () => {
    const titles = () =>
      [...element.querySelectorAll<HTMLElement>('h3')].map(({ innerText }) => innerText.trim());

    // An empty list leaves the calendar waiting for its first date, so the first list with events
    // still decides which day opens.
    beforeEach(() => set({ singleEventCalendar: false, events: [], fetching: true }));

    it('shows the first day with its events, and goes on to the next that has any', async () => {
      expect(element.querySelectorAll('ion-skeleton-text.picture')).toHaveLength(4);

      const selected = vi.fn();
      fixture.componentInstance.qzSelectEvent.subscribe(selected);
      await set({ events: [event(1, inDays(2)), event(2, inDays(2)), event(3, inDays(9))], fetching: false });
      expect([selectedDay(), titles()]).toEqual([nameOf(inDays(2)), ['Event 1', 'Event 2']]);

      fixture.componentInstance.goToNextDay();
      await fixture.whenStable();
      // The seven days between the two dates are skipped, as they have no events.
      expect([selectedDay(), titles()]).toEqual([nameOf(inDays(9)), ['Event 3']]);

      element.querySelector<HTMLElement>('h3 button')?.click();
      expect(selected).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ performanceId: '3-0' }));
    });

    it('stays on its day when more events come, and begins anew when the page does', async () => {
      const season = [event(1, inDays(2)), event(2, inDays(3))];
      await set({ events: season });
      // Moves to day 3. The longer list that follows must not pull the calendar back to day 2, as
      // the first list has already settled the opening day.
      fixture.componentInstance.goToNextDay();
      await set({ events: [...season, event(3, inDays(30))] });
      expect(titles()).toEqual(['Event 2']);

      fixture.componentInstance.resetInitialDateAfterRegionChange = true;
      // The request to begin anew outlasts the empty list and is used up by the next one that has
      // events.
      await set({ events: [] });
      await set({ events: [event(4, inDays(1))] });
      expect(titles()).toEqual(['Event 4']);
    });

    it.each([
      ['that is over', inDays(7, '12:00')],
      ['whose last evening has begun', inDays(0, '23:59').plus({ seconds: 30 })],
    ])('leaves a day %s, once the list has gone on without it', async (_, now) => {
      const [today, next] = [event(1, inDays(0, '23:59')), event(2, inDays(8))];
      // Noon comes first, so that the event at 23:59 is still ahead when its day opens. With only
      // Date faked, rendering can go on as usual.
      vi.useFakeTimers({ toFake: ['Date'], now: inDays(0, '12:00').toJSDate() });
      await set({ events: [today, next] });
      expect(titles()).toEqual(['Event 1']);

      vi.setSystemTime(now.toJSDate());
      // A new record of the same event keeps its day in the list, so the day stays open even
      // though the clock has moved past its start.
      const liked = { ...today, favorised: true };
      await set({ events: [liked, next] });
      expect(titles()).toEqual(['Event 1']);
      // Nothing in the days that were known: the next event comes with another answer.
      await set({ events: [] });
      // The empty answer removed the day from the known ones, and it is no longer in the future.
      // Both are needed before the calendar moves on, here to the event on day 8.
      await set({ events: [next] });
      expect(titles()).toEqual(['Event 2']);
      vi.useRealTimers();
    });

    it('comes to show every event of a full day', async () => {
      await set({ events: Array.from({ length: 30 }, (_, id) => event(id, inDays(1))) });
      // Four cards come first and the others only after a frame and a timeout, so a stable fixture
      // is not enough to count on.
      await waitUntil(() => titles().length === 30);
    });
  });

  describe('with a single event', () => {
    const matinee = inDays(5, '15:00');
    // Day 5 has two performances, 1-1 at 15:00 and 1-2 at 19:30, which are reported together.
    const tosca = event(1, inDays(2), matinee, inDays(5));
    const reported = vi.fn<(day: { eventId: number; performanceIds: PerformanceId[] }) => void>();

    beforeEach(() => {
      // The mock is shared by the tests of this group, and their call counts must start from zero.
      reported.mockReset();
      fixture.componentInstance.qzUpdateSelectedDate.subscribe(reported);
    });

    it('reports the first day, then each day that is chosen', async () => {
      await set({ singleEvent: tosca });
      expect(reported).toHaveBeenCalledExactlyOnceWith({ eventId: 1, performanceIds: ['1-0'] });

      fixture.componentInstance.goToNextDay();
      expect(reported).toHaveBeenLastCalledWith({ eventId: 1, performanceIds: ['1-1', '1-2'] });

      await set({ singleEvent: { ...tosca, favorised: true } });
      // Still the two calls from before: the day that was reported last is in the new record too,
      // so it is not reported again.
      expect(reported).toHaveBeenCalledTimes(2);
      expect(selectedDay()).toBe(nameOf(inDays(5)));
    });

    it('opens on the chosen performance and keeps it as long as there is one', async () => {
      await set({ singleEvent: tosca, performanceId: '1-2' });
      await set({ singleEvent: { ...tosca, favorised: true } });
      expect(selectedDay()).toBe(nameOf(inDays(5)));
      // The parent chose this performance itself, so opening on it sends nothing back.
      expect(reported).not.toHaveBeenCalled();

      // Performance 1-2 is gone, but its day remains selected and is now reported with the
      // matinee, the one performance left on it.
      await set({ singleEvent: event(1, inDays(2), matinee) });
      expect(reported).toHaveBeenCalledExactlyOnceWith({ eventId: 1, performanceIds: ['1-1'] });
    });
  });
});
