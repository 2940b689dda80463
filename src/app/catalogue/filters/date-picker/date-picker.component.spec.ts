/*
 * Checks in which month the picker starts, by giving it one list after another and reading the
 * title. The date is fixed to 1 September 2026, so a title of September means today and a later
 * month means the first row of a list.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { afterEach, expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { DatePickerComponent } from './date-picker.component';

const row = (date: string) => {
  const basicEventInfo = { id: 1, name: 'Tosca', timeZoneId: 'Europe/Vienna' } as EventItem['basicEventInfo'];
  return { id: 1, basicEventInfo, date, selectedPerformance: { id: date, date } };
};

afterEach(() => void vi.useRealTimers());

it.each([
  ['today, with a list that is there already', [['2026-11-05']], 'September 2026'],
  ['the first day of a list that arrives', [[], ['2026-11-05', '2026-12-01']], 'November 2026'],
  ['the same day when the list grows', [[], ['2026-11-05'], ['2026-11-05', '2026-12-01']], 'November 2026'],
  ['a new first day after the list was emptied', [[], ['2026-11-05'], [], ['2026-10-02']], 'October 2026'],
])('starts on %s', async (_, lists, title) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-09-01T10:00:00+02:00') });
  Settings.defaultLocale = 'en-GB';
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const picker = TestBed.createComponent(DatePickerComponent);
  for (const days of lists) {
    // Each list must be rendered before the next is set. The start date depends on the list
    // before, and an empty one that is replaced too early would never be seen by the linked
    // signal.
    picker.componentRef.setInput('highlightedDates', days.map(row));
    await picker.whenStable();
  }
  expect((picker.nativeElement as HTMLElement).querySelector('h2')?.textContent).toBe(title);
});
