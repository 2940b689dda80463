/*
 * Checks the selectors on a hand-made state in which message 3 is archived and a recommendation
 * has the same id. This shows both that archiving only hides a message and that the two slices are
 * read apart.
 */
import { Map, OrderedMap } from 'immutable';
import { expect, it } from 'vitest';
import type { EventItem, Message } from '@app/core/records';
import { initialEventItemsState } from '../event-items/event-items.reducer';
import { initialMessageListState } from './message-list.reducer';
import { MessagesSelectors } from './messages.selectors';

/**
 * The cast lets a test name just the fields that matter to it; the id is needed as the key.
 */
const listOf = (...messages: (Pick<Message, 'id'> & Partial<Message>)[]) => ({
  ...initialMessageListState,
  messages: OrderedMap(messages.map((message) => [message.id, message as Message])),
});

it('hides archived messages from the list but still opens them', () => {
  const event = { id: 50 } as EventItem;
  const state = {
    eventItems: { ...initialEventItemsState, events: Map([[50, event]]) },
    messages: listOf(
      { id: 9 },
      { id: 3, archived: true, embeddedEvents: [{ eventId: 50 }, { eventId: 51 }] },
      { id: 4 },
    ),
    recommendations: listOf({ id: 3, subject: 'For you' }),
  };

  expect([...MessagesSelectors.selectMessages(state).keys()]).toEqual([9, 4]);
  expect(MessagesSelectors.selectMessage(3)(state)?.archived).toBe(true);
  // Message 3 also embeds event 51, which the store does not hold, so 50 alone comes out.
  expect(MessagesSelectors.selectMessageEvents(3)(state).toArray()).toEqual([[50, event]]);

  expect([...MessagesSelectors.selectRecommendations(state).keys()]).toEqual([3]);
  expect(MessagesSelectors.selectRecommendation(3)(state)?.subject).toBe('For you');
  // No recommendation has the id 8: the missing message matches no event, and the result is empty
  // rather than an error.
  expect(MessagesSelectors.selectRecommendationEvents(8)(state).isEmpty()).toBe(true);
});
