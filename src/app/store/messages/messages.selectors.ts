/*
 * Builds one set of selectors for each of the two message slices and offers them in two shapes: as
 * a set per list, and under flat names in MessagesSelectors. Archived messages stay in the state,
 * so the listing filters them out while the lookup of a single message does not. The events of a
 * message are joined in from the event items slice by id.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { MessageId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import { EventItemsSelectors } from '../event-items/event-items.selectors';
import type { MessageListState } from './message-list.reducer';

/**
 * The factory is a function declaration further down, which is hoisted and so can be called here
 * already.
 */
export const messageSelectors = messageListSelectors('messages');
export const recommendationSelectors = messageListSelectors('recommendations');

/**
 * These are the same selector instances as in the two sets above, so a result memoized under one
 * name serves the other as well.
 */
export const MessagesSelectors = {
  selectMessages: messageSelectors.selectListed,
  selectCountNewMessages: messageSelectors.selectCountNew,
  selectMessagesPagination: messageSelectors.selectPagination,
  selectFetchedAllMessages: messageSelectors.selectFetchedAll,
  selectMessage: messageSelectors.selectOne,
  selectMessageEvents: messageSelectors.selectEventsOfOne,

  selectRecommendations: recommendationSelectors.selectListed,
  selectCountNewRecommendations: recommendationSelectors.selectCountNew,
  selectRecommendationsPagination: recommendationSelectors.selectPagination,
  selectFetchedAllRecommendations: recommendationSelectors.selectFetchedAll,
  selectRecommendation: recommendationSelectors.selectOne,
  selectRecommendationEvents: recommendationSelectors.selectEventsOfOne,
};

/**
 * The slice name must be the key under which the reducer is registered, because the feature
 * selector looks the state up by it.
 */
function messageListSelectors(slice: 'messages' | 'recommendations') {
  const selectState = createFeatureSelector<MessageListState>(slice);
  const selectAll = createSelector(selectState, (state) => state.messages);
  // An id that is not held gives undefined, which selectEventsOfOne has to allow for.
  const selectOne = memoizeByArgs((messageId: MessageId) =>
    createSelector(selectAll, (all) => all.get(messageId)),
  );

  // The pagination is built from two small selectors, so its object is replaced only when the
  // index or the size changes, not whenever a fetch flag does.
  return {
    selectState,
    selectListed: createSelector(selectAll, (all) => all.filter(({ archived }) => !archived)),
    selectCountNew: createSelector(selectState, ({ countNew }) => countNew),
    selectPagination: createSelector(
      createSelector(selectState, ({ pageIndex }) => pageIndex),
      createSelector(selectState, ({ pageSize }) => pageSize),
      (pageIndex, pageSize) => ({ pageIndex, pageSize }),
    ),
    selectNextPage: createSelector(selectState, findNextPage),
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

/** What is archived lets later messages move up, to pages that have been fetched before. */
function findNextPage({ messages, pageIndex, pageSize }: MessageListState): number {
  const listed = messages.count(({ archived }) => !archived);
  // With 60 messages held, a size of 20 and index 2, archiving 5 leaves 55 listed: floor(55 / 20)
  // is 2, so page 2 is fetched again instead of 3, which would skip the messages that moved up.
  // Those that come twice are merged by id.
  return listed === messages.size ? pageIndex + 1 : Math.min(pageIndex + 1, Math.floor(listed / pageSize));
}
