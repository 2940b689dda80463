/*
 * Drives BestSeatPage from outside: the tests dispatch what the back end would bring about, answer
 * the request for the event by hand, and look at the recorded actions and the drawn elements. The
 * function open builds the page and returns the handles for all this. The function loaded boils
 * the recorded actions down to quota ids, so [71, 71] means that prices and a reservation were
 * asked for with quota 71. Nothing is loaded before there is a session, so every test dispatches
 * one.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List, Map } from 'immutable';
import { BehaviorSubject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import type {
  EventItem,
  PerformanceReservation,
  PerformanceReservationState,
  PriceGroup,
  Quota,
  SeatReservation,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CartActions } from '@app/store/cart/cart.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { initialRegionsState } from '@app/store/regions/regions.reducer';
import { provideTestApp, recordActions } from '@testing/app';
import { BestSeatPage } from './best-seat.page';

const [eventId, performanceId] = [5, '7'];
const goBack = vi.fn();

/**
 * The limit of two tickets per order is what the last test runs into.
 */
const event = {
  id: eventId,
  basicEventInfo: { id: eventId, name: 'Carmen' },
  additionalEventInfo: { partnerInformation: { maxTicketsPerOrder: 2 } },
  relevantPerformances: [{ id: performanceId, date: '2040-05-03T19:30:00Z' }],
} as unknown as EventItem;
/**
 * Each call builds new objects, so a test may change a price without touching those of another.
 */
const groupOf = (id: number, quotaId?: number) =>
  ({
    id,
    quotaId,
    groupName: 'Regular',
    defaultPriceGroup: true,
    ticketPrices: [
      { ticketPriceId: id, ticketCategoryId: 3, ticketCategory: 'Stalls', price: 58, currency: 'EUR' },
    ],
  }) as PriceGroup;

/**
 * The actions in before are dispatched ahead of the recording and of the page. They make up the
 * state that the page finds, and don't appear among the actions that a test checks.
 */
async function open({
  events = [event],
  query = {},
  before = [],
}: { events?: EventItem[]; query?: object; before?: Action[] } = {}) {
  // The mock is shared by all tests, so calls of an earlier one have to be forgotten.
  goBack.mockClear();
  // The page gets the current query as soon as it subscribes. A later link moves only this stream,
  // while the snapshot keeps the query that the page was opened with.
  const queryParamMap = new BehaviorSubject(convertToParamMap(query));
  const snapshot = {
    paramMap: convertToParamMap({ eventId, performanceId }),
    queryParamMap: queryParamMap.value,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: {
          eventItems: { ...initialEventItemsState, events: Map(events.map((item) => [item.id, item])) },
          regions: { ...initialRegionsState, selectedRegion: { id: 1, label: '' } },
        },
      }),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: { snapshot, queryParamMap } },
      { provide: RouterService, useValue: { goBack } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  for (const action of before) store.dispatch(action);
  const actions = recordActions();
  const fixture = TestBed.createComponent(BestSeatPage);
  const host = fixture.nativeElement as HTMLElement;
  document.body.append(host);
  await fixture.whenStable();

  // Waits once, after the last action, so the view is looked at only when all of them have been
  // taken in.
  const dispatch = async (...happening: Action[]) => {
    for (const action of happening) store.dispatch(action);
    await fixture.whenStable();
  };
  return {
    host,
    actions,
    dispatch,
    /** Ionic keeps the page, as its date stays the same. */
    follow: async (link: object) => {
      queryParamMap.next(convertToParamMap(link));
      await fixture.whenStable();
    },
    addButtons: () => [...host.querySelectorAll<HTMLElement>('qz-best-seat-price-item ion-button')],
    state: () => host.querySelector('qz-content-state')?.textContent.trim(),
    answer: async (respond: (request: TestRequest) => void) => {
      // expectOne throws unless exactly one such request is waiting, so each answer also checks
      // that the page has asked once.
      respond(TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/events/5')));
      await fixture.whenStable();
    },
    retry: async () => {
      host.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
      await fixture.whenStable();
    },
  };
}

/**
 * Its arrival is what counts as a session here, even with no cookies in it.
 */
const session = CookiesActions.setCookies({ cookies: {} });
/**
 * Stands for the whole reservation and not for an addition: the seats given here replace those
 * before. Without arguments it is an empty reservation.
 */
const reservationArrives = (...seats: SeatReservation[]) =>
  PerformanceReservationActions.fetchSuccess({
    performanceId,
    performanceReservation: {
      selected: { seatReservations: List(seats) },
      alternatives: List<PerformanceReservation>(),
    } as PerformanceReservationState,
    checkForAlternatives: true,
  });
/**
 * One group is for everybody and one belongs to quota 71. Without a selected quota, only the first
 * gets a button.
 */
const pricesArrive = PricesActions.fetchSuccess({
  performanceId,
  ticketpriceGroups: [groupOf(1), groupOf(71, 71)],
});
/**
 * Keeps the order of the loads but doesn't tell prices from reservations. Other actions are left
 * out, also when they carry a quota id.
 */
const loaded = (actions: Action[]) =>
  actions.flatMap((action) =>
    'quotaId' in action &&
    [PricesActions.fetch.type, PerformanceReservationActions.fetch.type].includes(action.type as never)
      ? [action.quotaId]
      : [],
  );

it('loads prices and a reservation once there is a session, and again for another quota', async () => {
  const { actions, dispatch, addButtons } = await open();
  expect(loaded(actions)).toEqual([]);
  await dispatch(session);
  expect(loaded(actions)).toEqual([NO_QUOTA, NO_QUOTA]);

  await dispatch(pricesArrive, reservationArrives());
  // Polled, because Ionic renders the inner button in its own time, which whenStable doesn't
  // cover. The label begins with the bare translation key.
  await expect
    .poll(() => addButtons().map(({ shadowRoot }) => shadowRoot?.querySelector('button')?.ariaLabel))
    .toEqual(['button.add, Stalls, Regular, €58']);

  // Emptied in place, as the recorder goes on writing into this same array.
  actions.length = 0;
  await dispatch(QuotaActions.select({ eventId, performanceId, quotaId: 71 }));
  expect(loaded(actions)).toEqual([71, 71]);
});

it('adds no ticket to the seats of the plan that it was opened from', async () => {
  const seat = { externalId: '1-1-1' } as SeatReservation;
  // The store already holds a seat from the plan when the page opens. Prices alone therefore must
  // not bring up the buttons: a ticket added now would join that seat.
  const { dispatch, addButtons, state } = await open({ before: [reservationArrives(seat)] });
  await dispatch(session);
  await dispatch(pricesArrive);
  expect(addButtons()).toHaveLength(0);
  await dispatch(PerformanceReservationActions.fetchError({ performanceId, error: null }));
  expect(state()).toContain('loading.failed');
  // Only a reservation that arrives after the page was opened makes the buttons appear, even after
  // a failure.
  await dispatch(reservationArrives());
  expect(addButtons()).toHaveLength(1);
});

it('checks the quota of its address before it loads anything', async () => {
  const { actions, dispatch } = await open({ query: { quotaId: '71' } });
  await dispatch(session);
  // The address holds the quota as text, and the check has to carry it as a number.
  const check = { quotaId: 71, eventId, performanceId };
  expect(actions).toContainEqual(QuotaActions.checkEligibility({ ...check, fetchQuotas: true }));
  expect(loaded(actions)).toEqual([]);

  // The loads wait for the quota to be confirmed and selected, and then ask for 71 straight away,
  // with no load for NO_QUOTA before.
  await dispatch(QuotaActions.checkEligibilitySuccess({ ...check, quotas: [] }), QuotaActions.select(check));
  expect(loaded(actions)).toEqual([71, 71]);
});

it('sells regular tickets to those who may not have the quota of its address', async () => {
  const { actions, dispatch, addButtons } = await open({ query: { quotaId: '71', priceGroupId: '71' } });
  await dispatch(session);
  await dispatch(QuotaActions.checkEligibilityError({ performanceId }));
  await dispatch(pricesArrive, reservationArrives());
  addButtons()[0].click();
  // The address named 71 for both the quota and the price group. After the refusal neither may end
  // up in the cart, so the ticket has price group 1 and no quota.
  expect(actions).toContainEqual(
    expect.objectContaining({ type: CartActions.addFromBestseat.type, priceGroupId: 1, quotaId: NO_QUOTA }),
  );
});

it('brings its own tickets back, also when the box office has refused another quota', async () => {
  // The seat '1-1-1' comes from the plan that the page was opened from, and '0' is a ticket that
  // was added here.
  const [ofPlanBelow, own] = ['1-1-1', '0'].map((externalId) => ({ externalId }) as SeatReservation);
  const { actions, dispatch } = await open({
    query: { quotaId: '71' },
    before: [reservationArrives(ofPlanBelow)],
  });
  const select = (quotaId: number) => dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
  // Lists each reservation that was sent off for a price. This includes those that the test
  // dispatches itself.
  const broughtBack = () =>
    actions
      .filter((action) => action.type === PerformanceReservationActions.simulatePrice.type)
      .map((action) => 'performanceReservation' in action && action.performanceReservation);
  await dispatch(session);
  await dispatch(
    QuotaActions.checkEligibilitySuccess({ eventId, performanceId, quotaId: 71, quotas: [] }),
    QuotaActions.select({ eventId, performanceId, quotaId: 71 }),
  );
  // The store still holds only the seat of the plan, which isn't the page's to bring back.
  await select(NO_QUOTA);
  expect(broughtBack()).toEqual([]);

  // Now the page has a reservation of its own, and then a change puts ticket '0' into it while no
  // quota is selected.
  await dispatch(
    reservationArrives(),
    PerformanceReservationActions.simulatePrice({
      performanceId,
      performanceReservation: { seatReservations: List([own]) } as PerformanceReservation,
      checkForAlternatives: true,
      uuid: 'of the last change',
    }),
  );
  // The simulatePrice above came from the test and would otherwise be counted as tickets brought
  // back.
  actions.length = 0;
  await select(71);
  // The failed reservation for quota 71 must not wipe out what is remembered for the time without
  // a quota.
  await dispatch(PerformanceReservationActions.fetchError({ performanceId, error: null }));
  await select(NO_QUOTA);
  expect(broughtBack()).toEqual([{ seatReservations: List([own]) }]);
});

it('keeps tickets of which the back end has yet to hear', async () => {
  const { actions, dispatch } = await open();
  await dispatch(session);
  await dispatch(
    PerformanceReservationActions.simulatePrice({
      performanceId,
      performanceReservation: { quotaId: 71, seatReservations: List() } as unknown as PerformanceReservation,
      checkForAlternatives: true,
      uuid: 'of the last change',
    }),
    QuotaActions.select({ eventId, performanceId, quotaId: 71 }),
  );
  // There is a single 71 where other switches give two, so one of the loads is left out. A
  // reservation from the back end would not yet contain the tickets that are still on their way.
  expect(loaded(actions)).toEqual([NO_QUOTA, NO_QUOTA, 71]);
});

it('shows the quota that a link to the same date asks for', async () => {
  const { actions, dispatch, follow } = await open();
  await dispatch(session);
  await follow({ quotaId: '71' });
  const check = { quotaId: 71, eventId, performanceId };
  // The new quota is checked first, just as if the page had been opened with it.
  expect(actions.at(-1)).toEqual(QuotaActions.checkEligibility({ ...check, fetchQuotas: true }));

  await dispatch(QuotaActions.checkEligibilitySuccess({ ...check, quotas: [] }), QuotaActions.select(check));
  // The link without a quota leads back to regular tickets. Both loads follow although the test
  // answers no further check.
  await follow({});
  expect(loaded(actions)).toEqual([NO_QUOTA, NO_QUOTA, 71, 71, NO_QUOTA, NO_QUOTA]);
});

it('fetches a performance that no list has brought, and tries again when that fails', async () => {
  // The store knows no event, so the page has to ask for it before it can load anything else.
  const { actions, dispatch, answer, state, retry } = await open({ events: [] });
  await dispatch(session);
  // A broken connection says nothing about whether the performance exists. The page therefore
  // offers another try and doesn't lead back.
  await answer((request) => request.error(new ProgressEvent('offline')));
  expect(state()).toContain('loading.failed');

  await retry();
  await answer((request) => request.flush(event));
  expect(loaded(actions)).toEqual([NO_QUOTA, NO_QUOTA]);
  expect(goBack).not.toHaveBeenCalled();
});

it.each([
  {
    answers: 'the event without it',
    respond: (request: TestRequest) => request.flush({ ...event, relevantPerformances: [] }),
  },
  {
    answers: 'no event',
    // A 404 is an answer, unlike a lost connection, so it leads back and offers no other try.
    respond: (request: TestRequest) => request.flush(null, { status: 404, statusText: 'Not Found' }),
  },
])('leads back from an unknown performance when the back end answers $answers', async ({ respond }) => {
  const { dispatch, answer } = await open({ events: [] });
  await dispatch(session);
  await answer(respond);
  // The path is built from the ids in the address, event 5 and performance 7, as there is no event
  // to take them from.
  expect(goBack).toHaveBeenCalledExactlyOnceWith(null, 'app/home/performances/5/7');
});

// In each case one half arrives and the other fails, so neither may be enough by itself.
it.each([
  { what: 'prices', arrival: reservationArrives(), failure: PricesActions.fetchError({ performanceId }) },
  {
    what: 'a reservation',
    arrival: pricesArrive,
    failure: PerformanceReservationActions.fetchError({ performanceId, error: null }),
  },
])('offers another try without $what', async ({ arrival, failure }) => {
  const { actions, dispatch, state, retry } = await open();
  await dispatch(session);
  await dispatch(arrival, failure);
  expect(state()).toContain('loading.failed');
  actions.length = 0;
  await retry();
  // Another try loads both, also the half that had already arrived.
  expect(loaded(actions)).toEqual([NO_QUOTA, NO_QUOTA]);
});

it('offers other seats when the last one goes, or the user may not book from the quota', async () => {
  // A group of its own, as groupOf builds a new one, so the prices in pricesArrive stay available.
  const soldOut = groupOf(1);
  soldOut.ticketPrices[0].seatState = 'FULL';
  // The label lies two levels deep, as Angular's HTTP errors hold the body of the answer in their
  // error field.
  const refusal = (errorStatusLabel: string) =>
    PerformanceReservationActions.fetchError({ performanceId, error: { error: { errorStatusLabel } } });
  const { host, actions, dispatch, state } = await open();
  await dispatch(session);
  await dispatch(pricesArrive, reservationArrives());
  expect(state()).toBeUndefined();

  actions.length = 0;
  await dispatch(refusal('NOTENOUGHSEATS'));
  // The refusal alone doesn't mark anything as sold out. It leads to one new load, which the test
  // answers with prices that say so.
  expect(loaded(actions)).toEqual([NO_QUOTA]);
  const prices = { performanceId, quotaId: NO_QUOTA, ticketpriceGroups: [soldOut] };
  await dispatch(PricesActions.fetchSuccess(prices));
  expect(state()).toContain('generic.error.SEATPLANFULL');

  const quotas = [{ id: 71, label: 'Members' }] as Quota[];
  // Once other quotas are known, the message changes and a button leads to them.
  await dispatch(QuotaActions.fetchSuccess({ eventId, performanceId, quotas }));
  expect(state()).toContain('quotas.sold-out');
  expect(host.querySelector('qz-quota-switcher button')?.textContent.trim()).toBe('Members');

  await dispatch(QuotaActions.select({ eventId, performanceId, quotaId: 71 }));
  // Being denied the selected quota gives it up again, so the user isn't stuck with seats that
  // can't be booked.
  await dispatch(refusal('ACCESS_DENIED'));
  expect(actions).toContainEqual(QuotaActions.resetSelectedQuota({ performanceId }));
});

it('gives new tickets other ids than those of an earlier visit', async () => {
  const { actions, dispatch, addButtons } = await open();
  await dispatch(session);
  const held = ['0', '1'].map((externalId) => ({ externalId, ticketCategoryId: 3 }) as SeatReservation);
  // Only ticket '0' is still held from earlier, so counting has to go on at '1'. A second '0'
  // would stand for the ticket that is already there.
  await dispatch(pricesArrive, reservationArrives(...held.slice(0, 1)));
  addButtons()[0].click();
  expect(actions).toContainEqual(
    expect.objectContaining({ type: CartActions.addFromBestseat.type, sequentialSeatId: '1' }),
  );
});

it('adds as many tickets as the organiser allows, and never gives an id twice', async () => {
  const { actions, dispatch, addButtons } = await open();
  await dispatch(session);
  await dispatch(pricesArrive, reservationArrives());
  const ids = () =>
    actions.flatMap((action) => (CartActions.addFromBestseat.type === action.type ? [action] : []));
  const tickets = ['0', '1'].map((externalId) => ({ externalId, ticketCategoryId: 3 }) as SeatReservation);
  const [add] = addButtons();

  add.click();
  await dispatch(reservationArrives(tickets[0]));
  add.click();
  await dispatch(reservationArrives(...tickets));
  // Two tickets are held and two are allowed, so the third tap adds none and ends in a toast.
  add.click();
  expect(ids()).toHaveLength(2);
  expect(actions.at(-1)!.type).toBe(ToastActions.create.type);

  // Ticket '1' is gone from the reservation, which makes room for another. The next one is still
  // '2', because an id that was given once isn't used again.
  await dispatch(reservationArrives(tickets[0]));
  add.click();
  expect(ids()).toMatchObject(
    ['0', '1', '2'].map((sequentialSeatId) => ({
      sequentialSeatId,
      performanceId,
      ticketCategoryId: 3,
      priceGroupId: 1,
      quotaId: NO_QUOTA,
    })),
  );
});
