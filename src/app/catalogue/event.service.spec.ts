/*
 * Runs `EventService` with navigation, storage, overlays, the screen reader and the system browser
 * replaced by mocks, while requests go to Angular's HTTP testing backend. `beforeEach` builds a
 * fresh injector for each test, but the mocks are created once and shared, so their calls are
 * cleared there. Most tests call one method and then compare the paths pushed to the navigation
 * mock or the types of the recorded store actions. The tables list the combinations of event
 * state, setting and device that choose between pages.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ScreenReaderPort } from '@app/core/platform/screen-reader.port';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { AdditionalEventInfo, BasicEventInfo, EventItem, Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp, recordActions } from '@testing/app';
import { EventService } from './event.service';

/**
 * Its id is text while event ids here are numbers; the joined paths below show both as `5/7`.
 */
const performance = { id: '7', seatState: 'ENOUGH' } as Performance;

describe('EventService', () => {
  const navigateForward = vi.fn();
  const storage = { get: vi.fn<() => Promise<boolean | undefined>>() };
  const isEnabled = vi.fn<() => Promise<boolean>>();
  const open = vi.fn(() => Promise.resolve());
  const present = vi.fn(() => Promise.resolve());
  // One mock stands in for both the alert and the modal controller, so `create` records the
  // options of either kind of overlay.
  const create = vi.fn(() => Promise.resolve({ present }));
  const info = vi.fn();
  const getPrefix = vi.fn<() => string>();
  const route = new ActivatedRoute();
  let service: EventService;
  let backend: HttpTestingController;
  let actions: Action[];

  // Joins the commands of each navigation into one text, so `['..', 'booking', 5, '7']` reads
  // `../booking/5/7`. Commands that begin with `'/'` come out with a double slash, as in
  // `//seatplan/5/7`.
  const navigated = () =>
    (navigateForward.mock.calls as [unknown[], unknown?][]).map(([commands]) => commands.join('/'));
  // An active event that can be booked unless the arguments say otherwise. `info` is spread last,
  // so it may also replace the state `ACTIVE`.
  const event = (info: Partial<BasicEventInfo> = {}, additionalEventInfo?: AdditionalEventInfo) =>
    ({ id: 5, basicEventInfo: { eventState: 'ACTIVE', ...info }, additionalEventInfo }) as EventItem;

  beforeEach(() => {
    // Forgets the calls but keeps the implementations, which is why `getPrefix` has to be set back
    // to `..` on the next line: one test changes it halfway.
    vi.clearAllMocks();
    getPrefix.mockReturnValue('..');
    // The channel shows the event page first, so a test reaches the booking page only by storing
    // `false`.
    const pages = { bookingOptions: { showEventPageBeforeBookingFromCalendar: true } };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG: { pages } }, lang: 'en' }),
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { getPrefix } },
        { provide: StorageService, useValue: storage },
        { provide: ScreenReaderPort, useValue: { isEnabled } },
        { provide: SystemBrowserPort, useValue: { open } },
        { provide: AlertController, useValue: { create } },
        { provide: ModalController, useValue: { create } },
        { provide: rollbar, useValue: { info, warning: vi.fn() } },
      ],
    });
    service = TestBed.inject(EventService);
    backend = TestBed.inject(HttpTestingController);
    // Recording starts with the service in place and before any test acts, so `actions` holds what
    // the tested calls dispatch.
    actions = recordActions();
  });

  // With nothing stored, the channel's `true` decides. A stored `false` leads to booking, except
  // where the event is sold out or not purchasable. A full event that is already past doesn't
  // count as sold out and so goes to `booking` again. `date: null` stands for a call without a
  // performance, which ends the path after the event's id.
  it.each([
    { setting: undefined, item: event(), page: '../performances/5/7' },
    { setting: true, item: event(), page: '../performances/5/7' },
    { setting: false, item: event(), page: '../booking/5/7' },
    { setting: false, item: event(), date: null, page: '../booking/5' },
    { setting: false, item: event({ seatState: 'FULL' }), page: '../performances/5/7' },
    { setting: false, item: event({ seatState: 'FULL', eventState: 'PAST' }), page: '../booking/5/7' },
    { setting: false, item: event({}, { purchasable: false }), page: '../performances/5/7' },
  ])('opens $page where the setting is $setting', async ({ setting, item, date, page }) => {
    storage.get.mockResolvedValue(setting);
    await service.checkIfPerformanceIsBookableAndRoute(item, date === null ? undefined : performance, route);
    expect(navigated()).toEqual([page]);
  });

  it('opens the same page again when the second of two quick taps is late', async () => {
    storage.get.mockResolvedValue(true);
    const tap = () => service.checkIfPerformanceIsBookableAndRoute(event(), performance, route);
    // Both calls run up to their first `await` before the prefix changes on the next line. If the
    // service read the prefix after the storage had answered, both paths would start with
    // `../../..`.
    const taps = [tap(), tap()];
    getPrefix.mockReturnValue('../../..');
    await Promise.all(taps);
    expect(navigated()).toEqual(['../performances/5/7', '../performances/5/7']);
  });

  describe('when the event cannot be booked', () => {
    const soldOut = event({ seatState: 'FULL' });
    // Keeps the event full and puts the lottery on its one relevant performance, so a row shows
    // whether that alone lets the booking go on.
    const withLottery = (lottery: Partial<Performance>) => ({
      ...soldOut,
      relevantPerformances: [{ ...performance, ...lottery }],
    });
    // One hour ahead of the clock, so that the lottery is still to come whenever the tests run.
    const preOrderProcessingDate = new Date(Date.now() + 3_600_000).toISOString();
    const won = { id: 3, status: 'WAITING_FOR_USER' } as const;

    // `goesOn` is the returned value and `done` the types of the dispatched actions. The rows that
    // go on must dispatch nothing; the other two return false and dispatch one action each.
    it.each([
      { what: 'has seats', item: event(), goesOn: true, done: [] },
      { what: 'is over', item: event({ seatState: 'FULL', eventState: 'PAST' }), goesOn: true, done: [] },
      {
        what: 'has a lottery for its last seats',
        item: withLottery({ preOrderProcessingDate }),
        goesOn: true,
        done: [],
      },
      { what: 'has seats won', item: withLottery({ activePreOrder: won }), goesOn: true, done: [] },
      { what: 'is sold nowhere', item: event({}, { purchasable: false }), goesOn: true, done: [] },
      {
        what: 'is sold elsewhere',
        item: event({}, { externalLink: 'https://example.org' }),
        goesOn: false,
        done: ['[Tracking] Open External Link'],
      },
      {
        what: 'is sold out',
        item: soldOut,
        goesOn: false,
        done: ['[Performance Alerts] Toggle Performance Alert'],
      },
    ])('takes over or lets go on: it $what', async ({ item, goesOn, done }) => {
      expect(await service.notBookableEventActions(item, performance, route)).toBe(goesOn);
      expect(actions.map(({ type }) => type)).toEqual(done);
      // The browser may open only in the row whose action is the link tracking; in the others the
      // list of calls has to be empty.
      expect(open.mock.calls).toEqual(done[0]?.includes('Link') ? [['https://example.org']] : []);
    });

    it('shows through which events it can be had', async () => {
      const purchasableEvents = [{ id: 6, name: 'Festival pass' }];
      const item = event({}, { purchasable: false, purchasableEvents });
      expect(await service.notBookableEventActions(item, performance, route)).toBe(false);
      // The modal's component is loaded by a real dynamic import here, so only its props are
      // compared.
      expect(create).toHaveBeenCalledWith(
        expect.objectContaining({ componentProps: { purchasableEvents, eventId: 5, route } }),
      );
      expect(present).toHaveBeenCalledOnce();
    });

    // The first call finds date `'7'` among the relevant performances. That date has seats
    // although the event is full, hence the undefined `tagLabel`. The second event has no date at
    // all, so no alert can be set and the answer is true.
    it('sets the alert for the best known date when none was chosen', async () => {
      const item = { ...soldOut, relevantPerformances: [performance] };
      expect(await service.notBookableEventActions(item, undefined, route)).toBe(false);
      expect(actions).toEqual([
        expect.objectContaining({ eventId: 5, performanceId: '7', tagLabel: undefined }),
      ]);
      expect(await service.notBookableEventActions(soldOut, undefined, route)).toBe(true);
    });
  });

  // The plan opens if the performance has one and no screen reader is reported. A rejected
  // question counts as no screen reader, so the last row still leads to the plan.
  it.each([
    { seatPlanActive: true, screenReader: false, page: '//seatplan/5/7' },
    { seatPlanActive: true, screenReader: true, page: '//bestseat/5/7' },
    { seatPlanActive: false, screenReader: false, page: '//bestseat/5/7' },
    { seatPlanActive: true, screenReader: new Error('no plugin'), page: '//seatplan/5/7' },
  ])('opens $page with a screen reader: $screenReader', async ({ seatPlanActive, screenReader, page }) => {
    // The rejection is created when the service asks, so it is handled at once rather than lying
    // around unhandled.
    isEnabled.mockImplementation(() =>
      typeof screenReader === 'boolean' ? Promise.resolve(screenReader) : Promise.reject(screenReader),
    );
    await service.openSeatPlanOrBestSeat({
      eventId: 5,
      performance: { ...performance, seatPlanActive },
      promotion: { id: 1 },
      quota: { id: -1 },
    });
    expect(navigated()).toEqual([page]);
    // The quota's id of -1 has to arrive as it is. `priceGroupId` is undefined here, which
    // `toEqual` treats like a missing key.
    expect(navigateForward.mock.calls[0][1]).toEqual({ queryParams: { promotionId: 1, quotaId: -1 } });
    // The failed question is reported once; an answer of either kind reports nothing.
    expect(info).toHaveBeenCalledTimes(typeof screenReader === 'boolean' ? 0 : 1);
  });

  it("offers the seats of a price group's quota, as all others cost the regular price", async () => {
    const priceListGroup = { id: 3, quotaId: 4 };
    await service.openSeatPlanOrBestSeat({ eventId: 5, performance, priceListGroup });
    // No quota was passed, so the 4 comes from the price group.
    expect(navigateForward.mock.calls[0][1]).toEqual({ queryParams: { priceGroupId: 3, quotaId: 4 } });
  });

  it('leads to the missing membership, or to the choice', () => {
    const open = { id: 3, label: '', activationPossible: true };
    const closed = { id: 4, label: '' };
    // One option that can be activated leads straight to its sign-up. One that can't, or two at
    // once, leads to the page with the options.
    for (const subscriptionOptions of [[open], [closed], [open, closed]]) {
      service.routeToSubscriptionSignUp({ subscriptionOptions, specialType: 'REQUIRED_SUBSCRIPTION', route });
    }
    expect(navigated()).toEqual([
      '../subscription-sign-up/3',
      '../subscription-options',
      '../subscription-options',
    ]);
    // The third call carries both options. `specialPresales` was left out by the caller and
    // arrives as an empty record.
    expect(navigateForward.mock.calls[2][1]).toEqual({
      relativeTo: route,
      state: {
        subscriptionOptions: [open, closed],
        specialType: 'REQUIRED_SUBSCRIPTION',
        specialPresales: {},
      },
    });
  });

  it('says when the presale starts', async () => {
    // Fixes the language of dates to British English, so the expected texts don't depend on the
    // machine.
    vi.stubGlobal('__localeId__', 'en-GB');
    TestBed.inject(TranslateService).setTranslation('en', {
      performance: { alert: { presaleInFuture: { text: 'Presale from {{date}}', at: 'at {{time}}' } } },
    });
    // This time has no offset and no zone is passed, so it is read and shown in the device's own
    // zone: 19:30 stays 19:30 wherever the test runs.
    await service.showPresalesAlert('2030-05-03T19:30:00');
    expect(create).toHaveBeenCalledWith({ subHeader: 'Presale from 3 May 2030 at 19:30', buttons: ['Ok'] });

    await service.showPresalesAlert('2030-05-03T19:30:00Z', false, 'Asia/Kathmandu');
    // 19:30 UTC plus 5:45 is 01:15 on the next day, so the date has to move along with the time.
    // With a zone given, the text also names it.
    const subHeader = 'Presale from 4 May 2030 at 01:15 GMT+5:45';
    expect(create).toHaveBeenLastCalledWith({ subHeader, buttons: ['Ok'] });
    vi.unstubAllGlobals();
  });

  it('asks for an event with everything that the query sets', () => {
    const query = {
      eventId: 5,
      performanceId: '7',
      basic: false,
      details: undefined,
      salesChannelKey: 'kwr',
    };
    service.fetchPerformance$(query).subscribe();
    // `basic=false` is sent although it is falsy, while the undefined `details` is left out. The
    // channel's own key `lk` wins over the `kwr` of the query.
    backend.expectOne(
      'https://api.example.test/rest/events/5?eventId=5&performanceId=7&basic=false&salesChannelKey=lk',
    );
  });

  it('changes a favourite in the store once the back end has, even if the answer gets lost', () => {
    const error = vi.fn();
    const eventItem = event();
    // Fails the change at network level, where the back end may or may not have carried it out.
    // The predicate sees `url` without its query.
    const lose = (change: string) =>
      backend
        .expectOne(({ url }) => url.endsWith(`/favourites/${change}/5`))
        .error(new ProgressEvent('lost'));
    // Answers the event request that follows a lost change, and so decides whether the change
    // counts as done.
    const find = (favorised: boolean) =>
      backend.expectOne(({ url }) => url.endsWith('/events/5')).flush({ ...eventItem, favorised });

    service.addFavourite(eventItem).subscribe({ error });
    lose('add');
    // The event is a favourite, so the lost addition counts as done and the store is told.
    find(true);
    expect(actions).toEqual([{ type: '[Favourites] Select', eventItem }]);

    service.removeFavorite(eventItem).subscribe({ error });
    expect(error).not.toHaveBeenCalled();
    lose('delete');
    // After a deletion the same answer means that nothing changed. The error reaches the
    // subscriber, and no second action joins the first.
    find(true);
    expect(actions).toHaveLength(1);
    expect(error).toHaveBeenCalledOnce();
  });
});
