/*
 * Tests the two booking options pages through their rendered elements, first with cases that hold
 * for both and then with cases for one of them. `open` puts an event into the app state, creates
 * the page, answers its request for prices and hands back helpers that read or click the DOM. The
 * store is the real one apart from its booking check, which is replaced by a mock, so the tests
 * end at the request that a button hands over. Expected texts are mostly translation keys. Actions
 * are recorded after `open`, so what a page dispatches while starting up is not among them.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { describe, expect, it, vi } from 'vitest';
import type { PagesConfig } from '@app/core/config/saleschannel-config';
import type { EventItem, Performance, PriceGroup, SeatState } from '@app/core/records';
import { nextTask } from '@app/core/streams';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import type { BookingRequest } from './booking-decision';
import { BookingOptionsGlimmerPage } from './booking-options-glimmer/booking-options-glimmer.page';
import { BookingOptionsStore } from './booking-options.store';
import { BookingOptionsPage } from './booking-options/booking-options.page';

/**
 * Worked out from the real clock when the module loads, as these tests use no fake timers. It lies
 * in the future as long as the run takes less than an hour.
 */
const IN_AN_HOUR = new Date(Date.now() + 3_600_000).toISOString();

/**
 * The id matches the `performanceId` in the route that `open` sets up, so this is the chosen date
 * unless a test gives another id. The given fields are spread last and win over the defaults.
 */
const date = (fields: Partial<Performance> = {}): Performance => ({
  id: '7',
  date: '2040-05-03T19:30:00Z',
  seatState: 'ENOUGH',
  performanceState: 'OK',
  ...fields,
});

/**
 * The id 5 has to agree with the route and with the key in the state map, or the page would not
 * find its event. The cast is needed because just a part of the fields is filled in.
 */
const event = (relevantPerformances: Performance[], fields: Partial<EventItem> = {}) =>
  ({
    id: 5,
    basicEventInfo: {
      id: 5,
      name: 'Carmen',
      eventState: 'ACTIVE',
      seatState: 'ENOUGH',
      timeZoneId: 'Europe/Vienna',
    },
    relevantPerformances,
    ...fields,
  }) as EventItem;

/**
 * The prices are out of order, so a range has to look for its ends: 32, 40, 25 and 30 must become
 * 25 to 40.
 */
const group = (id: number, fields: Partial<PriceGroup> = {}) =>
  ({
    id,
    groupName: `Group ${id}`,
    defaultPriceGroup: false,
    showAsBookingOption: true,
    ticketPrices: [32, 40, 25, 30].map((price) => ({ price, currency: 'EUR' })),
    ...fields,
  }) as PriceGroup;
/**
 * The default price group is what makes the regular ticket a way to book. With an empty list of
 * prices its card is missing.
 */
const regular = group(1, { defaultPriceGroup: true });

/**
 * One offer of each kind, plus two that must stay out of sight: promotion 62, which lacks
 * `showAsBookingOption`, and group 3, where it is false. Group 4 gets no card of its own either,
 * as it holds the prices of promotion 61.
 */
const everything = {
  eventItem: event(
    [
      date({
        activePreOrder: { id: 1, status: 'NEW' },
        promotions: [
          { id: 61, promotionLabel: 'Under 27', showAsBookingOption: true },
          { id: 62, promotionLabel: 'Hidden' },
        ],
        promotionAlerts: [{ tagLabel: 'Two for "one"' }],
      }),
    ],
    { packages: [{ id: 3, title: 'Three evenings' }] as EventItem['packages'] },
  ),
  prices: [
    group(2),
    group(3, { showAsBookingOption: false }),
    group(4, { type: 'PROMOTION', promotionIds: [61] }),
    regular,
  ],
};

interface Setting {
  eventItem?: EventItem;
  prices?: PriceGroup[];
  config?: PagesConfig['bookingOptions'];
}

/**
 * The defaults apply to fields that are left out. An empty list of prices is therefore kept as it
 * is and means that the date has no prices, while leaving `prices` out gives the regular one.
 */
async function open<Page>(
  page: Type<Page>,
  { eventItem = event([date()]), prices = [regular], config }: Setting = {},
) {
  // Route parameters are strings, so the '5' here has to find the event under the number 5 in the
  // state.
  const snapshot = {
    paramMap: convertToParamMap({ eventId: '5', performanceId: '7' }),
    queryParamMap: convertToParamMap({}),
  };
  // The event is in the state before the page exists, so the page has it from the start and no
  // request has to be answered for it.
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: { APP_CONFIG: { pages: { bookingOptions: config } } },
        state: { eventItems: { ...initialEventItemsState, events: Map([[5, eventItem]]) } },
      }),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  const fixture = TestBed.createComponent(page);
  const element = fixture.nativeElement as HTMLElement;
  // Tests check visibility and measure positions, and both need an element that is part of the
  // document.
  document.body.append(element);
  const appStore = TestBed.inject<Store>(Store);
  // Runs the first change detection and the effects, so the page has started up before the prices
  // arrive.
  TestBed.tick();
  appStore.dispatch(PricesActions.fetchSuccess({ performanceId: '7', ticketpriceGroups: prices }));
  await fixture.whenStable();

  // Taken from the injector of the component, because the store is provided there and not in the
  // root injector that `TestBed.inject` asks.
  const store = fixture.debugElement.injector.get(BookingOptionsStore);
  const book = vi.fn<(request: BookingRequest) => void>();
  // Replaces the method on the very instance that the page uses, so clicks end in the mock and
  // start no real booking.
  Object.assign(store, { checkBookingPreConditions: book });
  // Queries the DOM anew at each call, so a test sees the state after its latest step. The copy
  // into an array adds `map`, `filter` and `at`.
  const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
  return {
    appStore,
    element,
    all,
    store,
    /** Stands in for the booking decision. */
    book,
    texts: (selector: string) => all(selector).map(({ textContent }) => textContent.trim()),
    /** The ids of the cards. The one with the regular price has none. */
    cards: () => all('ion-accordion, section').map(({ id }) => id || 'regular'),
    whenStable: () => fixture.whenStable(),
  };
}

/**
 * The name comes first because `%s` in the test titles prints the first value of a row.
 */
const pages: [string, Type<unknown>][] = [
  ['BookingOptionsPage', BookingOptionsPage],
  ['BookingOptionsGlimmerPage', BookingOptionsGlimmerPage],
];

it.each(pages)('%s says of each way to book whether seats are left for it', async (_name, page) => {
  // Without further arguments `quotaIds` is an empty list: a promotion that is tied to no quota.
  const promotion = (id: number, ...quotaIds: number[]) => ({
    id,
    promotionLabel: `Promotion ${id}`,
    showAsBookingOption: true,
    quotaIds,
  });
  // `as const` keeps the seat states as literal types. It also makes the list read-only, so the
  // date below gets a copy.
  const quotas = [
    { quotaId: 71, seatState: 'FULL' },
    { quotaId: 72, seatState: 'LOW' },
  ] as const;
  const { texts } = await open(page, {
    eventItem: event([
      date({
        seatState: 'LOW',
        nonQuotaSeatState: 'FULL',
        quotaSeatStates: [...quotas],
        promotions: [promotion(61), promotion(62, 71), promotion(63, 71, 72)],
      }),
    ]),
    prices: [group(2), group(3, { quotaId: 72 }), regular],
  });
  const [soldOut, book] = ['performance.not-bookable.performance-sold-out', 'button.book'];
  // In order: promotion 61 has no quota and can be booked, 62 has just the full quota 71, and 63
  // is saved by quota 72, which still has seats. Group 2 has no quota and group 3 uses 72, so both
  // can be booked. The cards without a quota stay open although `nonQuotaSeatState` is FULL.
  expect(texts('ion-accordion qz-booking-button')).toEqual([book, soldOut, book, book, book]);
  // One selector for two layouts: the regular ticket is a section with a button on one page and a
  // row with a heading on the other. A single match per page is expected.
  expect(texts('section ion-button, ion-content > ion-item h3')).toEqual([book]);
});

it.each(pages)('%s sells no regular ticket for a date that only packages have', async (_name, page) => {
  const { all, appStore, whenStable } = await open(page, {
    eventItem: event([date({ packageOnlySale: true })]),
  });
  // An element can be in the DOM and still be hidden, so the ones that are not visible are dropped
  // before the texts are compared.
  const shown = () =>
    all('section, ion-content > ion-item, ion-accordion h3, qz-content-state')
      .filter((element) => element.checkVisibility())
      .map(({ textContent }) => textContent.trim());
  expect(shown()).toEqual(['performance.not-bookable.long']);

  // The new list replaces the one from `open`. Group 2 is a price list of its own and may be sold
  // despite `packageOnlySale`, so its card takes the place of the notice, while the regular price
  // stays away.
  appStore.dispatch(
    PricesActions.fetchSuccess({ performanceId: '7', ticketpriceGroups: [regular, group(2)] }),
  );
  await whenStable();
  expect(shown()).toEqual(['Group 2']);
});

it.each(pages)('%s offers an alert for each promotion by itself', async (_name, page) => {
  const promotionAlerts = [{ tagLabel: 'U27' }, { tagLabel: 'Families' }];
  const { all } = await open(page, { eventItem: event([date({ promotionAlerts })]) });
  const actions = recordActions();
  // The ids differ between the pages in what follows the label, so just their common beginning is
  // matched.
  all('[id^=promotionalert] ion-button').forEach((button) => button.click());
  // Compares number and order as well: two clicks, two actions, and each carries the label of its
  // own promotion.
  expect(actions).toMatchObject(promotionAlerts);
});

describe('BookingOptionsPage', () => {
  // The ids on this page end with the id of the date, as in 'promotion-61_7'. The order counts
  // too: the regular price comes last unless the config puts it first. A sale that has yet to
  // begin keeps the regular card even without prices.
  it.each<{ when: string; setting: Setting; cards: string[] }>([
    { when: 'there is nothing else', setting: {}, cards: ['regular'] },
    {
      when: 'there is everything',
      setting: everything,
      cards: [
        'preorder-available_7',
        'promotion-61_7',
        'promotionalert-Two for "one"_7',
        'pricelistgroup-2_7',
        'package-3_7',
        'regular',
      ],
    },
    {
      when: 'the regular price comes first',
      setting: {
        eventItem: event([date({ preOrderProcessingDate: IN_AN_HOUR })]),
        config: { showRegularPriceFirst: true },
      },
      cards: ['regular', 'preorder-available_7'],
    },
    {
      when: 'the date is only sold in packages',
      setting: { eventItem: event([date({ packageOnlySale: true, presalesStart: IN_AN_HOUR })]) },
      cards: [],
    },
    { when: 'the regular price is no option', setting: { prices: [] }, cards: [] },
    {
      when: 'the sale is yet to begin',
      setting: { eventItem: event([date({ presalesStart: IN_AN_HOUR })]), prices: [] },
      cards: ['regular'],
    },
    {
      when: 'members may book earlier',
      setting: { eventItem: event([date({ specialPresaleStarts: { 1: IN_AN_HOUR } })]), prices: [] },
      cards: ['regular'],
    },
  ])('shows $cards when $when', async ({ setting, cards }) => {
    expect((await open(BookingOptionsPage, setting)).cards()).toEqual(cards);
  });

  it('books what its card offers', async () => {
    const { store, book, all, texts } = await open(BookingOptionsPage, everything);
    // Stops the price list from opening, so the clicks on the chips can be counted by their
    // arguments.
    const showPrices = vi.spyOn(store, 'openPriceGroup').mockResolvedValue();
    all('qz-booking-button ion-button').forEach((button) => button.click());

    const [performance] = everything.eventItem.relevantPerformances!;
    const promotion = performance.promotions![0];
    // Six cards lead to three bookings, in the order of the cards: promotion, price list, regular
    // ticket. The regular one names neither a promotion nor a price list. The cards for the
    // lottery, the alert and the package do not book.
    expect(book.mock.calls).toEqual([
      [{ eventId: 5, performance, promotion }],
      [{ eventId: 5, performance, priceListGroup: everything.prices[0] }],
      [{ eventId: 5, performance }],
    ]);

    expect(texts('section qz-price-chip')).toEqual(['€25 - €40']);
    all('qz-price-chip button').forEach((chip) => chip.click());
    // The second argument is the id of the price group. The promotion card asks for group 4, which
    // holds its prices, and not for its own id 61.
    expect(showPrices.mock.calls.map(([, id]) => id)).toEqual([4, 2, 1]);
  });

  it.each([
    [undefined, ['booking-options.create-alert']],
    [true, ['performance.not-bookable.performance-sold-out']],
  ])('offers an alert for a date without seats, unless it is hidden: %s', async (hideSeatAlert, labels) => {
    const { texts } = await open(BookingOptionsPage, {
      eventItem: event([date({ seatState: 'FULL' })]),
      config: { hideSeatAlert },
    });
    expect(texts('section ion-button')).toEqual(labels);
  });

  it('asks for the prices of a new member', async () => {
    const { appStore, whenStable } = await open(BookingOptionsPage);
    // Starts after the page has opened, so the fetch found below must come from the change of
    // membership and not from the start.
    const actions = recordActions();
    appStore.dispatch(SubscriptionActions.resetAfterSuccess());
    await whenStable();
    expect(actions).toContainEqual(PricesActions.fetch({ performanceId: '7' }));
  });

  it('keeps the times of a day, and the one that was chosen', async () => {
    // The id becomes the second digit of the hour: '7' starts at 17:00, '8' at 18:00 and '9' at
    // 19:00. Date 10 belongs to the event but not to the choice.
    const times = ['7', '8', '9'].map((id) => date({ id, date: `2040-05-03T1${id}:00:00Z` }));
    const { appStore, store, all, cards, whenStable } = await open(BookingOptionsPage, {
      eventItem: event([...times, date({ id: '10' })]),
    });
    const pressed = () => all('.times button').map(({ ariaPressed }) => ariaPressed);

    store.updateSelectedPerformance({ performanceIds: ['7', '8', '9'] });
    await whenStable();
    // With three ids at once no date is chosen yet, so no button is pressed and there are no
    // cards.
    expect([pressed(), cards()]).toEqual([['false', 'false', 'false'], []]);

    all('.times button')[0].click();
    // A fresh event object arrives, now without date 10. Neither the three buttons nor the pressed
    // one may change because of it.
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(times, { favorised: true }) }));
    await whenStable();
    expect([pressed(), cards()]).toEqual([['true', 'false', 'false'], ['regular']]);
  });

  it.each([
    { left: [date({ id: '8' })], notes: [] },
    { left: [], notes: ['loading.failed-or-gone'] },
  ])('has no date chosen when its own is gone and $left.length are left', async ({ left, notes }) => {
    const { appStore, store, texts, whenStable } = await open(BookingOptionsPage);
    // The new event no longer has date 7, which the address names. The choice is dropped in both
    // cases, but the notice appears just when no other date is left.
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(left) }));
    await whenStable();
    expect(store.performanceId()).toBeNull();
    expect(texts('qz-content-state p')).toEqual(notes);
  });

  it('has no date chosen when the seat plan has found out that it is gone', async () => {
    const others = [date({ id: '8' })];
    const { appStore, all, store, whenStable } = await open(BookingOptionsPage);
    // The choice is cleared, the event arrives with dates 7 and 8, and 7 is chosen again. Date 7
    // is thus known and chosen when the seat plan reports an event without it.
    store.updateSelectedPerformance({ performanceIds: [] });
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event([date(), ...others]) }));
    store.updateSelectedPerformance({ performanceIds: ['7'] });
    appStore.dispatch(SeatplanActions.handleError({ performanceId: '7', eventItem: event(others) }));
    await whenStable();
    expect(store.performanceId()).toBeNull();
    expect(all('qz-content-state')).toEqual([]);
  });

  it('opens no sheet on its own once the user has gone elsewhere', async () => {
    const { all, whenStable } = await open(BookingOptionsPage);
    const [button] = all('qz-event-summary .infos ion-button');
    const [sheet] = all('ion-modal') as HTMLIonModalElement[];
    const address = vi.spyOn(TestBed.inject(Router), 'url', 'get');

    // The address changes right after the tap, while the sheet is still closed. Waiting for the
    // module and one more task gives a late opening the time to happen, so the check for a closed
    // sheet means something.
    button.click();
    address.mockReturnValue('/reservation/seatplan/5/7');
    await import('./event/event.page');
    await nextTask();
    await whenStable();
    expect(sheet.isOpen).toBe(false);

    // The address stays the same from this tap on, so now the sheet may open.
    button.click();
    await expect.poll(() => sheet.isOpen).toBe(true);
  });

  it('scrolls a card that was opened into view', async () => {
    const { element, all } = await open(BookingOptionsPage, everything);
    // Gives the page a fixed height of 600 px, and the margin below pushes the cards down. The
    // last card then has to be scrolled once it is open.
    element.style.cssText = 'position: fixed; top: 0; display: flex; flex-flow: column; height: 600px';
    all('ion-accordion-group')[0].style.marginTop = '400px';
    const card = all('ion-accordion').at(-1)!;
    const header = card.querySelector('ion-item')!;
    // Before that the accordion ignores a tap.
    await waitFor(() => expect(header.querySelector('.ion-accordion-toggle-icon')).not.toBeNull());
    header.click();
    // Repeats the check until the scrolling has settled. The lower edge of the card ends up 80 px
    // above that of the page, and rounding absorbs fractions of a pixel.
    await waitFor(() => expect(Math.round(card.getBoundingClientRect().bottom)).toBe(520));
  });
});

describe('BookingOptionsGlimmerPage', () => {
  it('shows the cards of its date, and books what they offer', async () => {
    // This page takes its range from the two sales price fields. Group 2 has 25 at both ends and
    // shows '€25', while the promotion shows '€25 - €40.50'.
    const { book, all, texts, cards } = await open(BookingOptionsGlimmerPage, {
      ...everything,
      prices: everything.prices.map((prices) => ({
        ...prices,
        currency: 'EUR',
        minSalesPriceBrutto: 25,
        maxSalesPriceBrutto: prices.id === 2 ? 25 : 40.5,
      })),
    });
    // There is no package card here, and the regular ticket is a plain row that `cards` does not
    // pick up.
    expect(cards()).toEqual([
      'preorder-available_7',
      'promotion-61',
      'promotionalert-Two for "one"',
      'pricelistgroup-2',
    ]);
    expect(texts('ion-accordion p')).toEqual([
      'booking-options.enter-lottery',
      '€25 - €40.50',
      'booking-options.create-alert',
      '€25',
    ]);

    // Elements come in document order whatever the order in the selector. The row of the regular
    // ticket stands above the cards, so its request, with neither promotion nor price list, is the
    // first.
    all('ion-content > ion-item, qz-booking-button ion-button').forEach((button) => button.click());
    expect(
      book.mock.calls.map(([{ promotion, priceListGroup }]) => [promotion?.id, priceListGroup?.id]),
    ).toEqual([
      [undefined, undefined],
      [61, undefined],
      [undefined, 2],
    ]);
  });

  // A row is its heading and, where there is one, the line below. The line about prices belongs to
  // the row that can be booked; during the wait for a special presale the second line speaks of
  // the general one.
  it.each<{ eventItem: EventItem; row: string[] }>([
    { eventItem: event([date()]), row: ['button.book', 'performance.bookable.subtitle'] },
    {
      eventItem: event([date({ seatState: 'FULL' })]),
      row: ['performance.not-bookable.performance-sold-out'],
    },
    {
      eventItem: event([date()], {
        additionalEventInfo: { purchasable: false, externalLink: 'https://dance.example' },
      }),
      row: ['performance.not-bookable.external'],
    },
    {
      eventItem: event([date({ presalesStart: IN_AN_HOUR })]),
      row: ['performance.not-bookable.presale-in-future'],
    },
    {
      eventItem: event([date({ presalesStart: IN_AN_HOUR, specialPresaleStarts: { 1: IN_AN_HOUR } })]),
      row: ['performance.bookable.specialpresale', 'performance.bookable.generalpresale'],
    },
  ])('speaks of prices only where its row books: $row', async ({ eventItem, row }) => {
    const { texts } = await open(BookingOptionsGlimmerPage, { eventItem });
    expect(texts('ion-content > ion-item :is(h3, p)')).toEqual(row);
  });

  it.each([
    ['IN_PROGRESS', 'status-new', 'performance.lottery.active'],
    ['WAITING_FOR_USER', 'status-payment-needed', 'performance.lottery.waiting'],
    ['COMPLETED', 'status-completed', 'performance.lottery.completed'],
    ['FAILED', 'status-failed', 'performance.lottery.error'],
  ] as const)('tells how a lottery entry stands that is %s', async (status, group, text) => {
    const eventItem = event([date({ activePreOrder: { id: 1, status } })]);
    const { all, texts } = await open(BookingOptionsGlimmerPage, { eventItem });
    expect([all('ion-accordion h3')[0].className, texts('ion-accordion h3')]).toEqual([group, [text]]);
  });

  it.each<{ seatState: SeatState; hideSeatAlert?: boolean; alerts: string[] }>([
    { seatState: 'FULL', alerts: ['7'] },
    { seatState: 'FULL', hideSeatAlert: true, alerts: [] },
    { seatState: 'ENOUGH', alerts: [] },
  ])('offers alerts $alerts where a lottery has the last seats', async ({ seatState, ...setting }) => {
    const eventItem = event([date({ seatState: 'FULL', preOrderProcessingDate: IN_AN_HOUR })]);
    // The date is full in all three cases, so the state of the event decides: an alert is offered
    // when the event is full as well and the config does not hide it.
    eventItem.basicEventInfo.seatState = seatState;
    const { all } = await open(BookingOptionsGlimmerPage, { eventItem, config: setting });
    const actions = recordActions();
    all('ion-content > ion-button').forEach((button) => button.click());
    // An empty list expects no action at all, as the lengths are compared too.
    expect(actions).toMatchObject(setting.alerts.map((performanceId) => ({ performanceId })));
  });

  it('leads to its event', async () => {
    const { all } = await open(BookingOptionsGlimmerPage);
    const actions = recordActions();
    all('qz-lottery-date-header ion-item')[0].click();
    // The event id is a number and the date id a string, as they are in the records.
    expect(actions).toMatchObject([{ type: '[Router] Navigate', commands: ['performances', 5, '7'] }]);
  });
});
