/*
 * Drives the two side menus through the DOM as a user would: open, choose, confirm or close. The
 * tests share one fixture, made anew before each of them, with the date fixed to 1 September 2026
 * and one tag to choose from. They check that a choice lasts no longer than one opening of its
 * menu, be it a day or a tick.
 */
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { CalendarFilterCategory } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { TagsService } from '../tags.service';
import { CalendarListFilterComponent } from './calendar-list-filter.component';

const filterCategories = [CalendarFilterCategory.Tag];

const row = (date: string) => {
  const basicEventInfo = { id: 1, name: 'Tosca', timeZoneId: 'Europe/Vienna' } as EventItem['basicEventInfo'];
  return { id: 1, basicEventInfo, date, selectedPerformance: { id: date, date } };
};

describe('CalendarListFilterComponent', () => {
  let menus: ComponentFixture<CalendarListFilterComponent>;

  // Takes a search and not an element, because the element may appear later, as the content of a
  // modal does.
  const click = async (find: () => HTMLElement | null | undefined) => {
    (await waitUntil(find)).click();
    await menus.whenStable();
  };
  // Button 0 opens the dates and button 1 the filters.
  const open = (index: number) =>
    click(() => (menus.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('ion-button')[index]);
  // Searches the whole document, since Ionic moves an open modal out of the component that
  // declares it.
  const inMenu = (selector: string) => () =>
    document.querySelector<HTMLElement>(`ion-modal.show-modal ${selector}`);
  // Waits until the modal is gone. Otherwise the next search could still find the content of the
  // menu that is closing.
  const closeWith = async (selector: string) => {
    await click(inMenu(selector));
    await waitUntil(() => !document.querySelector('ion-modal.show-modal'));
  };

  beforeEach(async () => {
    // Replaces Date alone. Timers stay real, so that waiting and animations go on.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-09-01T10:00:00+02:00') });
    Settings.defaultLocale = 'en-GB';
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              pages: { calendarPage: { filterCategories } },
            },
          },
        }),
        { provide: TagsService, useValue: { fetchTags$: () => of([{ id: 1, label: 'Oper' }]) } },
      ],
    });
    menus = TestBed.createComponent(CalendarListFilterComponent);
    // Two rows share 5 September, as when a day has two performances.
    menus.componentRef.setInput('highlightedDates', [
      row('2026-09-05'),
      row('2026-09-05'),
      row('2026-09-09'),
    ]);
    menus.componentRef.setInput('filterCategories', filterCategories);
    menus.componentRef.setInput('eventFilter', { offset: 0, limit: 1000 });
    document.body.append(menus.nativeElement as HTMLElement);
    await menus.whenStable();
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  it('hands on the chosen day when it is confirmed, and nothing without a choice', async () => {
    const days: (string | null | undefined)[] = [];
    menus.componentInstance.qzSelectDate.subscribe((date) => days.push(date?.toISODate()));

    await open(0);
    await click(inMenu('.current [aria-label="Wednesday, 9 September 2026"]'));
    await closeWith('qz-footer ion-button');
    await open(0);
    await closeWith('qz-footer ion-button');
    // The second confirmation yields undefined because opening the menu clears the day. If the
    // choice were kept, 9 September would come twice.
    expect(days).toEqual(['2026-09-09', undefined]);
  });

  it('forgets the ticks that were not confirmed', async () => {
    // Looks the box up at each call, as the reopened menu may have a new element.
    const isTicked = () => (inMenu('input')() as HTMLInputElement).checked;
    await open(1);
    await click(inMenu('input'));
    expect(isTicked()).toBe(true);
    await closeWith('qz-close-button');

    await open(1);
    await waitUntil(inMenu('input'));
    // Tags are an inverted category: with nothing chosen their boxes are empty, so a tick left
    // over from the first opening would show here.
    expect(isTicked()).toBe(false);
  });
});
