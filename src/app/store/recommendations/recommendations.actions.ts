/*
 * Creates the message list actions under the label Recommendations.
 */
import { createMessageListActions } from '../messages/message-list.actions';

export const RecommendationsActions = createMessageListActions('Recommendations');
