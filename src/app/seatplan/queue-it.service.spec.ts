/*
 * Drives the waiting-room guard with reports that the tests send by hand, on a clock that the
 * tests move. Each visit through enter() subscribes to the guard and collects its answers, so an
 * empty list means that the user is still kept waiting. Event 5 is in the store with a waiting
 * room; event 6 isn't, which sends the guard through a fetch first. The passes that the service
 * remembers carry over from one visit to the next within a test.
 */
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { convertToParamMap } from '@angular/router';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { RUNTIME } from '@app/core/platform/runtime';
import type { WaitingRoomReport } from '@app/core/platform/waiting-room.port';
import { WaitingRoomPort } from '@app/core/platform/waiting-room.port';
import type { EventItem } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { EventsActions } from '@app/store/event-items/events.actions';
import { initAction } from '@app/store/init.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { QueueItService } from './queue-it.service';

const MINUTE = 60_000;
const queueItConfig = { enabled: true, customerId: 'c', waitingRoomId: 'spring', validityInMinutes: 15 };
const held = { id: 5, queueItConfig } as EventItem;

describe('QueueItService', () => {
  const runtime = { isNative: true, platform: 'ios', isTablet: false };
  const storage = { set: vi.fn(() => Promise.resolve()) };
  let reports: Subject<WaitingRoomReport>;
  let service: QueueItService;
  let store: Store;

  beforeEach(() => {
    // Date alone is faked, at minute 1,000, so real timers still run while a test waits.
    vi.useFakeTimers({ now: 1_000 * MINUTE, toFake: ['Date'] });
    runtime.isNative = true;
    storage.set.mockClear();
    reports = new Subject();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: { eventItems: { ...initialEventItemsState, events: Map([[held.id, held]]) } },
        }),
        { provide: RUNTIME, useValue: runtime },
        { provide: StorageService, useValue: storage },
        { provide: WaitingRoomPort, useValue: { isAvailable: () => true, run$: () => reports } },
      ],
    });
    // The service must exist before a test dispatches initAction, because its constructor
    // subscribes to that action.
    service = TestBed.inject(QueueItService);
    store = TestBed.inject<Store>(Store);
  });

  afterEach(() => vi.useRealTimers());

  const enter = (eventId = held.id) => {
    const route = { paramMap: convertToParamMap({ eventId: `${eventId}` }) } as ActivatedRouteSnapshot;
    const answers: boolean[] = [];
    service.canActivate(route).subscribe((answer) => answers.push(answer));
    return answers;
  };

  it('remembers a pass for as long as it is valid', () => {
    const answers = enter();
    reports.next({ State: 'Waiting' });
    expect(answers).toEqual([]);
    // The second half of q_a_b is cut off, so queueId is 'a'. The ts of 17 gives way to the
    // current time, and the key h is dropped.
    reports.next({ State: 'Passed', QueueITToken: 'e_spring~q_a_b~ts_17~ce_true~rt_queue~h_00' });
    expect(answers).toEqual([true]);
    expect(storage.set).toHaveBeenLastCalledWith('queueItStatev2', {
      spring: {
        state: 'Passed',
        waitingRoomId: 'spring',
        queueId: 'a',
        timestamp: Date.now(),
        cookieEnabled: true,
        redirectType: 'queue',
      },
    });

    // The pass lasts 15 minutes: after 14 the guard answers at once, after 16 it opens the room
    // again, which stays silent here.
    vi.advanceTimersByTime(14 * MINUTE);
    expect(enter()).toEqual([true]);
    vi.advanceTimersByTime(2 * MINUTE);
    expect(enter()).toEqual([]);
  });

  // At minute 1,000 a pass from 990 still holds until 1,005, one from 980 ended at 995, and one
  // without a queueId doesn't count.
  it.each([
    { pass: { queueId: 'a', timestamp: 990 * MINUTE }, needed: false },
    { pass: { queueId: 'a', timestamp: 980 * MINUTE }, needed: true },
    { pass: { state: 'Passed' }, needed: true },
  ])('takes back the pass $pass of an earlier run', ({ pass, needed }) => {
    store.dispatch(initAction({ queueItStatev2: { spring: pass } }));

    expect(service.checkIfNeedToOpenWaitingRoom(queueItConfig)).toBe(needed);
    expect(service.checkIfNeedToOpenWaitingRoom({ ...queueItConfig, enabled: false })).toBe(false);
  });

  it('lets everybody in when the room is switched off', () => {
    const answers = enter();
    reports.next({ State: 'Disabled' });
    expect(answers).toEqual([true]);
  });

  // Closing the room is the user's own doing and brings no toast; the other two reports do.
  it.each([
    { report: { State: 'CloseClicked' }, isExplained: false },
    { report: { State: 'Unavailable' }, isExplained: true },
    { report: { Error: true, Message: 'no connection' }, isExplained: true },
  ])('keeps the seats closed after $report, and says so: $isExplained', ({ report, isExplained }) => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const actions = recordActions();
    const answers = enter();
    reports.next(report);

    expect(answers).toEqual([false]);
    expect(actions).toEqual(isExplained ? [showToast('loading.failed')] : []);
  });

  it('fetches an event that the app does not hold, and stays closed when that fails', async () => {
    const dispatch = vi.spyOn(store, 'dispatch');
    const failed = enter(6);
    await waitUntil(() => dispatch.mock.calls.length);
    expect(dispatch.mock.calls[0][0]).toMatchObject({ queryData: { eventId: 6, salesChannelKey: 'lk' } });
    // The failure of event 7 must not end the wait for event 6.
    store.dispatch(EventsActions.fetchError({ eventId: 7 }));
    expect(failed).toEqual([]);
    store.dispatch(EventsActions.fetchError({ eventId: 6 }));
    await expect.poll(() => failed).toEqual([false]);

    // Without this, the calls of the first visit would satisfy the next wait before the second
    // fetch is dispatched.
    dispatch.mockClear();
    const found = enter(6);
    await waitUntil(() => dispatch.mock.calls.length);
    // The fetched event has no queueItConfig, so no room stands before its seats.
    store.dispatch(EventsActions.fetchSuccess({ eventItem: { id: 6 } as EventItem }));
    await expect.poll(() => found).toEqual([true]);
  });

  it('stays closed when the event never comes', async () => {
    // Timers are now faked too, so the two minutes below pass at once. No action answers the
    // fetch, so the guard has to give up by itself.
    vi.useFakeTimers();
    const dispatch = vi.spyOn(store, 'dispatch');
    const answers = enter(6);
    await waitUntil(() => dispatch.mock.calls.length);
    await vi.advanceTimersByTimeAsync(2 * MINUTE);
    expect(answers).toEqual([false]);
  });
});
