/*
 * Checks how a list of messages takes in newer messages, further pages, updates of one message and
 * a restart. Each case begins with the same held state, messages 5 and 4 from page 1, and sends it
 * through a reducer made for MessagesActions. The subjects old and new show which copy of a
 * message has survived.
 */
import { describe, expect, it } from 'vitest';
import type { Message } from '@app/core/records';
import type { MessageListState } from './message-list.reducer';
import { createMessageListReducer, initialMessageListState } from './message-list.reducer';
import { MessagesActions } from './messages.actions';

const reduce = createMessageListReducer(MessagesActions);

const message = (id: number, subject = 'old', archived = false) => ({ id, subject, archived }) as Message;
/**
 * The total is given apart from the items, so a page can belong to a longer list.
 */
const page = (items: Message[], totalCount: number) => ({ items, resultsCount: items.length, totalCount });
const listed = ({ messages }: MessageListState) =>
  messages.valueSeq().map(({ id, subject }) => `${id} ${subject}`);

/**
 * Shared by all cases, so the reducer must not change it in place.
 */
const held = reduce(
  initialMessageListState,
  MessagesActions.fetchSuccess({ pageIndex: 1, result: page([message(5), message(4)], 9) }),
);

describe('the list of messages', () => {
  it('puts newer messages on top and leaves held ones as they are', () => {
    const state = reduce(
      held,
      MessagesActions.fetchSuccess({
        fromDate: '2030-01-01T00:00:00Z',
        result: page([message(7, 'new'), message(5, 'new')], 2),
      }),
    );

    // Message 5 comes again with a new subject, but the held copy wins in a fetch by date.
    expect([...listed(state)]).toEqual(['7 new', '5 old', '4 old']);
    // The total of 2 is less than the 3 messages now held, yet the list doesn't count as complete:
    // a fetch by date says nothing about older pages.
    expect(state).toMatchObject({ pageIndex: 1, fetchedAll: false, loaded: true, fetching: false });
  });

  it('appends a page and updates held messages in their place', () => {
    const state = reduce(
      held,
      MessagesActions.fetchSuccess({
        pageIndex: 2,
        result: page([message(3, 'new'), message(5, 'new'), message(2, 'new')], 4),
      }),
    );

    // Here the incoming copy of message 5 wins, but it stays in first place.
    expect([...listed(state)]).toEqual(['5 new', '4 old', '3 new', '2 new']);
    // Two held and three incoming messages, with 5 in both, make 4, which reaches the total.
    expect(state).toMatchObject({ pageIndex: 2, fetchedAll: true });
  });

  it('stays on its page when the next one is empty', () => {
    const state = reduce(held, MessagesActions.fetchSuccess({ pageIndex: 2, result: page([], 2) }));

    expect(state).toMatchObject({ pageIndex: 1, fetchedAll: true });
  });

  it('is complete although archived messages are no longer counted', () => {
    const archived = reduce(
      held,
      MessagesActions.archiveSuccess({ messageId: 5, result: message(5, 'old', true) }),
    );
    const state = reduce(
      archived,
      MessagesActions.fetchSuccess({ pageIndex: 0, result: page([message(4)], 1) }),
    );

    // Message 5 is archived but still held, so 2 messages stand against a total of 1. Testing the
    // two numbers for equality would never find this list complete.
    expect(state.messages.size).toBe(2);
    expect(state.fetchedAll).toBe(true);
  });

  it('keeps the text of a message whose update answers with the change alone', () => {
    // The answer has no subject. Putting it in place of the held message would lose the text, so
    // the two have to be merged.
    const result = { id: 5, clicked: true } as Message;
    const state = reduce(held, MessagesActions.openSuccess({ messageId: 5, result }));

    expect([...listed(state)]).toEqual(['5 old', '4 old']);
    expect(state.messages.get(5)?.clicked).toBe(true);
  });

  it('starts afresh after a sign-in', () => {
    const polling = reduce(held, MessagesActions.startPolling());

    expect(polling.polling).toBe(true);
    // Messages, page and the polling mark all go back to their initial values.
    expect(reduce(polling, MessagesActions.restartPolling())).toEqual(initialMessageListState);
  });
});
