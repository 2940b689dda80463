/*
 * Plays one visit to a seat plan through the real store, effects and SVG component, with a fake
 * HTTP backend. Taps go in as DOM clicks and come out as markers in the drawing, as seats in the
 * store and as seats in the requests, and all three are compared. The steps build on one another:
 * each request has to be answered before the next part of the page can appear.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { expect, it, vi } from 'vitest';
import type {
  EventItem,
  PerformanceReservationResponse,
  PerformanceReservationState,
  Seat,
  Seatplan,
  SeatReservation,
} from '@app/core/records';
import { createUuid } from '@app/core/records';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { CartEffects } from './cart.effects';
import { PerformanceReservationEffects } from './performance-reservation.effects';
import { SeatplanSvgComponent } from './seatplan-svg/seatplan-svg.component';
import { SeatplanEffects } from './seatplan.effects';

const ids = { eventId: 5, performanceId: '7' };

/**
 * The smallest page that can carry the plan. It feeds drawing and seats from the store, and
 * answers `svgInitialized` with the action that sets the plan up.
 */
@Component({
  imports: [SeatplanSvgComponent],
  template: `<qz-seatplan-svg [svg]="svg()" [seatReservations]="seats()" (svgInitialized)="setUp()" />`,
})
class PlanPage {
  private readonly store = inject(Store);
  protected readonly svg = this.store.selectSignal(SeatplanSelectors.selectSVG);
  protected readonly seats = this.store.selectSignal(
    PerformanceReservationSelectors.selectSeatReservations('7'),
  );
  protected setUp(): void {
    this.store.dispatch(SeatplanActions.setupSVG(ids));
  }
}

/**
 * The letter gives the position: 'a' lies at x = 97 and 'd' at x = 100, inside the view box of 200
 * by 100.
 */
const seat = (id: string, status = 'FREE') =>
  ({
    id,
    sectorId: 3,
    status,
    posX: id.charCodeAt(0),
    posY: 50,
    priceGroupId: 1,
    ticketCategoryId: 2,
  }) as Seat;
/**
 * Each letter in `taken` marks one seat as occupied: `plan('bd')` leaves a and c free.
 */
const plan = (taken = '') =>
  ({
    backgroundSVG: '<svg viewBox="0 0 200 100"></svg>',
    radius: 3,
    xOffset: 0,
    yOffset: 0,
    seatPlanType: 'SIMPLE',
    seats: [...'abcd'].map((id) => seat(id, taken.includes(id) ? 'OCCUPIED' : 'FREE')),
  }) as Seatplan;
/**
 * Belongs to ticket category 2, the one that the seats above carry.
 */
const ticketPrices = [{ ticketCategoryId: 2, price: 20, currency: 'EUR' }];

it('marks taps at once, prices them together, ignores outdated answers, and loses only the seat that is gone', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: {
          eventItems: {
            ...initialEventItemsState,
            events: Map([[5, { id: 5, relevantPerformances: [{ id: '7' }] } as EventItem]]),
          },
        },
        effects: [SeatplanEffects, CartEffects, PerformanceReservationEffects],
      }),
      provideIonicAngular({ animated: false }),
    ],
  });
  const store = TestBed.inject<Store>(Store);
  const backend = TestBed.inject(HttpTestingController);
  // `match` takes what it finds out of the open requests, so a second call for the same address
  // waits for a new request.
  const call = (path: string) => waitUntil(() => backend.match(({ url }) => url.endsWith(path))[0]);
  const answer = (seats: string, price?: number): PerformanceReservationResponse => ({
    selected: {
      eventId: 5,
      performanceId: 7,
      seatReservations: [...seats].map((externalId) => ({ externalId }) as SeatReservation),
      executedPriceBrutto: price,
    },
    alternatives: [],
  });

  const fixture = TestBed.createComponent(PlanPage);
  store.dispatch(SeatplanActions.enableEffects());
  store.dispatch(SeatplanActions.initialize(ids));
  (await call('/clientpricelist/7')).flush({ items: [{ id: 1, defaultPriceGroup: true, ticketPrices }] });
  (await call('/v2/reservation/performance/7')).flush(answer(''));
  (await call('/seatplan/new/7')).flush(plan());
  await waitUntil(() => document.getElementById('seat_a'));

  const tap = (id: string) =>
    document.getElementById(`seat_${id}`)?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  // Seat ids are one letter long, so the last character of a marker's id names its seat. The
  // letters come in document order.
  const marked = () =>
    [...document.querySelectorAll('[id^=miniticket_seat_]')].map((marker) => marker.id.at(-1)).join('');
  const reservation = () =>
    store.selectSignal(PerformanceReservationSelectors.selectReservationByPerformanceId('7'))()!;
  const seatsOf = (state: unknown) =>
    [...(state as PerformanceReservationState).selected!.seatReservations]
      .map(({ externalId }) => externalId)
      .join('');

  // The first mark is awaited on the real clock, before the timers are frozen.
  tap('a');
  await expect.poll(marked).toBe('a');
  // Just timers and the date are faked. Microtasks go on, so promises still settle.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  tap('b');
  fixture.detectChanges();
  expect(marked()).toBe('ab');
  // The wait of 1000 ms starts again with each tap. 900 ms after b comes c, and another 900 ms
  // later nothing has been sent although b is 1800 ms old. The last 100 ms complete the wait after
  // c, and one request carries all three.
  vi.advanceTimersByTime(900);
  tap('c');
  vi.advanceTimersByTime(900);
  backend.expectNone(({ url }) => url.endsWith('/simulateprice'));
  vi.advanceTimersByTime(100);
  const priced = await call('/simulateprice');
  expect(seatsOf(priced.request.body)).toBe('abc');

  // The reservation gets a uuid of its own, which makes the price request that is still open
  // outdated.
  const uuid = createUuid();
  store.dispatch(
    PerformanceReservationActions.reserve({
      performanceId: '7',
      performanceReservation: reservation().selected!,
      checkForAlternatives: false,
      isBookable: true,
      uuid,
    }),
  );
  const { uuid: outdated } = priced.request.body as PerformanceReservationState;
  // This answer carries the old uuid and knows seat a alone. If it were accepted, b and c would be
  // lost.
  priced.flush({ ...answer('a', 1), uuid: outdated });
  expect(seatsOf(reservation())).toBe('abc');

  vi.advanceTimersByTime(1000);
  const reserved = await call('/reserve');
  reserved.flush({ errorStatusLabel: 'SEATNOTAVAILABLE' }, { status: 400, statusText: 'refused' });
  vi.useRealTimers();
  // The refusal doesn't say which seat is gone, so the plan is fetched again. Now b and d are
  // occupied: b leaves the choice, d was not in it, and a and c remain.
  (await call('/seatplan/new/7')).flush(plan('bd'));
  await expect.poll(marked).toBe('ac');
  expect(seatsOf(reservation())).toBe('ac');
  // The total has changed with the lost seat, so a new price is asked for the two that are left.
  expect(seatsOf((await call('/simulateprice')).request.body)).toBe('ac');
});
