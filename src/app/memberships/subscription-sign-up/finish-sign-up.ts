import { DestroyRef, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { firstValueFrom, fromEvent } from 'rxjs';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { EventItem, SubscriptionSignUpState, UserId } from '@app/core/records';
import { ErrorContext, ErrorStatusLabel } from '@app/core/records';
import { injectLeavePages } from '@app/core/routing/leave-pages';
import { injectStillHere } from '@app/core/routing/still-here';
import { firstInTime } from '@app/core/streams/first-in-time';
import { injectAsk } from '@app/store/inject-ask';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { buyMembership } from '../buy-membership';
import { isActive, toMembershipMap } from '../find-active-subscription';
import { SubscriptionProvider } from '../subscription.provider';

/**
 * The ways out of the sign-up: back to what the membership was wanted for, or on to the purchase that it allows. They lead
 * away from this page alone, which may lie in another tab by the time an answer comes.
 */
export function injectFinishSignUp(signUp: SubscriptionSignUpState) {
  const store = inject(Store);
  const ask = injectAsk();
  const owner = inject(DestroyRef);
  const navController = inject(NavController);
  const leavePages = injectLeavePages();
  const errorProvider = inject(ErrorProvider);
  const loadingProvider = inject(LoadingProvider);
  const subscriptionProvider = inject(SubscriptionProvider);
  const isOnTop = injectStillHere()();
  let isBuying = false;

  /** Customers who are members now book at the member's price. */
  async function leave(isMember: boolean, pages = signUp.numberOfPagesToPop ?? 1): Promise<void> {
    if (!isOnTop()) return;
    await leavePages(pages, () => {
      const { quotaId, eventId, performanceId, allRequiredSubscriptionsActive } = signUp;
      if (isMember && quotaId && eventId && performanceId && allRequiredSubscriptionsActive) {
        store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
    });
  }

  async function continueToPayment(event: EventItem, userId: UserId): Promise<void> {
    if (signUp.legacy) {
      const request = { eventItem: event, userId, fromSignUp: true };
      store.dispatch(SubscriptionActions.checkLKLegacySubscription(request));
      return;
    }
    if (isBuying) return;
    isBuying = true;
    try {
      const isMember = await isBought(event);
      if (!isOnTop()) return;
      if (isMember) {
        await navController.navigateForward(['finishedorder-subscription', event.id], { replaceUrl: true });
      } else {
        void buy(event);
      }
    } catch (error) {
      if (!isOnTop()) return;
      void errorProvider.presentErrorAlert(error, ErrorContext.SUBSCRIPTION);
      await leave(false);
    } finally {
      isBuying = false;
    }
  }

  async function isBought({ additionalEventInfo }: EventItem): Promise<boolean> {
    const { subscription } = additionalEventInfo?.addSubscriptionAction ?? {};
    if (!subscription) return false;
    const memberships = await firstValueFrom(subscriptionProvider.fetchMySubscriptions$());
    return isActive(subscription.id, toMembershipMap(memberships));
  }

  /** Nothing on this page leads to the purchase again. If it fails, the event's own page does. */
  async function buy(event: EventItem): Promise<void> {
    const { isBookableSuccess, isBookableError } = PaymentActions;
    for (const purchase of buyMembership(event)) {
      const answer = await ask(purchase, [isBookableSuccess, isBookableError]);
      if (answer?.type !== isBookableError.type) continue;
      const { errorStatusLabel } = apiErrorOf(answer.error);
      if (errorStatusLabel === ErrorStatusLabel.MISSING_REQUIRED_CUSTOMER_VALUES) {
        // A form above this page asks for them, if it can be had. Whoever has filled it in is buying by now.
        const form$ = fromEvent(document, 'ionModalWillPresent');
        const isAsked = await firstInTime(form$, { owner, limit: ANSWER_TIMEOUT_MS });
        if (isAsked) await firstValueFrom(fromEvent(document, 'ionModalDidDismiss'));
        if (loadingProvider.isUp) continue;
      }
      await leave(false);
    }
  }

  return { leave, continueToPayment };
}
