/*
 * Renders one date of an event in a real DOM and compares the visible text, line by line, with
 * what a visitor should read. The show helper sets locale, device zone, translations and inputs,
 * waits until rendering has settled and returns the lines. The venue is in London while the device
 * runs on Vienna time, so a mix-up of the two zones changes the expected text. A last test checks
 * that a tap on the item reaches the output.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { expect, it, vi } from 'vitest';
import type { EventItem, Performance } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { provideTestApp } from '@testing/app';
import { PerformanceDateComponent } from './performance-date.component';

/**
 * The presale cases lie on either side of this instant: 5 March is still to come and gets a note,
 * 28 February has passed and gets none.
 */
const now = DateTime.fromISO('2031-03-01T12:00:00Z');
const eventItem = { id: 7, basicEventInfo: { timeZoneId: 'Europe/London' } } as EventItem;

async function show(performance: Partial<Performance>) {
  Settings.defaultLocale = 'en-GB';
  Settings.defaultZone = 'Europe/Vienna';
  TestBed.configureTestingModule({ providers: [provideTestApp({ lang: 'en' })] });
  TestBed.inject(TranslateService).setTranslation('en', {
    performance: {
      lottery: { available: 'Lottery tickets' },
      presale: { text: 'From {{date}}', at: 'at {{time}}' },
      promotions: { available: 'Discounts' },
    },
    preorder: { status: { NEW: { title: 'In lottery' } } },
  });
  const fixture = TestBed.createComponent(PerformanceDateComponent);
  const element = fixture.nativeElement as HTMLElement;
  // innerText follows the rendered layout, line breaks and letter case included, and for that the
  // element has to be in the document.
  document.body.append(element);
  const date = { id: '70', date: '2031-03-20T23:30:00Z', ...performance };
  // The component requires these three inputs, so they have to be set before the first rendering
  // reads them.
  for (const [name, value] of Object.entries({ eventItem, performance: date, now })) {
    fixture.componentRef.setInput(name, value);
  }
  await fixture.whenStable();
  return { fixture, element, lines: element.innerText.split(/\s*\n\s*/) };
}

/**
 * 23:30 UTC on 20 March is 00:30 on the 21st in Vienna, so the device's zone would show another
 * day.
 */
const day = ['MARCH', '20', 'Thursday, 23:30 GMT'];

it.each<{ performance: Partial<Performance>; notes: string[] }>([
  { performance: {}, notes: [] },
  {
    performance: { persons: [{ name: 'Ann', type: 'OTHER' }, { name: 'Ben' }, { name: 'Cem' }] },
    notes: ['Ann; Ben, Cem'],
  },
  {
    performance: { preOrderProcessingDate: '2031-03-10T12:00:00Z', promotedPerformance: true },
    notes: ['LOTTERY TICKETS', 'DISCOUNTS'],
  },
  {
    performance: {
      preOrderProcessingDate: '2031-03-10T12:00:00Z',
      activePreOrder: { id: 1, status: 'NEW' },
    },
    notes: ['IN LOTTERY'],
  },
  // On the following day by the clock of the device.
  { performance: { presalesStart: '2031-03-05T23:30:00Z' }, notes: ['From 5 March 2031 at 23:30 GMT'] },
  { performance: { presalesStart: '2031-02-28T23:30:00Z' }, notes: [] },
])('shows the date at its venue, and $notes', async ({ performance, notes }) => {
  // The whole list is compared, so a note too many fails as well, which is what the cases with
  // empty notes rely on.
  expect((await show(performance)).lines).toEqual([...day, ...notes]);
});

it('is a single button', async () => {
  const { fixture, element } = await show({});
  const book = vi.fn();
  fixture.componentInstance.qzBook.subscribe(book);
  element.querySelector('ion-item')!.click();
  expect(book).toHaveBeenCalledOnce();
});
