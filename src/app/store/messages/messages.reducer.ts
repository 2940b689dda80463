import { createMessageListReducer } from './message-list.reducer';
import { MessagesActions } from './messages.actions';

export type { MessageListState } from './message-list.reducer';

export const messagesReducer = createMessageListReducer(MessagesActions);
