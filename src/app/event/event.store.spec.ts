/*
 * Tests the store behind an event page against a real app store and a fake HTTP back end: which
 * requests it sends, which event and date it settles on, when it counts a view, and how it books.
 * Each test calls start() with the route parameters, takes the pending requests with waiting() and
 * replies with answer(). What the store did is then read from its signals, the recorded actions
 * and the mocked navigation.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { EventService } from '@app/catalogue/event.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, Package, Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PackageActions } from '@app/store/package/package.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventStore } from './event.store';

/**
 * Has no eventDetails, like an event known only from a list. Tests spread further fields over it
 * to imitate a full answer.
 */
const event = (id: number) =>
  ({
    id,
    basicEventInfo: { id, name: `Event ${id}`, partnerId: 101, eventState: 'ACTIVE', seatState: 'ENOUGH' },
  }) as EventItem;
const date = { id: '45' } as Performance;

describe('EventStore', () => {
  const getTop = vi.fn<() => Promise<HTMLIonModalElement | undefined>>();
  const navigateForward = vi.fn<() => Promise<boolean>>();

  // Builds the whole setting for one test. Providers have to be complete before the first inject,
  // and recording starts before the EventStore exists, so that nothing it dispatches on creation
  // is missed.
  function start(params: Record<string, string> = { eventId: '1' }) {
    const route = { snapshot: { paramMap: convertToParamMap(params) } };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        EventStore,
        { provide: ActivatedRoute, useValue: route },
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { getPrefix: () => '../../' } },
        { provide: ModalController, useValue: { getTop } },
      ],
    });
    const actions = recordActions();
    const appStore = TestBed.inject<Store>(Store);
    const store = TestBed.inject(EventStore);
    // Runs the pending effects, so that the first request is out when start() returns.
    TestBed.tick();
    // Matching takes requests out of the controller, so each call of waiting() returns only what
    // was sent since the last one. A test that needs a request later has to keep it.
    const http = TestBed.inject(HttpTestingController);
    /** The requests that still wait for an answer. */
    const waiting = () => http.match(() => true).filter(({ cancelled }) => !cancelled);
    // Answers the first request of the list. The tick lets effects react to the new state, and the
    // awaited promise gives way to work queued as a microtask, such as the continuation after
    // getTop.
    const answer = async ([request]: TestRequest[], ...[body]: (EventItem | null)[]) => {
      request.flush(body);
      TestBed.tick();
      await Promise.resolve();
    };
    return { actions, appStore, store, route, waiting, answer };
  }

  // By default no modal is open and navigation succeeds; a test overrides this before it calls
  // start().
  beforeEach(() => {
    getTop.mockResolvedValue(undefined);
    navigateForward.mockResolvedValue(true);
  });

  it('shows what a list knows, and asks for the rest', async () => {
    const { actions, appStore, store, waiting, answer } = start({ eventId: '1', performanceId: '45' });
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(1) }));
    expect(store.eventItem()).toMatchObject(event(1));
    // Clears the array in place, as the recorder goes on adding to this same one.
    actions.length = 0;

    const requests = waiting();
    expect(requests.map(({ request }) => request.url)).toEqual(['https://api.example.test/rest/events/1']);
    expect(requests[0].request.params.get('performanceId')).toBe('45');
    expect(requests[0].request.params.get('includeHiddenPromotions')).toBe('true');

    const eventItem = { ...event(1), eventDetails: { address: 'Platz 1' } };
    await answer(requests, eventItem);
    expect(store.eventItem()).toMatchObject(eventItem);
    // The comparison covers the whole list, so it also fixes the order and rules out further
    // actions.
    expect(actions).toEqual([
      { type: '[Events] Fetch Single Performance Success', eventItem, performanceId: '45' },
      { type: '[Monitoring] Check Partner Status', partnerIds: [101] },
      { type: '[Tracking] Show Event', eventItem, performanceId: '45' },
    ]);
  });

  it('keeps to its date, whichever others are shown elsewhere', async () => {
    const { appStore, store, waiting, answer } = start({ eventId: '1', performanceId: '46' });
    const dates = ['45', '46', '47'].map((id) => ({ id }) as Performance);
    // The same event with another of its dates selected: at(1) selects 46 and at(2) selects 47.
    const at = (index: number) => ({
      ...event(1),
      relevantPerformances: dates,
      selectedPerformance: dates[index],
    });
    await answer(waiting(), at(1));

    // Stands for another page that loads the same event at date 47. The shared entry changes, but
    // this store was opened for 46 and must stay there.
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: at(2) }));
    expect(store.eventItem()?.selectedPerformance?.id).toBe('46');
  });

  it('takes the date that the back end has chosen when its address names none', async () => {
    const { store, waiting, answer } = start();
    const dates = ['45', '46'].map((id) => ({ id }) as Performance);
    await answer(waiting(), { ...event(1), relevantPerformances: dates, selectedPerformance: dates[1] });
    expect(store.eventItem()?.selectedPerformance?.id).toBe('46');
    // Adopting the date from the answer must not itself cause another request.
    expect(waiting()).toEqual([]);
  });

  it('moves on to the next date when its own is over after an absence', async () => {
    const { appStore, store, waiting, answer } = start();
    const [over, next] = ['2026-01-01', '2999-01-01'].map((date) => ({ id: date, date }) as Performance);
    await answer(waiting(), { ...event(1), selectedPerformance: over });
    expect(store.eventItem()?.selectedPerformance).toEqual(over);

    appStore.dispatch(NativeShellActions.renewLists());
    const requests = waiting();
    // Asking for the past date again would bring it back, so the renewal leaves the parameter out
    // and lets the back end choose.
    expect(requests[0].request.params.has('performanceId')).toBe(false);
    await answer(requests, { ...event(1), relevantPerformances: [next], selectedPerformance: next });
    expect(store.eventItem()?.selectedPerformance).toEqual(next);
  });

  it('does not count as a view what only accompanies another page in a modal', async () => {
    // A modal on top means that the user is looking at something else, so the event is loaded but
    // not tracked.
    getTop.mockResolvedValue(document.createElement('ion-modal'));
    const { actions, waiting, answer } = start();

    await answer(waiting(), event(1));

    expect(actions.map(({ type }) => type)).not.toContain('[Tracking] Show Event');
  });

  it('counts one view, however often the event is fetched', async () => {
    const { actions, appStore, waiting, answer } = start();

    // The page asked for event 1 and gets 2, which leads to a second request, for 2. With one more
    // for each of the two renewals that makes four successful fetches, but a single view.
    await answer(waiting(), event(2));
    await answer(waiting(), event(2));
    for (const renewal of [AuthActions.resetAfterAuth(), NativeShellActions.renewLists()]) {
      appStore.dispatch(renewal);
      await answer(waiting(), event(2));
    }

    expect(actions.filter(({ type }) => type === '[Events] Fetch Single Performance Success')).toHaveLength(
      4,
    );
    expect(actions.filter(({ type }) => type === '[Tracking] Show Event')).toHaveLength(1);
  });

  it('moves on to the event that the back end answers instead, but not in circles', async () => {
    const { store, waiting, answer } = start();

    await answer(waiting(), event(2));
    expect(store.eventId()).toBe(2);
    const again = waiting();
    expect(again.map(({ request }) => request.url)).toEqual(['https://api.example.test/rest/events/2']);

    // Event 2 is answered with 1 again. Following that would go on forever, so the store stays
    // with event 2, which it has from the first answer, and sends nothing more.
    await answer(again, event(1));
    expect(store.eventItem()).toMatchObject(event(2));
    expect(waiting()).toEqual([]);
  });

  it('asks anew for a member, and drops what was on its way', () => {
    const { appStore, store, waiting } = start();
    const [forVisitor] = waiting();

    // The answer may differ for a member, so the request made for the visitor is cancelled instead
    // of being left to arrive late. The change of event below does the same to the member's
    // request.
    appStore.dispatch(AuthActions.resetAfterAuth());
    expect(forVisitor.cancelled).toBe(true);
    const [forMember] = waiting();

    store.updateEventId(2);
    TestBed.tick();
    expect(forMember.cancelled).toBe(true);
    expect(waiting()).toHaveLength(1);
  });

  it.each([
    { what: 'a lost network', fail: (request: TestRequest) => request.error(new ProgressEvent('offline')) },
    { what: 'an empty answer', fail: (request: TestRequest) => request.flush(null) },
  ])('can try again after $what', async ({ fail }) => {
    const { store, waiting, answer } = start();

    // An empty body arrives as a successful response, yet it has to count as failed just like a
    // network error.
    fail(waiting()[0]);
    expect(store.request()).toBe('failed');

    store.fetchEventItem();
    expect(store.request()).toBe('running');
    await answer(waiting(), event(1));
    expect(store.request()).toBe('answered');
  });

  it('asks for nothing where the address has no usable id', () => {
    const { store, waiting } = start({ eventId: 'tosca' });
    // The id is not a number, so even an explicit fetch must send nothing.
    store.fetchEventItem();
    expect(waiting()).toEqual([]);
  });

  describe('books', () => {
    async function startWithEvent() {
      const page = start();
      const check = vi.spyOn(TestBed.inject(EventService), 'notBookableEventActions');
      // Booking before the event has arrived must have no effect, so the check is not even
      // reached.
      page.store.book({ performance: date });
      expect(check).not.toHaveBeenCalled();
      await page.answer(page.waiting(), event(1));
      return { ...page, check };
    }

    it('once, however often the button is tapped', async () => {
      const { store, route, check } = await startWithEvent();
      // Keeps the check pending, so that the second tap falls into the time when the first is
      // still being handled.
      let finishCheck!: (mayBook: boolean) => void;
      check.mockReturnValueOnce(new Promise((resolve) => (finishCheck = resolve)));

      store.book({ performance: date });
      store.book({ performance: date });
      expect(check).toHaveBeenCalledExactlyOnceWith(store.eventItem(), date, route);
      finishCheck(true);

      // Navigation follows only after the check has resolved, hence the polling.
      await expect.poll(() => navigateForward.mock.calls).toHaveLength(1);
      expect(navigateForward).toHaveBeenCalledExactlyOnceWith(['../../', 'booking', 1, '45'], {
        relativeTo: route,
        queryParams: { fromEventPage: true },
      });
    });

    it('after a check that has failed, or has led elsewhere', async () => {
      const { store, check } = await startWithEvent();
      // The single answers are used up in order: an error, then false, then true. Every later call
      // falls back to false, so navigation can happen only once. It also shows that a failed or
      // refused check does not block the next tap.
      check.mockResolvedValue(false).mockRejectedValueOnce(new Error()).mockResolvedValueOnce(false);
      check.mockResolvedValueOnce(true);

      // Each poll taps again until one attempt gets through. No performance is given, so the
      // expected path ends with the event id.
      await expect.poll(() => (store.book({}), navigateForward.mock.calls)).toHaveLength(1);
      expect(navigateForward.mock.lastCall).toMatchObject([['../../', 'booking', 1], {}]);
    });
  });

  it('names the button after the package, once there is one', () => {
    const { appStore, store, waiting } = start({ eventId: '1', packageId: '3' });
    const label = () => [store.bookingButton().primaryLabel, store.bookingButton().disabled];

    // The request for the event comes first and the one for the package second.
    const [, request] = waiting().map(({ request }) => request);
    expect(request.urlWithParams).toBe(
      'https://api.example.test/rest/package/3?includeEvents=true&includePackageItemEvents=false&validAppVersion=true&salesChannelKey=lk',
    );
    // The label goes through three stages: neither event nor package known, the event alone, and
    // finally the package, whose state then decides both the text and whether the button is
    // disabled.
    expect(label()).toEqual(['package.performance.button.footer', false]);
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(1) }));
    expect(label()).toEqual(['button.select-date', false]);
    const pkg = { id: 3, type: 'FIX', status: 'UNAVAILABLE' } as Package;
    appStore.dispatch(PackageActions.fetchSuccess({ packages: [pkg] }));
    expect(label()).toEqual(['package.info.button.footer.sold-out', true]);
  });

  it('says that a package is on sale as soon as it is', async () => {
    // The clock has to be faked before start(), so that the store reads this time and its timers
    // can be advanced. It is 12:00 and the sale begins at 12:05; moving on by six minutes to 12:06
    // passes the start without any new data or action.
    vi.useFakeTimers({ now: Date.parse('2030-05-03T12:00:00Z') });
    // Registered right away, so that real timers return even if an expectation fails.
    onTestFinished(() => void vi.useRealTimers());
    const { appStore, store } = start({ eventId: '1', packageId: '3' });
    const pkg = { id: 3, type: 'FIX', presalesStart: '2030-05-03T12:05:00Z' } as Package;
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: event(1) }));
    appStore.dispatch(PackageActions.fetchSuccess({ packages: [pkg] }));
    expect(store.bookingButton().primaryLabel).toBe('performance.not-bookable.presale-in-future');

    await vi.advanceTimersByTimeAsync(6 * 60_000);
    expect(store.bookingButton().primaryLabel).toBe('package.info.button.footer.fix');
  });

  it('offers no date without an event', () => {
    const { store } = start();
    expect(store.bookingButton()).toEqual({
      primaryLabel: 'performance.not-bookable.no-performance',
      disabled: true,
    });
  });
});
