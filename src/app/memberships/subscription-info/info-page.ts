import type { Signal } from '@angular/core';
import { computed, inject, signal } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { UserSubscription } from '@app/core/records';
import { injectLeavePages } from '@app/core/routing/leave-pages';
import { injectStillHere } from '@app/core/routing/still-here';
import { injectAsk } from '@app/store/inject-ask';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';

/** The sign-up, which slides over these pages, has a higher one. */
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
  /** Asks the back end how the user stands to all memberships, and stays on the page. */
  refreshSubscriptions: () => Promise<unknown>;
}

/** What the pages that lead to a membership have in common. */
export function injectInfoPage(): InfoPage {
  const store = inject(Store);
  const ask = injectAsk();
  const leavePages = injectLeavePages();
  const rememberPage = injectStillHere();
  const isFetchingSubscriptions = store.selectSignal(SubscriptionsSelectors.isFetching);
  const isFetchingPayment = store.selectSignal(PaymentSelectors.isFetching);
  const isGoingOn = signal(false);
  const { fetchMy, fetchMySuccess, fetchMyError, refreshMy } = SubscriptionActions;
  let latestRequest: Action | undefined;

  /** Undefined without an answer, which the user is told, or when the user has gone elsewhere. */
  async function askFor(request: Action): Promise<UserSubscription[] | undefined> {
    const isStillHere = rememberPage();
    latestRequest = request;
    const answer = await ask(request, [fetchMySuccess, fetchMyError]);
    if (!answer || !isStillHere()) return undefined;
    if (answer.type === fetchMySuccess.type) return answer.subscriptions;
    // Quick taps wait for the same answer.
    if (request === latestRequest) store.dispatch(showToast('loading.failed'));
    return undefined;
  }

  const handleBackButton = () => void leavePages(1);
  holdBackButton(BACK_BUTTON_PRIORITY, handleBackButton);

  return {
    isBusy: computed(() => isFetchingSubscriptions() || isFetchingPayment() || isGoingOn()),
    handleBackButton,
    leavePages,
    async checkSubscriptions(goOn) {
      if (isGoingOn()) return;
      isGoingOn.set(true);
      try {
        const subscriptions = await askFor(fetchMy());
        if (subscriptions) await goOn(subscriptions);
      } finally {
        isGoingOn.set(false);
      }
    },
    refreshSubscriptions: () => askFor(refreshMy()),
  };
}
