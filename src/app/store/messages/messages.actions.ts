/*
 * Builds the list actions of the messages slice with the shared factory, under the label
 * 'Messages'.
 */
import { createMessageListActions } from './message-list.actions';

export const MessagesActions = createMessageListActions('Messages');
