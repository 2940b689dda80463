/*
 * Renders the header with several inputs and compares its visible lines, then clicks it to see
 * whether it reports the click. Locale, time zone and translations are fixed, as the expected
 * lines depend on them.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { LotteryDateHeaderComponent } from './lottery-date-header.component';

const eventItem = { id: 7, basicEventInfo: { name: 'Carmen', timeZoneId: 'Europe/London' } } as EventItem;
/**
 * The same event, but with its dates hidden. Day, year and time must all vanish then, even if
 * showYear is set.
 */
const secretive = {
  ...eventItem,
  basicEventInfo: { ...eventItem.basicEventInfo, hiddenComponents: ['DATES_CONTAINER'] },
};
const performance = { id: '70', date: '2031-03-20T23:30:00Z' };
const time = 'Thursday, 23:30 GMT';

// A count of 0 gives no line for tickets, 1 the singular and 2 the plural.
it.each([
  { inputs: {}, lines: ['MARCH', '20', 'Carmen', time] },
  { inputs: { ticketCount: 0, showYear: true }, lines: ['MARCH', '20', '2031', 'Carmen', time] },
  { inputs: { ticketCount: 1 }, lines: ['MARCH', '20', 'Carmen', time, '1 TICKET'] },
  {
    inputs: { ticketCount: 2, preOrderStatus: 'NEW', clickable: true },
    lines: ['MARCH', '20', 'Carmen', time, '2 TICKETS', 'IN LOTTERY'],
  },
  { inputs: { eventItem: secretive, showYear: true, ticketCount: 1 }, lines: ['Carmen', '1 TICKET'] },
])('shows $lines for $inputs, and listens only where it may', async ({ inputs, lines }) => {
  Settings.defaultLocale = 'en-GB';
  // Differs from the event's zone on purpose: 23:30 in London is already 00:30 on the 21st in
  // Vienna, so a header that used the default would show another day.
  Settings.defaultZone = 'Europe/Vienna';
  TestBed.configureTestingModule({ providers: [provideTestApp({ lang: 'en' })] });
  TestBed.inject(TranslateService).setTranslation('en', {
    'order-item': { ticket: 'Ticket', tickets: 'Tickets' },
    preorder: { status: { NEW: { title: 'In lottery' } } },
  });
  const fixture = TestBed.createComponent(LotteryDateHeaderComponent);
  const element = fixture.nativeElement as HTMLElement;
  // Only a rendered element has an innerText that follows the styles, such as line breaks and
  // capitals.
  document.body.append(element);
  for (const [name, value] of Object.entries({ eventItem, performance, ...inputs })) {
    fixture.componentRef.setInput(name, value);
  }
  await fixture.whenStable();
  expect(element.innerText.split(/\s*\n\s*/)).toEqual(lines);

  const click = vi.fn();
  fixture.componentInstance.qzClick.subscribe(click);
  element.querySelector('ion-item')!.click();
  // The mere presence of the key decides here, so a case with clickable set to false would need
  // another check.
  expect(click).toHaveBeenCalledTimes('clickable' in inputs ? 1 : 0);
});
