/*
 * Decides whether a user may go on to the seats, and runs a waiting room first when no valid pass
 * is at hand. canActivate finds the room's settings in the store or fetches the event,
 * retrieveQueueItResult$ checks the remembered passes, and enqueue$ runs the room if that check
 * asks for it. Reports go into one map by waiting room, which the check reads on the next visit.
 * The map is filled from storage by the first initAction and written back after each report. A
 * failure on this way counts as not let in.
 */
import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, last, map, of, switchMap, take, takeWhile, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RUNTIME } from '@app/core/platform/runtime';
import type { WaitingRoomOptions, WaitingRoomReport } from '@app/core/platform/waiting-room.port';
import { WaitingRoomPort } from '@app/core/platform/waiting-room.port';
import type { EventId, QueueItConfig, QueueItState } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { initAction } from '@app/store/init.actions';
import { injectAsk } from '@app/store/inject-ask';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { convertResultToState, isLetIn } from './queue-it-state';

const MINUTE = 60_000;
/**
 * A run ends with one of these states or with an error; any other, such as 'Waiting', leaves it
 * open. Just the first two let the user in.
 */
const LAST_STATES = ['Passed', 'Disabled', 'Unavailable', 'CloseClicked'];

/**
 * Virtual waiting rooms: one may stand before the whole app, and one before the seats of an event. Browsers have none,
 * so there everybody passes.
 */
@Injectable({ providedIn: 'root' })
export class QueueItService implements CanActivate {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly ask = injectAsk();
  private readonly storage = inject(StorageService);
  private readonly waitingRoom = inject(WaitingRoomPort);
  private readonly runtime = inject(RUNTIME);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /**
   * Keyed by waiting room and not by event, so events that share a room share its pass.
   */
  private queueItStatesByWaitingRoomId: Record<string, QueueItState | undefined> = {};

  constructor() {
    // Just the first initAction counts: a later one would replace the passes gained since then.
    this.actions$.pipe(ofType(initAction), take(1)).subscribe((stored) => {
      const states = stored[StorageKey.KEY_QUEUEIT_STATE] as Record<string, QueueItState> | undefined;
      this.queueItStatesByWaitingRoomId = states ?? {};
    });
  }

  /** Guards the choice of seats. Says so when they are out of reach, unless the user has closed the waiting room. */
  canActivate(route: ActivatedRouteSnapshot): Observable<boolean> {
    // last() holds the answer back until the room has ended, so reports on the way decide nothing.
    // A fetch that throws, or a stream that ends empty, becomes an empty report, which isn't let
    // in and brings the toast.
    return this.getQueueItConfig$(Number(route.paramMap.get('eventId'))).pipe(
      switchMap((queueItConfig) => this.retrieveQueueItResult$(queueItConfig)),
      last(),
      catchError(() => of<WaitingRoomReport>({})),
      map((report) => {
        if (!isLetIn(report) && report.State !== 'CloseClicked') {
          this.store.dispatch(showToast('loading.failed'));
        }
        return isLetIn(report);
      }),
    );
  }

  /** Leads through the waiting room if need be. */
  retrieveQueueItResult$(queueItConfig?: QueueItConfig): Observable<WaitingRoomReport> {
    // This report isn't remembered, so using a pass doesn't prolong it.
    if (!queueItConfig || !this.checkIfNeedToOpenWaitingRoom(queueItConfig)) return of({ State: 'Passed' });
    const { customerId, waitingRoomId, layoutName } = queueItConfig;
    return this.enqueue$({ customerId, waitingRoomId, layoutName });
  }

  checkIfNeedToOpenWaitingRoom(queueItConfig?: QueueItConfig): boolean {
    if (!this.runtime.isNative || !queueItConfig?.enabled) return false;
    const { waitingRoomId, validityInMinutes } = queueItConfig;
    const { queueId, timestamp } = this.queueItStatesByWaitingRoomId[waitingRoomId] ?? {};
    // With a validity of 15, a pass received at minute 990 holds up to and including minute 1,005.
    return !queueId || !timestamp || timestamp + validityInMinutes * MINUTE < Date.now();
  }

  /** Events that the app doesn't hold yet are fetched. */
  getQueueItConfig$(eventId: EventId): Observable<QueueItConfig | undefined> {
    // A held event without settings yields undefined, which later lets the user pass.
    const held = this.read(EventItemsSelectors.selectEventItem(eventId));
    return held ? of(held.queueItConfig) : defer(() => this.fetchQueueItConfig(eventId));
  }

  /** Runs a waiting room to its end and remembers what it reports. */
  enqueue$(options: WaitingRoomOptions): Observable<WaitingRoomReport> {
    if (!this.runtime.isNative) return of({ State: 'Passed', QueueITToken: null });
    if (!this.waitingRoom.isAvailable()) return of({ State: 'Unavailable' });
    // Each report is remembered before takeWhile looks at it. The true at the end lets the closing
    // report through as well; without it, last() in canActivate would see an earlier report or
    // none.
    return this.waitingRoom.run$({ clearCache: false, ...options }).pipe(
      tap((report) => this.remember(options.waitingRoomId, report)),
      takeWhile((report) => !report.Error && !LAST_STATES.includes(report.State ?? ''), true),
    );
  }

  resetQueue(): void {
    // An order uses up no pass: each lasts as long as its waiting room says.
  }

  private async fetchQueueItConfig(eventId: EventId): Promise<QueueItConfig | undefined> {
    // The query helpers import Luxon, so they stay out of the first script.
    const { singlePerformanceQuery } = await import('@app/core/records/helpers/queries');
    const saleschannel = this.saleschannelConfig().SALESCHANNEL;
    // Other events may be fetched meanwhile, so the answer must bear this id: a failure in
    // eventId, a success in formerId if it has one, else in eventItem.id.
    const answer = await this.ask(
      EventsActions.fetch({ queryData: singlePerformanceQuery({ eventId, saleschannel }) }),
      [EventsActions.fetchSuccess, EventsActions.fetchError],
      (action) =>
        eventId === ('eventItem' in action ? (action.formerId ?? action.eventItem.id) : action.eventId),
    );
    // A missing answer ends here too, and canActivate turns the error into a refusal.
    if (answer?.type !== EventsActions.fetchSuccess.type) throw new Error('Event could not be fetched');
    return answer.eventItem.queueItConfig;
  }

  private remember(waitingRoomId: string, report: WaitingRoomReport): void {
    if (report.Error) console.warn(`Errored out: ${report.Message}`);
    // The report replaces the room's whole entry, so one without a token leaves no pass behind.
    this.queueItStatesByWaitingRoomId = {
      ...this.queueItStatesByWaitingRoomId,
      [waitingRoomId]: convertResultToState(report),
    };
    // Nothing waits for the write, as the checks read the map in memory.
    void this.storage.set(StorageKey.KEY_QUEUEIT_STATE, this.queueItStatesByWaitingRoomId);
  }
}
