/*
 * Binds the shared list reducer to MessagesActions, which makes it respond to those actions alone.
 */
import { createMessageListReducer } from './message-list.reducer';
import { MessagesActions } from './messages.actions';

export const messagesReducer = createMessageListReducer(MessagesActions);
