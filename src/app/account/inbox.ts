/*
 * Gathers what an inbox button needs from the store and returns it as signals plus one action. It
 * calls `inject`, so it has to run in an injection context, such as a field initializer.
 */
import { computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { AppSelectors } from '@app/store/app/app.selectors';
import { MessagesSelectors } from '@app/store/messages/messages.selectors';

/** What the inbox button on a tab's first page shows and does. */
export function injectInbox() {
  const store = inject(Store);
  const navController = inject(NavController);
  const relativeTo = inject(ActivatedRoute);
  const newMessages = store.selectSignal(MessagesSelectors.selectCountNewMessages);
  const newRecommendations = store.selectSignal(MessagesSelectors.selectCountNewRecommendations);

  return {
    isOffered: store.selectSignal(AppSelectors.selectShowAppInbox),
    countNew: computed(() => newMessages() + newRecommendations()),
    openMessages(): void {
      // The filter is preset only if it hides nothing new: 0 messages and 2 recommendations give
      // "recommendations", 1 and 2 give `false`.
      const onlyRecommendations = newMessages() === 0 && newRecommendations() > 0;
      const state = { filter: onlyRecommendations && 'recommendations' };
      void navController.navigateForward(['messages'], { relativeTo, state });
    },
  };
}
