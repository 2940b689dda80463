import type { Signal } from '@angular/core';
import { computed, DestroyRef, inject, signal } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type { UserSubscription } from '@app/core/records';
import { injectLeavePages } from '@app/core/routing/leave-pages';
import { injectStillHere } from '@app/core/routing/still-here';
import { firstInTime } from '@app/core/streams';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';

/** The sign-up, which lies on top of these pages, has a higher one. */
const BACK_BUTTON_PRIORITY = 5;

export interface InfoPage {
  /** Something is asked for, or the page is about to be left. */
  isBusy: Signal<boolean>;
  handleBackButton: () => void;
  leavePages: ReturnType<typeof injectLeavePages>;
  /**
   * Asks the back end how the user stands to all memberships, and goes on with the answer, unless the user has gone
   * elsewhere. One tap at a time.
   */
  checkSubscriptions: (goOn: (subscriptions: UserSubscription[]) => unknown) => Promise<void>;
}

/** What the pages that lead to a membership have in common. */
export function injectInfoPage(): InfoPage {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const leavePages = injectLeavePages();
  const owner = inject(DestroyRef);
  const rememberPage = injectStillHere();
  const isFetchingSubscriptions = store.selectSignal(SubscriptionsSelectors.isFetching);
  const isFetchingPayment = store.selectSignal(PaymentSelectors.isFetching);
  const isGoingOn = signal(false);

  const handleBackButton = () => void leavePages(1);
  const backButton = injectPageBackButton()(BACK_BUTTON_PRIORITY, handleBackButton);
  owner.onDestroy(() => backButton.unsubscribe());

  return {
    isBusy: computed(() => isFetchingSubscriptions() || isFetchingPayment() || isGoingOn()),
    handleBackButton,
    leavePages,
    async checkSubscriptions(goOn) {
      if (isGoingOn()) return;
      isGoingOn.set(true);
      const isStillHere = rememberPage();
      const { fetchMy, fetchMySuccess, fetchMyError } = SubscriptionActions;
      const answer = firstInTime(actions$.pipe(ofType(fetchMySuccess, fetchMyError)), {
        owner,
        limit: ANSWER_TIMEOUT_MS,
      });
      store.dispatch(fetchMy());
      try {
        const result = await answer;
        if (result?.type === fetchMySuccess.type && isStillHere()) await goOn(result.subscriptions);
      } finally {
        isGoingOn.set(false);
      }
    },
  };
}
