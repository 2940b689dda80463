/*
 * Tests the requests that PreOrderService sends for drawn seats, and the timers after which it
 * asks for an entry again. The requests are caught by Angular's HTTP testing backend. The timers
 * run on a fake clock that starts at 0, with a fixed random number, so the moment of each request
 * can be checked to the millisecond.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { OrderedMap } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { PreOrder } from '@app/core/records';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PreOrderService } from './pre-order.service';

let service: PreOrderService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideTestApp(), provideIonicAngular()] });
  service = TestBed.inject(PreOrderService);
});

it('takes the seats to the box office, and asks whether they can be paid', () => {
  const backend = TestBed.inject(HttpTestingController);
  const uri = 'https://api.example.test/rest/v2/reservation/performance';
  const type = 'application/vnd.zbq.performancereservation.v1+json';
  const seats = { id: 3, performanceId: 70 } as PreOrder['performanceReservation'];

  // Reserved twice on purpose: the seats are the same, but each call has to carry a uuid of its
  // own.
  service.reserve$(seats).subscribe();
  service.reserve$(seats).subscribe();
  const reserving = backend.match(`${uri}/reserve`).map(({ request }) => request);
  const bodies = reserving.map(({ body }) => body as { selected: unknown; uuid: string });
  expect(bodies[0].selected).toEqual(seats);
  expect(bodies[0].uuid).not.toBe(bodies[1].uuid);

  service.isBookable$({ performanceId: '70', reservationId: 3 }).subscribe();
  // Fails unless exactly one request went to this address, including the key of the sales channel.
  const { request } = backend.expectOne(`${uri}/70/isbookable/3?salesChannelKey=lk`);
  expect([reserving[0], request].map(({ headers }) => headers.get('Content-Type'))).toEqual([type, type]);
});

describe('looks at an entry again', () => {
  const MINUTE = 60_000;
  const HOUR = 60 * MINUTE;
  const at = (ms: number) => new Date(ms).toISOString();
  const mapOf = (preOrder: Partial<PreOrder>) => OrderedMap([[1, { id: 1, ...preOrder } as PreOrder]]);

  beforeEach(() => {
    vi.useFakeTimers({ now: 0 });
    // Vitest runs a function returned from beforeEach as the cleanup after each test.
    return () => vi.useRealTimers();
  });

  /** When the request comes, in milliseconds: with the least lateness, and with the most. */
  it.each([
    { what: 'after its deadline', dueAt: 30 * MINUTE, moments: [30 * MINUTE + 1000, 30 * MINUTE + 5000] },
    { what: 'after its draw', drawnAt: 2 * HOUR, moments: [2 * HOUR + 1000, 2 * HOUR + 5000] },
    { what: 'after a draw that has just begun', drawnAt: -10_000, moments: [9000, 5000] },
    { what: 'never, with a deadline that has passed', dueAt: -10_000 },
    { what: 'never, with a deadline on another day', dueAt: 12 * HOUR },
    { what: 'never, with a draw on another day', drawnAt: 12 * HOUR },
    { what: 'never, with a draw weeks ago', drawnAt: -600 * HOUR },
    { what: 'never, without a date' },
  ])('$what', ({ dueAt, drawnAt, moments }) => {
    // The service is late by (floor(random * 41) + 10) * 100 ms. A random 0 gives 1000 ms, and
    // 0.999 gives floor(40.959) + 10 = 50, thus 5000 ms. For a draw 10 seconds ago the distance
    // counts: |-10000 + 1000| = 9000 and |-10000 + 5000| = 5000, which is why its second moment is
    // the earlier one.
    for (const [index, luck] of [0, 0.999].entries()) {
      vi.spyOn(Math, 'random').mockReturnValue(luck);
      // The first round has moved the clock on, so the second has to set it back for the dates to
      // mean the same.
      vi.setSystemTime(0);
      const actions = recordActions();
      // Both lists are filled in each case. The entry without a date must not add a request of its
      // own.
      service.setPreOrderTriggers({
        activeSuccessfulPreOrders: mapOf({ paymentDueDate: dueAt === undefined ? undefined : at(dueAt) }),
        activeUpcomingPreOrders: mapOf({ processingDate: drawnAt === undefined ? undefined : at(drawnAt) }),
      });
      const moment = moments?.[index];
      // Stops one millisecond early to show that nothing has been sent yet. The next step adds the
      // missing millisecond.
      if (moment) vi.advanceTimersByTime(moment - 1);
      expect(actions).toEqual([]);
      // Where no request is expected, 20 hours go by, enough to pass the dates 12 hours ahead with
      // their lateness.
      vi.advanceTimersByTime(moment ? 1 : 20 * HOUR);
      expect(actions).toEqual(moment ? [PreOrdersActions.fetchPreOrder({ id: 1 })] : []);
    }
  });

  it('only as long as it is listed', () => {
    const actions = recordActions();
    service.setPreOrderTriggers({ activeUpcomingPreOrders: mapOf({ processingDate: at(HOUR) }) });
    // A call without entries cancels the timers of the call before. Two hours then pass the draw
    // and the greatest lateness.
    service.setPreOrderTriggers({});
    vi.advanceTimersByTime(2 * HOUR);
    expect(actions).toEqual([]);
  });
});
