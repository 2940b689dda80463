/*
 * Turns the actions of the two inbox lists into requests, and the answers into further actions.
 * Refreshing, loading more and polling request nothing themselves: they emit fetch and countNew,
 * whose effects call the service. A message that was opened or archived successfully leads back to
 * countNew. The action restartPolling, sent at a sign-in, ends the polling and the requests under
 * way and then starts the polling anew.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable, OperatorFunction } from 'rxjs';
import {
  catchError,
  EMPTY,
  filter,
  interval,
  map,
  mergeMap,
  of,
  raceWith,
  shareReplay,
  startWith,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import { whenDownloadsRest } from '@app/core/streams';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { injectRead } from '@app/store/inject-read';
import type { MessageList } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';
import { toUtc } from '@app/store/messages/to-utc';
import { showToast } from '@app/store/overlays/toast.actions';

/**
 * The time between two polls of a list. The first one doesn't wait for it.
 */
const POLL_MS = 30_000;

const { messages, recommendations } = messageLists;

/** The inbox has two lists, and each effect exists once for either. */
@Injectable()
export class MessagesEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  /**
   * The dynamic import lets the bundler keep the service in a chunk of its own. Effects therefore
   * get it through an observable and switch from there to the request.
   */
  private readonly messageService$ = injectOnDemand(
    async () => (await import('./message.service')).MessageService,
  );
  private readonly messageEvents$ = injectOnDemand(
    async () => (await import('./message-events.service')).MessageEventsService,
  );
  /** The first page needs the network more urgently than the inbox, but nobody signs in before it is there. */
  private readonly firstPageIsThere$ = whenDownloadsRest().pipe(
    raceWith(this.actions$.pipe(ofType(messages.actions.restartPolling))),
    take(1),
    shareReplay(1),
  );

  /**
   * Fields are initialised from top to bottom, and the methods called here read the injected ones
   * at once. Those have to stay above the effects.
   */
  readonly fetchMessages$ = this.fetch(messages);
  readonly fetchRecommendations$ = this.fetch(recommendations);

  readonly refreshMessages$ = this.refresh(messages);
  readonly refreshRecommendations$ = this.refresh(recommendations);

  readonly loadMoreMessages$ = this.loadMore(messages);
  readonly loadMoreRecommendations$ = this.loadMore(recommendations);

  readonly countNewMessages$ = this.countNew(messages);
  readonly countNewRecommendations$ = this.countNew(recommendations);

  readonly startPollingMessages$ = this.startPolling(messages);
  readonly startPollingRecommendations$ = this.startPolling(recommendations);

  readonly restartPollingMessages$ = this.restartPolling(messages);
  readonly restartPollingRecommendations$ = this.restartPolling(recommendations);

  readonly openMessage$ = this.open(messages);
  readonly openRecommendation$ = this.open(recommendations);

  readonly countNewAfterOpenMessage$ = this.countNewAfter(messages.actions.openSuccess, messages);
  readonly countNewAfterOpenRecommendation$ = this.countNewAfter(
    recommendations.actions.openSuccess,
    recommendations,
  );

  readonly archiveMessage$ = this.archive(messages);
  readonly archiveRecommendation$ = this.archive(recommendations);

  readonly archiveSuccessMessage$ = this.countNewAfter(messages.actions.archiveSuccess, messages);
  readonly archiveSuccessRecommendation$ = this.countNewAfter(
    recommendations.actions.archiveSuccess,
    recommendations,
  );

  readonly fetchEventsMessage$ = this.fetchEvents(messages);
  readonly fetchEventsRecommendation$ = this.fetchEvents(recommendations);

  /**
   * A date takes precedence over a page, and the service gets one or the other. Both go into
   * fetchSuccess, where pageIndex is undefined after a fetch by date. With mergeMap a poll and the
   * next page can be under way together without cancelling each other. The error is caught inside
   * it, so a failed request ends its own stream and the effect goes on listening.
   */
  private fetch(list: MessageList) {
    const { actions, types } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.fetch),
        mergeMap(({ fromDate, pageIndex, pageSize }) =>
          this.messageService$.pipe(
            switchMap((service) =>
              service.fetchMessages$({ ...(fromDate ? { fromDate } : { pageIndex, pageSize }), types }),
            ),
            map((result) => actions.fetchSuccess({ fromDate, pageIndex, result })),
            this.orFail(list, () => of(actions.fetchError())),
          ),
        ),
      ),
    );
  }

  /**
   * The newest message is looked up when the action arrives, so messages that came in since the
   * last poll count.
   */
  private refresh(list: MessageList) {
    return createEffect(() =>
      this.actions$.pipe(
        ofType(list.actions.refresh),
        mergeMap(() => [this.fetchNewer(list), list.actions.countNew()]),
      ),
    );
  }

  private loadMore({ actions, selectNextPage, selectPagination }: MessageList) {
    // Signals, read inside map: each loadMore gets the next page as of that moment, not as of the
    // creation of the effect.
    const pageIndex = this.store.selectSignal(selectNextPage);
    const pagination = this.store.selectSignal(selectPagination);
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.loadMore),
        map(() => actions.fetch({ pageIndex: pageIndex(), pageSize: pagination().pageSize })),
      ),
    );
  }

  /**
   * A failure is reported as countNewError and shows no toast, as nobody may have asked for the
   * count: polling does so too.
   */
  private countNew(list: MessageList) {
    const { actions, types } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.countNew),
        mergeMap(() =>
          this.messageService$.pipe(
            switchMap((service) => service.countNewMessages$({ types })),
            map((result) => actions.countNewSuccess({ result })),
            this.orFail(list, () => of(actions.countNewError())),
          ),
        ),
      ),
    );
  }

  /**
   * With switchMap a further start replaces the running interval instead of adding one. As
   * firstPageIsThere$ replays its value, a start after the first wait goes ahead at once. Polls
   * then come at 0, 30 and 60 seconds, thanks to startWith. The end at a restart sits inside
   * switchMap: on the outside it would finish the effect itself, and the startPolling that follows
   * would find nobody listening.
   */
  private startPolling(list: MessageList) {
    const { actions } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.startPolling),
        switchMap(() =>
          this.firstPageIsThere$.pipe(
            switchMap(() => interval(POLL_MS).pipe(startWith(0))),
            mergeMap(() => [actions.countNew(), this.fetchNewer(list)]),
            this.untilRestart(list),
          ),
        ),
      ),
    );
  }

  /** The reducer has emptied the list by now, so everything is fetched anew. */
  private restartPolling({ actions }: MessageList) {
    // The old interval ends through untilRestart, so this has nothing to stop and just asks for a
    // new one.
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.restartPolling),
        map(() => actions.startPolling()),
      ),
    );
  }

  /**
   * Sends an update for an unread message of the list. One that is read already, or that the list
   * doesn't have, is passed over.
   */
  private open(list: MessageList) {
    const { actions, selectOne } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.open),
        filter(({ messageId }) => {
          // Effects see an action after the reducers. A reducer that set clicked on open, before
          // the answer, would make this filter drop the update.
          const message = this.read(selectOne(messageId));
          return !!message && !message.clicked;
        }),
        mergeMap(({ messageId, clicked }) =>
          this.messageService$.pipe(
            switchMap((service) => service.updateMessage$({ messageId, clicked })),
            map((result) => actions.openSuccess({ messageId, result })),
            this.orFail(list, () => of(actions.openError({ messageId }))),
          ),
        ),
      ),
    );
  }

  /**
   * Unlike open this doesn't look at the state, so each action sends an update. A failure yields
   * two actions: archiveError for the list and a toast for the customer.
   */
  private archive(list: MessageList) {
    const { actions } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.archive),
        mergeMap(({ messageId, archived }) =>
          this.messageService$.pipe(
            switchMap((service) => service.updateMessage$({ messageId, archived })),
            map((result) => actions.archiveSuccess({ messageId, result })),
            this.orFail(list, () =>
              of(actions.archiveError({ messageId }), showToast('generic.error.message')),
            ),
          ),
        ),
      ),
    );
  }

  /**
   * Waits for the success action, because the number comes from the back end, which must know of
   * the change before it counts.
   */
  private countNewAfter(success: ActionCreator, { actions }: MessageList) {
    return createEffect(() =>
      this.actions$.pipe(
        ofType(success),
        map(() => actions.countNew()),
      ),
    );
  }

  /**
   * Events are an extra to a message, so a failure stays silent: EMPTY completes without an
   * action.
   */
  private fetchEvents(list: MessageList) {
    const { actions } = list;
    return createEffect(() =>
      this.actions$.pipe(
        ofType(actions.fetchEvents),
        mergeMap(({ eventIds }) =>
          this.messageEvents$.pipe(
            switchMap((service) => service.fetch$(eventIds)),
            map((events) => actions.fetchEventsSuccess({ events })),
            this.orFail(list, () => EMPTY),
          ),
        ),
      ),
    );
  }

  /**
   * What has been sent since the newest message in the list, or the first page of an empty one. The newest comes along: another
   * may have been sent in the same second, and the list takes none twice.
   */
  private fetchNewer({ actions, selectListed, selectPagination }: MessageList): Action {
    // Relies on the list being sorted with the newest first. A message of 2024-05-01T10:00:00
    // gives the date 2024-05-01T10:00:00.000Z. An empty list gives undefined, and with it page 0.
    const newest = this.read(selectListed).first();
    const { pageSize } = this.read(selectPagination);
    const fromDate = newest && toUtc(newest.dateSent);
    return actions.fetch(fromDate ? { fromDate } : { pageIndex: 0, pageSize });
  }

  /** An answer for the visitor who has signed in meanwhile is dropped. */
  private orFail<T extends Action, E extends Action>(
    list: MessageList,
    fail: () => Observable<E>,
  ): OperatorFunction<T, T | E> {
    // The restart comes after catchError, so it silences the failure as well as the answer. No
    // action at all follows then, and whoever waits for one needs a time limit.
    return (answer$) => answer$.pipe(catchError(fail), this.untilRestart(list));
  }

  /**
   * Belongs at the end of an inner pipe. Operators behind it, such as mergeMap, could still emit
   * after the restart. Unsubscribing also cancels an HTTP request that is under way.
   */
  private untilRestart<T>({ actions }: MessageList) {
    return takeUntil<T>(this.actions$.pipe(ofType(actions.restartPolling)));
  }
}
