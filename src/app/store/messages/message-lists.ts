/*
 * Ties each inbox list to its selectors, its actions and the message types that belong in it. Code
 * that is handed a list name can thus work on either list without a branch of its own.
 */
import { MessageType } from '@app/core/records';
import { RecommendationsActions } from '../recommendations/recommendations.actions';
import type { MessageListActions } from './message-list.actions';
import { MessagesActions } from './messages.actions';
import { messageSelectors, recommendationSelectors } from './messages.selectors';

export type MessageListName = 'messages' | 'recommendations';

/** What belongs to a list of the inbox. */
export type MessageList = typeof messageSelectors & {
  actions: MessageListActions;
  /** The kinds of messages in the list. */
  types: readonly MessageType[];
};

/**
 * The Record type demands an entry for each name, so a list added to MessageListName does not
 * compile until it is described here.
 */
export const messageLists: Record<MessageListName, MessageList> = {
  messages: {
    ...messageSelectors,
    actions: MessagesActions,
    types: [MessageType.Service, MessageType.Support, MessageType.Operational],
  },
  recommendations: {
    ...recommendationSelectors,
    actions: RecommendationsActions,
    types: [MessageType.Marketing],
  },
};
