/*
 * Tests the way from a tap to the dispatched hooks action, with the overlay and the alerts mocked
 * and the clock faked. Each test calls open to set up the function and a first reservation, taps
 * with goOn, lets time go by with pass, and then checks the recorded actions or the mocks.
 * askForPrice puts the store into fetching, and answerWith ends that.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { beforeEach, expect, it, vi } from 'vitest';
import { BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { EventItem, PerformanceReservationState, SeatReservation } from '@app/core/records';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { injectContinueWithReservation } from './continue-with-reservation';

const performanceId = '7';
const eventItem = { id: 5 } as EventItem;
const hooks = PerformanceReservationActions.continueWithReservationHooks({ performanceId, eventItem });

const overlay = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
const alerts = { show: vi.fn(() => Promise.resolve()) };
/** Lets promises and the fake clock go on. */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  // The mocks are shared by the whole module, so without this toHaveBeenCalledOnce would also
  // count calls from earlier tests.
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: LoadingProvider, useValue: overlay },
      { provide: AlertService, useValue: alerts },
    ],
  });
});

/**
 * Recording begins after the first answer, so that fetchSuccess stays out of the list and a test
 * can compare it with [hooks] alone.
 */
function open(...seats: string[]) {
  const goOn = TestBed.runInInjectionContext(() =>
    injectContinueWithReservation({ performanceId, eventItem: signal(eventItem), noTickets: 'no' }),
  );
  answerWith(...seats);
  return { goOn: () => void goOn(), actions: recordActions() };
}

/**
 * Without ids the selected reservation exists but has no seats, which leads to the alert; with no
 * reservation at all the code would return silently.
 */
function answerWith(...seats: string[]) {
  const seatReservations = List(seats.map((externalId) => ({ externalId }) as SeatReservation));
  const performanceReservation = { selected: { seatReservations } } as PerformanceReservationState;
  TestBed.inject<Store>(Store).dispatch(
    PerformanceReservationActions.fetchSuccess({
      performanceId,
      performanceReservation,
      checkForAlternatives: false,
    }),
  );
}

const askForPrice = () =>
  TestBed.inject<Store>(Store).dispatch(PerformanceReservationActions.fetch({ performanceId }));

it('leads on once, however often it is tapped, and leaves the overlay up', async () => {
  const { goOn, actions } = open('a');
  goOn();
  // Comes while the first tap still waits for present(), so exhaustMap drops it.
  goOn();
  await pass();
  expect(actions).toEqual([hooks]);
  expect(overlay.dismiss).not.toHaveBeenCalled();
});

it('asks for a seat first', async () => {
  const { goOn, actions } = open();
  goOn();
  await pass();
  expect(actions).toEqual([]);
  expect(overlay.dismiss).toHaveBeenCalled();
  expect(alerts.show).toHaveBeenCalledWith({ header: 'no.title', message: 'no.message', buttons: ['OK'] });
});

it('waits for the price that is being worked out', async () => {
  const { goOn, actions } = open('a');
  askForPrice();
  goOn();
  await pass(1000);
  expect(actions).not.toContainEqual(hooks);

  answerWith('a');
  await pass();
  expect(actions).toContainEqual(hooks);
});

it('frees the screen when the price never comes, and for the next try', async () => {
  const { goOn, actions } = open('a');
  askForPrice();
  goOn();
  // The limit is BOX_OFFICE_TIMEOUT_MS plus 5000 ms, so after one such span the wait still runs;
  // the second carries the clock past it.
  await pass(BOX_OFFICE_TIMEOUT_MS);
  expect(overlay.dismiss, 'the box office may still answer').not.toHaveBeenCalled();
  await pass(BOX_OFFICE_TIMEOUT_MS);
  expect(overlay.dismiss).toHaveBeenCalledOnce();
  expect(actions.at(-1)?.type).toBe('[Toast] Show');

  answerWith('a');
  // The timeout is caught inside exhaustMap, so the outer stream lives on and takes this tap.
  goOn();
  await pass();
  expect(actions.at(-1)).toEqual(hooks);
});

it('leaves those alone who go to another page meanwhile', async () => {
  const { goOn, actions } = open('a');
  askForPrice();
  goOn();
  await pass();
  // NavigationStart ends the wait through takeUntil, and that unsubscribing dismisses the overlay;
  // the later answer finds nobody listening.
  void TestBed.inject(Router).navigateByUrl('/');
  await pass();
  expect(overlay.dismiss).toHaveBeenCalledOnce();

  answerWith('a');
  await pass();
  expect(actions).not.toContainEqual(hooks);
});

it('takes the overlay along when the page goes during the checks before the cart', async () => {
  const { goOn, actions } = open('a');
  goOn();
  await pass();
  expect(actions).toEqual([hooks]);
  expect(overlay.dismiss).not.toHaveBeenCalled();
  // Destroys the injector, which runs the onDestroy callback; the stream itself has already
  // completed by then.
  TestBed.resetTestingModule();
  expect(overlay.dismiss).toHaveBeenCalled();
});
