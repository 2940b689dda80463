/*
 * Builds the set of actions for one list of messages, so that several lists can share the same
 * logic and still be told apart. The name becomes part of each type: with the name Messages, fetch
 * has the type [Messages] Fetch.
 */
import { createAction, props } from '@ngrx/store';
import type { EventId, EventItem, IsoDate, Message, MessageId, QueryResult } from '@app/core/records';

/** The actions of one list of messages; `name` stands in the brackets of their types. */
export function createMessageListActions<Name extends string>(name: Name) {
  // Each list needs a name of its own, as equal names give equal types, and a reducer would then
  // react to the actions of the other list. A successful fetch carries fromDate or pageIndex,
  // which tells newer messages from a page. As clicked and archived have the type true, these
  // actions can set the marks but not take them back.
  return {
    /** With `fromDate` only newer messages are fetched, else a page. */
    fetch: createAction(
      `[${name}] Fetch`,
      props<{ fromDate?: IsoDate; pageIndex?: number; pageSize?: number }>(),
    ),
    fetchSuccess: createAction(
      `[${name}] Fetch Success`,
      props<{ fromDate?: IsoDate; pageIndex?: number; result: QueryResult<Message> }>(),
    ),
    fetchError: createAction(`[${name}] Fetch Error`),

    countNew: createAction(`[${name}] Count New`),
    countNewSuccess: createAction(
      `[${name}] Count New Success`,
      props<{ result: Pick<QueryResult<Message>, 'resultsCount'> }>(),
    ),
    countNewError: createAction(`[${name}] Count New Error`),

    startPolling: createAction(`[${name}] Start Polling`),
    restartPolling: createAction(`[${name}] Restart Polling`),

    open: createAction(`[${name}] Open`, props<{ messageId: MessageId; clicked: true }>()),
    openSuccess: createAction(`[${name}] Open Success`, props<{ messageId: MessageId; result: Message }>()),
    openError: createAction(`[${name}] Open Error`, props<{ messageId: MessageId }>()),
    archive: createAction(`[${name}] Archive`, props<{ messageId: MessageId; archived: true }>()),
    archiveSuccess: createAction(
      `[${name}] Archive Success`,
      props<{ messageId: MessageId; result: Message }>(),
    ),
    archiveError: createAction(`[${name}] Archive Error`, props<{ messageId: MessageId }>()),

    fetchEvents: createAction(`[${name}] Fetch Events`, props<{ eventIds: EventId[] }>()),
    fetchEventsSuccess: createAction(`[${name}] Fetch Events Success`, props<{ events: EventItem[] }>()),

    refresh: createAction(`[${name}] Refresh`),
    loadMore: createAction(`[${name}] Load More`),
  };
}

/**
 * ReturnType fills in string for Name, so this type isn't tied to the name of one list.
 */
export type MessageListActions = ReturnType<typeof createMessageListActions>;
