import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { afterEach, expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { closeModals } from '../../../../testing/close-modals';
import { provideTestConfig } from '../../../../testing/saleschannel-config';
import { CalendarListFilterComponent } from './calendar-list-filter.component';

const row = (date: string) => {
  const basicEventInfo = { id: 1, name: 'Tosca', timeZoneId: 'Europe/Vienna' } as EventItem['basicEventInfo'];
  return { id: 1, basicEventInfo, date, selectedPerformance: undefined };
};

afterEach(async () => {
  vi.useRealTimers();
  Settings.defaultLocale = '';
  await closeModals();
});

it('hands on the chosen day when it is confirmed, and nothing without a choice', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-09-01T10:00:00+02:00') });
  Settings.defaultLocale = 'en-GB';
  TestBed.configureTestingModule({ providers: [provideTranslateService(), provideTestConfig()] });
  const menus = TestBed.createComponent(CalendarListFilterComponent);
  menus.componentRef.setInput('highlightedDates', [row('2026-09-05'), row('2026-09-05'), row('2026-09-09')]);
  menus.componentRef.setInput('filterCategories', []);
  menus.componentRef.setInput('eventFilter', { offset: 0, limit: 1000 });
  const element = menus.nativeElement as HTMLElement;
  document.body.append(element);
  await menus.whenStable();
  const days: (string | null | undefined)[] = [];
  menus.componentInstance.qzSelectDate.subscribe((date) => days.push(date?.toISODate()));

  const click = async (selector: string) => {
    (await vi.waitUntil(() => document.querySelector<HTMLElement>(selector))).click();
    await menus.whenStable();
  };
  const confirm = async () => {
    await click('ion-modal.show-modal qz-footer ion-button');
    await vi.waitUntil(() => !document.querySelector('ion-modal.show-modal'));
  };

  element.querySelector('ion-button')!.click();
  await click('.current [aria-label="Wednesday, 9 September 2026"]');
  await confirm();
  element.querySelector('ion-button')!.click();
  await confirm();
  expect(days).toEqual(['2026-09-09', undefined]);
});
