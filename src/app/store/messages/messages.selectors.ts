import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { MessageId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import { EventItemsSelectors } from '../event-items/event-items.selectors';
import type { MessageListState } from './message-list.reducer';

const messages = messageListSelectors('messages');
const recommendations = messageListSelectors('recommendations');

export const MessagesSelectors = {
  selectMessages: messages.selectListed,
  selectCountNewMessages: messages.selectCountNew,
  selectMessagesPagination: messages.selectPagination,
  selectFetchedAllMessages: messages.selectFetchedAll,
  selectMessage: messages.selectOne,
  selectMessageEvents: messages.selectEventsOfOne,

  selectRecommendations: recommendations.selectListed,
  selectCountNewRecommendations: recommendations.selectCountNew,
  selectRecommendationsPagination: recommendations.selectPagination,
  selectFetchedAllRecommendations: recommendations.selectFetchedAll,
  selectRecommendation: recommendations.selectOne,
  selectRecommendationEvents: recommendations.selectEventsOfOne,
};

function messageListSelectors(slice: 'messages' | 'recommendations') {
  const selectState = createFeatureSelector<MessageListState>(slice);
  const selectAll = createSelector(selectState, (state) => state.messages);
  const selectOne = memoizeByArgs((messageId: MessageId) =>
    createSelector(selectAll, (all) => all.get(messageId)),
  );

  return {
    selectListed: createSelector(selectAll, (all) => all.filter(({ archived }) => !archived)),
    selectCountNew: createSelector(selectState, ({ countNew }) => countNew),
    selectPagination: createSelector(
      createSelector(selectState, ({ pageIndex }) => pageIndex),
      createSelector(selectState, ({ pageSize }) => pageSize),
      (pageIndex, pageSize) => ({ pageIndex, pageSize }),
    ),
    selectFetchedAll: createSelector(selectState, ({ fetchedAll }) => fetchedAll),
    /** Finds archived messages too: one may still be open on its page. */
    selectOne,
    selectEventsOfOne: memoizeByArgs((messageId: MessageId) =>
      createSelector(EventItemsSelectors.selectEvents, selectOne(messageId), (events, message) =>
        events.filter((_, id) => message?.embeddedEvents?.some(({ eventId }) => eventId === id)),
      ),
    ),
  };
}
