import type { Action } from '@ngrx/store';
import type { User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { RecommendationsActions } from '@app/store/recommendations/recommendations.actions';

/** Makes a customer of the visitor. The reset drops what was fetched for the visitor, and it is fetched anew. */
export const signInActions = (
  user: User,
  { beforeReset = [], afterReset = [] }: { beforeReset?: Action[]; afterReset?: Action[] } = {},
): Action[] => [
  AuthActions.persistLogin({ user }),
  ...beforeReset,
  AuthActions.resetAfterAuth(),
  ...afterReset,
  MessagesActions.restartPolling(),
  RecommendationsActions.restartPolling(),
];
