import { createReducer, on } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import type { Message, MessageId } from '@app/core/records';
import type { MessageListActions } from './message-list.actions';

type Messages = OrderedMap<MessageId, Message>;

export interface MessageListState {
  polling: boolean;
  /** A fetch, or the opening or archiving of a message, is under way. */
  fetching: boolean;
  /** The last fetch, opening or archiving of a message has succeeded. */
  loaded: boolean;
  /** In display order. */
  messages: Messages;
  pageIndex: number;
  pageSize: number;
  /** The list holds every message that the back end counts. */
  fetchedAll: boolean;
  countNew: number;
  fetchingCountNew: boolean;
  loadedCountNew: boolean;
}

export const initialMessageListState: MessageListState = {
  polling: false,
  fetching: false,
  loaded: false,
  messages: OrderedMap(),
  pageIndex: 0,
  pageSize: 20,
  fetchedAll: false,
  countNew: 0,
  fetchingCountNew: false,
  loadedCountNew: false,
};

export function createMessageListReducer(actions: MessageListActions) {
  return createReducer(
    initialMessageListState,
    on(actions.fetch, actions.open, actions.archive, (state) => ({
      ...state,
      fetching: true,
      loaded: false,
    })),
    on(actions.fetchError, actions.openError, actions.archiveError, (state) => ({
      ...state,
      fetching: false,
      loaded: false,
    })),
    on(actions.fetchSuccess, (state, { fromDate, pageIndex = state.pageIndex, result }) => {
      const answered = { ...state, fetching: false, loaded: true };
      if (fromDate) {
        return { ...answered, messages: withNewer(state.messages, result.items) };
      }
      const messages = withPage(state.messages, result.items);
      return {
        ...answered,
        messages,
        pageIndex: result.resultsCount === 0 ? state.pageIndex : pageIndex,
        fetchedAll: countListed(messages) === result.totalCount,
      };
    }),
    on(actions.openSuccess, actions.archiveSuccess, (state, { messageId, result }) => ({
      ...state,
      fetching: false,
      loaded: true,
      // Some answers tell no more than what has changed.
      messages: state.messages.update(messageId, (held) => ({ ...held, ...result })),
    })),

    on(actions.countNew, (state) => ({ ...state, fetchingCountNew: true, loadedCountNew: false })),
    on(actions.countNewSuccess, (state, { result }) => ({
      ...state,
      fetchingCountNew: false,
      loadedCountNew: true,
      countNew: result.resultsCount,
    })),
    on(actions.countNewError, (state) => ({ ...state, fetchingCountNew: false, loadedCountNew: false })),

    on(actions.startPolling, (state) => ({ ...state, polling: true })),
    on(actions.restartPolling, () => initialMessageListState),
  );
}

/** Newer messages go to the top. One that is held already stays as it is: it may have been opened meanwhile. */
function withNewer(held: Messages, newer: Message[]): Messages {
  return byId(newer).merge(held);
}

/** A page goes to the end and brings the messages that are held already up to date. */
function withPage(held: Messages, page: Message[]): Messages {
  return held.merge(byId(page));
}

/** Archived messages stay in the slice for their open page, but the back end no longer counts them. */
function countListed(messages: Messages): number {
  return messages.count(({ archived }) => !archived);
}

function byId(messages: Message[]): Messages {
  return OrderedMap(messages.map((message) => [message.id, message]));
}
