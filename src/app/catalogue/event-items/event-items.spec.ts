/*
 * Renders the four cards and checks what a user sees and can tap: texts, pictures, dates, sizes,
 * order and navigation. One helper builds the event, another creates a card, sets its inputs and
 * waits, and the tests then read the card's elements. Many checks depend on styles, such as
 * heights, capitals and the element at a point, so they need a browser that lays out the page.
 * Luxon's global settings are fixed before each test, so that dates don't depend on the machine's
 * language.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { BasicEventInfo, EventItem, Performance, SeatState } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import type { EventItemBase } from './event-item-base';
import { EventItemFullSizeComponent } from './event-item-full-size/event-item-full-size.component';
import { EventItemGlimmerComponent } from './event-item-glimmer/event-item-glimmer.component';
import { EventItemTextInsideComponent } from './event-item-text-inside/event-item-text-inside.component';
import { EventItemTextOutsideComponent } from './event-item-text-outside/event-item-text-outside.component';

const CARDS = {
  FullSize: EventItemFullSizeComponent,
  TextInside: EventItemTextInsideComponent,
  TextOutside: EventItemTextOutsideComponent,
  Glimmer: EventItemGlimmerComponent,
};
type Card = keyof typeof CARDS;
const ALL_CARDS = Object.keys(CARDS) as Card[];
const look = { dateFormat: 'd LLL', showCategoryTags: true };
/**
 * A limit of 0 lets even a count of 0 through, so that each card's own treatment of it shows.
 */
const counter = { type: 'GENERAL', lowerLimit: 0 } as const;

/**
 * Overrides are spread last and win over the defaults, one level deep: a list or picture that is
 * passed replaces the whole value. The ids 12 and 34 return in the address that a tap opens.
 */
function tosca(basicEventInfo: Partial<BasicEventInfo> = {}, performance: Partial<Performance> = {}) {
  return {
    id: 12,
    basicEventInfo: {
      name: 'Tosca',
      subtitle: 'Giacomo Puccini',
      hostName: 'Opernhaus',
      timeZoneId: 'Europe/Vienna',
      performancesStart: '2026-12-27T19:00:00+01:00',
      performancesEnd: '2027-01-06T19:00:00+01:00',
      ...basicEventInfo,
    },
    additionalEventInfo: {
      tags: [{ id: 1, label: 'Opera' }],
      partnerInformation: { id: 1, name: 'Festival' },
      soldTicketsCount: 238,
      userFavouritesCount: 0,
    },
    selectedPerformance: { id: '34', date: '2026-12-27T19:00:00+01:00', ...performance },
  } as EventItem;
}

/**
 * Gives the router a page with a card on it, as the way to an event depends on the address it is
 * opened from.
 */
@Component({
  imports: [EventItemTextInsideComponent],
  template: `<qz-event-item-text-inside [item]="item" />`,
})
class PageComponent {
  readonly item = tosca();
}

@Component({ template: '' })
class EventPageComponent {}

describe('the cards of an event', () => {
  beforeEach(() => {
    Settings.defaultZone = 'Europe/Vienna';
    Settings.defaultLocale = 'en-GB';
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              components: { eventItemFullSize: look, eventItemTextInside: look, eventItemTextOutside: look },
              attendingIndicator: counter,
              wishlistIndicator: counter,
              wishlist: true,
            },
          },
          effects: [],
        }),
        provideRouter([
          {
            path: 'app/home',
            children: [
              { path: '', component: PageComponent },
              { path: 'category/:id', component: PageComponent },
              { path: 'performances/:eventId/:performanceId', component: EventPageComponent },
            ],
          },
        ]),
        provideIonicAngular(),
      ],
    });
  });

  // Creates a fresh card on each call, so one test can compare several. The inputs are set before
  // the wait, which lets signals and template settle. The finder looks inside this card only and
  // returns a real array, for map and filter.
  async function show(card: Card, inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent<EventItemBase>(CARDS[card]);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    const host = fixture.nativeElement as HTMLElement;
    const find = (selector: string) => [...host.querySelectorAll<HTMLElement>(selector)];
    return { card: fixture.componentInstance, host, find };
  }

  const withRemark = tosca({ seatState: 'LOW' }, { performanceCommentTag: 'Last night' });

  // The capitals in one row come from the large card's styles, which innerText follows. That card
  // also drops the 0 that the narrow one shows.
  it.each([
    ['the numbers', 'FullSize', tosca(), '238'],
    ['also a 0', 'TextInside', tosca(), '238 0'],
    ['sold out, and the numbers', 'FullSize', tosca({ seatState: 'FULL' }), 'PERFORMANCE.SOLD-OUT 238'],
    ['sold out', 'TextInside', tosca({ seatState: 'FULL' }), 'performance.sold-out'],
    ['almost sold out', 'FullSize', tosca({ seatState: 'LOW' }), 'performance.popular'],
    ['a remark first', 'FullSize', withRemark, 'Last night'],
    ['no remark', 'TextInside', withRemark, 'performance.popular'],
  ] as const)('tell how sought after the event is: %s', async (_, card, item, text) => {
    const { find } = await show(card, { item });
    const texts = find('.sold-out, qz-demand-chips').map(({ innerText }) => innerText);
    expect(texts.join(' ').replace(/\s+/g, ' ').trim()).toBe(text);
  });

  // Taken from the real clock, so that the lottery is running whenever the tests do.
  const [YESTERDAY, TOMORROW] = [-1, 1].map((days) => new Date(Date.now() + days * 86_400_000).toISOString());
  const inLottery = {
    seatState: 'FULL',
    preOrderPresalesStart: YESTERDAY,
    preOrderProcessingDate: TOMORROW,
  } as const;

  // The event is LOW unless a row says otherwise. A date without a state takes the event's, so
  // FULL shows in both cases. A date in a lottery hides FULL, and with no label left the numbers
  // show: 238 and 0.
  it.each<{ event?: SeatState; date: Partial<Performance>; ofEvent: string; ofDate: string }>([
    { date: { seatState: 'FULL' }, ofEvent: 'performance.popular', ofDate: 'performance.sold-out' },
    { date: { seatState: 'ENOUGH' }, ofEvent: 'performance.popular', ofDate: '238 0' },
    { date: inLottery, ofEvent: 'performance.popular', ofDate: '238 0' },
    { event: 'FULL', date: {}, ofEvent: 'performance.sold-out', ofDate: 'performance.sold-out' },
    { event: 'FULL', date: inLottery, ofEvent: '238 0', ofDate: '238 0' },
  ])(
    'tell of the seats at $date.seatState dates where each has its own card',
    async ({ event = 'LOW', date, ofEvent, ofDate }) => {
      const item = tosca({ seatState: event }, date);
      const chips = async (allPerformances: boolean) => {
        const { find } = await show('TextInside', {
          item,
          categoryGroup: { queryData: { allPerformances } },
        });
        return find('qz-demand-chips')[0].innerText.replace(/\s+/g, ' ').trim();
      };
      expect([await chips(false), await chips(true)]).toEqual([ofEvent, ofDate]);
    },
  );

  it.each([
    ['FullSize', '27 Dec'],
    ['TextInside', '27 Dec'],
    ['TextOutside', '27 Dec'],
    ['Glimmer', 'Dec 27 - Jan 6'],
  ] as const)('%s shows the date unless the event hides it', async (card, date) => {
    expect((await show(card, { item: tosca() })).host.innerText).toContain(date);

    // Hiding the dates also empties the range of the low card, which is worked out only when there
    // is a date to show.
    const secret = await show(card, { item: tosca({ hiddenComponents: ['DATES_CONTAINER'] }) });
    expect(secret.host.innerText).not.toMatch(/Dec/);
  });

  it('of a single day have no range of dates', async () => {
    // 19:00 and 22:00 are on the same day, so the end is dropped before the text is made.
    const item = tosca({ performancesEnd: '2026-12-27T22:00:00+01:00' });
    const { find } = await show('Glimmer', { item });
    expect(find('.date')[0].innerText.trim()).toBe('Dec 27');
  });

  // The card is 200 px wide, so a ratio of 50% makes 100 px. Together with a height of 190 px it
  // makes 290, as the two add up.
  it.each([
    ['', 150],
    ['--height: 190px', 190],
    ['--ratio: 50%', 100],
    ['--height: 190px; --ratio: 50%', 290],
  ])('leave room for a picture over their text: "%s"', async (size, height) => {
    const { host, find } = await show('TextOutside', { item: tosca() });
    host.style.cssText = `--width: 200px; ${size}`;
    expect(find('.picture')[0].offsetHeight).toBe(height);
  });

  it.each([
    ['FullSize', 'large.jpg', 'default_event_item.jpg'],
    ['TextInside', 'card.jpg', 'default_event_item.jpg'],
    ['TextOutside', 'card.jpg', 'default_event_item.jpg'],
    ['Glimmer', 'card.jpg', undefined],
  ] as const)('%s takes the picture that fits, else the common one', async (card, own, common) => {
    // The img element must exist even without a picture. One that has no src gives undefined, as
    // the last row expects of the low card.
    const source = async (item: EventItem) =>
      (await show(card, { item })).find('img')[0].getAttribute('src')?.split('/').at(-1);
    expect(await source(tosca({ full: { src: '/card.jpg' }, largeFull: { src: '/large.jpg' } }))).toBe(own);
    expect(await source(tosca())).toBe(common);
  });

  // The event and its date carry different promotions, so the label tells which of the two was
  // read.
  it.each([
    [false, 'Early bird'],
    [true, '2 for 1'],
  ])(
    'name the promotions of the event, or of the date where each has its own card: %s',
    async (allPerformances, label) => {
      const item = tosca(
        { promotionTags: [{ id: 1, tagLabel: 'Early bird' }] },
        { promotions: [{ id: 2, tagLabel: '2 for 1' }] },
      );
      const { find } = await show('TextInside', { item, categoryGroup: { queryData: { allPerformances } } });
      expect(find('qz-promo-tag').map(({ innerText }) => innerText.trim())).toEqual([label]);
    },
  );

  const [host, name, subtitle, partner, tags, date] = [
    'Opernhaus',
    'Tosca',
    'Giacomo Puccini',
    'Festival',
    'Opera',
    '27 Dec',
  ];

  it.each([
    ['lk', 'TextInside', [host, name, tags, date]],
    ['tarvis', 'TextInside', [host, name, tags, date]],
    ['kwr', 'TextInside', [name, tags, host, date]],
    ['hollin', 'TextInside', [name, host, tags, date]],
    ['ylm', 'TextInside', [date, host, name.toUpperCase(), tags]],
    ['dvk', 'TextInside', [name, subtitle, tags, date]],
    ['jrt', 'TextInside', [partner, name, subtitle, tags, date]],
    ['lk', 'TextOutside', [name, host, date, tags]],
    ['kwr', 'TextOutside', [name, date, tags]],
    ['dvk', 'TextOutside', [name, subtitle, tags]],
  ] as const)('give the edition "%s" its own order', async (edition, card, texts) => {
    // The editions' styles depend on this attribute of the root element, so it is set before the
    // card is laid out.
    document.documentElement.dataset['saleschannel'] = edition;
    const { find } = await show(card, { item: tosca() });
    // Styles can move and hide texts whatever their place in the document, so the order is read
    // from their top edges on screen. Those without height or text are left out.
    const visible = find('.text > *')
      .filter(({ innerText, offsetHeight }) => offsetHeight && innerText.trim())
      .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top);
    expect(visible.map(({ innerText }) => innerText.trim())).toEqual(texts);
  });

  // Without an item a card has no button, so nothing can be opened too early.
  it('wait for their event', async () => {
    for (const card of ALL_CARDS) expect((await show(card, {})).find('button')).toEqual([]);
  });

  // The category page lies deeper, yet both lead to the same address below the tab, with 12 for
  // the event and 34 for its selected date.
  it.each(['/app/home', '/app/home/category/5'])('open the event in the tab, also from %s', async (page) => {
    const harness = await RouterTestingHarness.create(page);
    harness.routeNativeElement!.querySelector('button')!.click();
    // Navigation goes on after the click returns, so the address has to be waited for.
    await waitFor(() =>
      expect(TestBed.inject(Router).url).toBe('/app/home/performances/12/34?preloaded=true'),
    );
  });

  it('leave the tap to a parent that wants it, wherever it meets the card', async () => {
    for (const card of ALL_CARDS) {
      const item = tosca();
      const { card: instance, find } = await show(card, { item, customRoute: true });
      const opened = vi.fn();
      instance.qzClick.subscribe(opened);
      // Clicks whatever buttons the card has; the check holds once one of them has passed on the
      // item.
      find('button').forEach((button) => button.click());
      expect(opened).toHaveBeenCalledWith(item);
    }
  });

  it('keep the heart of the large card apart from its button', async () => {
    const { find } = await show('FullSize', { item: tosca() });
    const [heart] = find('qz-favourite-button');
    // Gives the topmost element at the centre of another, which is what a tap there would hit.
    // Both calls use viewport coordinates.
    const at = (element: Element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height / 2);
    };
    expect(heart.contains(at(heart))).toBe(true);
    // The button in the heading also takes taps on the picture, so the heart must lie above it to
    // get its own.
    expect(at(find('.picture')[0])).toBe(find('h2 button')[0]);
  });
});
