/*
 * Renders the rows in a real browser and compares their visible text, line by line, with what each
 * edition should show. Most tests build an event with `event`, hand it to `show`, which picks the
 * row by edition key and sets its inputs, and then read the element. Time comes in through the
 * `now` input, so the system clock plays no part in the presale and lottery cases. Taps are
 * checked against a mocked `EventService` and the row's own output.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { BasicEventInfo, EventItem, Performance } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { provideTestConfig } from '@testing/saleschannel-config';
import { EventService } from '../event.service';
import type { CalendarListEventItemBase } from './calendar-list-event-item-base';
import { CalendarListEventItemVariants } from './calendar-list-event-item-variants';

/**
 * Fixed, so that the two instants below keep their distance from it.
 */
const now = DateTime.fromISO('2031-03-01T12:00:00Z');
/**
 * The smallest step used here, to test both sides of a time limit.
 */
const inASecond = '2031-03-01T12:00:01Z';
/**
 * In Tokyo, nine hours ahead, this is already 5:00 on March 3.
 */
const tomorrow = '2031-03-02T20:00:00Z';

/**
 * Shared by the tests of this file, so earlier calls may still be in it.
 */
const openPerformance = vi.fn();

/**
 * Overrides are spread last and replace the defaults. The cast lets the partial record pass as an
 * `EventItem`.
 */
const event = (performance: Partial<Performance> = {}, info: Partial<BasicEventInfo> = {}) =>
  ({
    id: 7,
    basicEventInfo: { name: 'Carmen', hostName: 'Opera', timeZoneId: 'Asia/Tokyo', ...info },
    selectedPerformance: { id: '70', date: '2031-03-20T10:30:00Z', ...performance },
  }) as EventItem;

/**
 * Chooses a row as the calendar list does: 'lk' has no entry in the record and so gets the
 * default, hollin.
 */
async function show(edition: string, inputs: Partial<Record<keyof CalendarListEventItemBase, unknown>>) {
  const row = await (CalendarListEventItemVariants[edition] ?? CalendarListEventItemVariants.default)();
  const fixture = TestBed.createComponent(row);
  const element = fixture.nativeElement as HTMLElement;
  // `innerText` yields line breaks and CSS letter case only for an element that is rendered in the
  // document.
  document.body.append(element);
  // Signal inputs are read-only from outside, hence `setInput`. Awaiting stability lets the view
  // catch up before a test reads it.
  const set = async (values: typeof inputs) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  await set(inputs);
  return { row: fixture.componentInstance, element, set };
}

describe('the rows of the calendar list', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'en' }),
        provideTestConfig(),
        { provide: ActivatedRoute, useValue: 'the page' },
        { provide: EventService, useValue: { checkIfPerformanceIsBookableAndRoute: openPerformance } },
      ],
    });
    TestBed.inject(TranslateService).setTranslation('en', {
      performance: {
        lottery: { available: 'Lottery tickets', promoTag: 'Lottery' },
        presale: { text: 'From {{date}}', at: 'at {{time}}' },
        promotions: { available: 'Discounts' },
      },
      preorder: { status: { NEW: { title: 'In lottery' } } },
    });
  });

  // 10:30 UTC in the venue's zone, Asia/Tokyo, whatever zone the browser is in.
  const time = '7:30 PM GMT+9';
  const presale = 'From March 3, 2031 at 5:00 AM GMT+9';
  // 'Opera' is both the event's tag and its `hostName`; the last entry of kwr is the latter. kwr
  // expects neither lottery nor presale. The promotion without a `tagLabel` adds no line of its
  // own.
  it.each([
    ['lk', [time, 'Carmen', 'By Bizet', 'Opera', 'Ballet', '-50%', '2 for 1', 'Lottery', presale]],
    ['pnz', [time, 'Carmen', 'By Bizet', 'Opera', 'Ballet', '-50%', '2 for 1', 'LOTTERY TICKETS', presale]],
    ['dvk', [time, 'Carmen', 'By Bizet', 'Opera', 'Ballet', '-50%', '2 for 1', 'LOTTERY TICKETS', presale]],
    ['glimmer', [time, 'By Bizet', 'Carmen', 'Ann, Ben; Cem', 'LOTTERY TICKETS', 'DISCOUNTS', presale]],
    ['kwr', [time, 'Carmen', 'By Bizet', 'Opera', 'Ballet', '-50%', '2 for 1', 'Opera']],
  ])('show an event their own way in %s', async (edition, lines) => {
    const item = event(
      {
        tags: [{ id: 2, label: 'Ballet' }],
        promotions: [{ id: 1 }, { id: 2, tagLabel: '-50%' }, { id: 3, tagLabel: '2 for 1' }],
        promotedPerformance: true,
        persons: [{ name: 'Ann' }, { name: 'Ben', type: 'OTHER' }, { name: 'Cem' }],
        preOrderProcessingDate: tomorrow,
        presalesStart: tomorrow,
      },
      { subtitle: 'By <b>Bizet</b>' },
    );
    // Tags of the event are expected before those of the performance, 'Ballet'.
    item.additionalEventInfo = { tags: [{ id: 1, label: 'Opera' }] };
    const { element } = await show(edition, { item, now });
    expect(element.innerText.split(/\s*\n\s*/)).toEqual(lines);
  });

  it.each([
    ['event', 'Early bird'],
    ['performance', '2 for 1'],
    [undefined, '2 for 1'],
  ] as const)('name the promotions that the edition wants: of the %s', async (tagDisplayMode, label) => {
    // Changed in place, which notifies no signal, so it has to happen before the row first reads
    // it.
    TestBed.inject(SALESCHANNEL_CONFIG)().APP_CONFIG.components.calendarEventItem = {
      tagDisplayMode,
      dateFormat: '',
    };
    const item = event(
      { promotions: [{ id: 2, tagLabel: '2 for 1' }] },
      { promotionTags: [{ id: 1, tagLabel: 'Early bird' }] },
    );
    const { element } = await show('lk', { item });
    expect(element.innerText.split(/\s*\n\s*/)).toEqual([time, 'Carmen', label]);
  });

  // Each case fails one condition of an open lottery: its start is a second away,
  // `preOrderProcessingDate` is missing, or an `activePreOrder` exists. The last shows that
  // order's status instead.
  it.each<{ when: string; performance: Partial<Performance>; notes: string[] }>([
    {
      when: 'the lottery begins later',
      performance: { preOrderPresalesStart: inASecond, preOrderProcessingDate: tomorrow },
      notes: [],
    },
    { when: 'there is no draw', performance: { preOrderPresalesStart: '2031-02-01T12:00:00Z' }, notes: [] },
    {
      when: 'the user takes part in the lottery',
      performance: { preOrderProcessingDate: tomorrow, activePreOrder: { id: 1, status: 'NEW' } },
      notes: ['IN LOTTERY'],
    },
  ])('say $notes when $when', async ({ performance, notes }) => {
    const { element } = await show('pnz', { item: event(performance), now });
    expect(element.innerText.split(/\s*\n\s*/)).toEqual([time, 'Carmen', ...notes]);
  });

  // Without `now` there is no presale note. At 12:00:00 the start at 12:00:01 is still ahead and
  // the note appears; one second later both are equal, and the strict comparison in
  // `isBeforePresale` removes it.
  it('follow the clock of the list, and only that', async () => {
    const { element, set } = await show('lk', { item: event({ presalesStart: inASecond }) });
    expect(element.innerText).not.toContain('From');
    await set({ now });
    expect(element.innerText).toContain('From March 1, 2031');
    await set({ now: now.plus({ seconds: 1 }) });
    expect(element.innerText).not.toContain('From');
  });

  // One edition for each of the three templates: the shared card, glimmer and kwr.
  it.each(['lk', 'glimmer', 'kwr'])('open the performance wherever they are tapped: %s', async (edition) => {
    const item = event();
    const { row, element, set } = await show(edition, { item });
    const opened = vi.fn();
    row.qzClick.subscribe(opened);
    const card = page.elementLocator(element.querySelector('article')!);

    // Near the corner, to hit the card beside its contents.
    await card.click({ position: { x: 5, y: 5 } });
    expect(openPerformance.mock.lastCall).toEqual([item, item.selectedPerformance, 'the page']);

    // Otherwise the first tap would still count in the last check.
    openPerformance.mockClear();
    await set({ customRoute: true });
    await card.click();
    expect(opened.mock.calls).toEqual([[item]]);
    expect(openPerformance).not.toHaveBeenCalled();
  });

  // Both a missing item and an item without a performance must leave the host element without
  // children.
  it.each([undefined, { ...event(), selectedPerformance: undefined }])(
    'are empty without a date',
    async (item) => {
      const { element } = await show('lk', { item, now });
      expect(element.children).toHaveLength(0);
    },
  );
});
