/*
 * Applies the shared message list reducer to the recommendations' own actions.
 */
import { createMessageListReducer } from '../messages/message-list.reducer';
import { RecommendationsActions } from './recommendations.actions';

export const recommendationsReducer = createMessageListReducer(RecommendationsActions);
