/*
 * Checks which rows the menu offers for a given order and device, and that a tap closes it with
 * the matching choice.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { PopoverController } from '@app/core/overlays/popover-controller';
import { provideTestApp } from '@testing/app';
import { show } from '@testing/content';
import { TicketMenuComponent } from './ticket-menu.component';

const place = ['Tosca', 'Great Hall'];
/**
 * The three rows of an order with a known event and no hidden parts, to which the cases below add.
 */
const basics = [...place, 'ticket-single.addToCalendar'];

// Without an event id the rows for event, venue and calendar all go, leaving the wallet. Hiding
// DATES_CONTAINER takes away only the calendar.
it.each([
  { eventId: 5, isPassbookAvailable: false, isPrinted: false, rows: basics, last: 'calendar' },
  {
    eventId: 5,
    isPassbookAvailable: true,
    isPrinted: true,
    rows: [...basics, 'ticket-details.toPassbook', 'ticket-details.resend-tickets'],
    last: 'resend',
  },
  { eventId: 5, hiddenComponents: ['DATES_CONTAINER'], rows: place, last: 'venue' },
  {
    eventId: undefined,
    isPassbookAvailable: true,
    isPrinted: false,
    rows: ['ticket-details.toPassbook'],
    last: 'wallet',
  },
])(
  'offers $rows, and closes with the choice',
  ({ eventId, hiddenComponents, isPassbookAvailable, isPrinted, rows, last }) => {
    const dismiss = vi.fn();
    TestBed.configureTestingModule({
      providers: [provideTestApp(), { provide: PopoverController, useValue: { dismiss } }],
    });
    const eventItem = {
      id: eventId,
      basicEventInfo: { name: '<i>Tosca</i>', hostName: 'Great Hall', hiddenComponents },
      selectedPerformance: { date: '2026-03-14T19:30:00+09:00' },
    };
    const { all, texts } = show(TicketMenuComponent, {
      orderItem: { eventItem, deliveryOptionPrintActive: isPrinted },
      isPassbookAvailable,
    });

    expect(texts('ion-item')).toEqual(rows);
    // Tapping the last row lets each case test a different choice.
    all('ion-item').at(-1)!.click();
    expect(dismiss).toHaveBeenLastCalledWith(last);
    // The first button closes the menu without a choice.
    all('ion-button')[0].click();
    expect(dismiss).toHaveBeenLastCalledWith(undefined);
  },
);
