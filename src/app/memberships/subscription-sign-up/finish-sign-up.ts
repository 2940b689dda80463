import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { firstValueFrom, take, timeout } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type {
  EventItem,
  SubscriptionMembershipState,
  SubscriptionSignUpState,
  UserId,
} from '@app/core/records';
import { ErrorContext, SubscriptionMembershipState as State } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { buyMembership } from '../buy-membership';
import { isActive, toMembershipMap } from '../find-active-subscription';
import { SubscriptionProvider } from '../subscription.provider';

/**
 * The ways out of the sign-up: back to what the membership was wanted for, or on to the purchase that it allows. Whoever
 * leaves without a membership goes back, too.
 */
export function injectFinishSignUp(signUp: SubscriptionSignUpState) {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const destroyRef = inject(DestroyRef);
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const errorProvider = inject(ErrorProvider);
  const subscriptionProvider = inject(SubscriptionProvider);
  let isLeaving = false;

  async function leave(isMember: boolean): Promise<void> {
    const { quotaId, eventId, performanceId, allRequiredSubscriptionsActive, numberOfPagesToPop } = signUp;
    if (isMember && quotaId && eventId && performanceId && allRequiredSubscriptionsActive) {
      store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
    }
    await routerService.leavePages(numberOfPagesToPop ?? 1);
  }

  async function continueToPayment(event: EventItem, userId: UserId): Promise<void> {
    if (signUp.legacy) {
      const request = { eventItem: event, userId, fromSignUp: true };
      store.dispatch(SubscriptionActions.checkLKLegacySubscription(request));
      return;
    }
    const { subscription: sold } = event.additionalEventInfo?.addSubscriptionAction ?? {};
    if (!sold) return leave(false);
    const memberships$ = subscriptionProvider.fetchMySubscriptions$();
    const mine = await firstValueFrom(memberships$.pipe(timeout(ANSWER_TIMEOUT_MS)));
    if (destroyRef.destroyed) return;
    if (isActive(sold.id, toMembershipMap(mine))) {
      await navController.navigateForward(['finishedorder-subscription', event.id], { replaceUrl: true });
      return;
    }
    // Nothing else on this page leads to the purchase again, and the event's own page does.
    actions$
      .pipe(
        ofType(PaymentActions.isBookableSuccess, PaymentActions.isBookableError),
        take(1),
        takeUntilDestroyed(destroyRef),
      )
      .subscribe(({ type }) => {
        if (type === PaymentActions.isBookableError.type) void leave(false);
      });
    buyMembership(event).forEach((action) => store.dispatch(action));
  }

  return async (membershipState: SubscriptionMembershipState | undefined, userId: UserId): Promise<void> => {
    if (isLeaving) return;
    isLeaving = true;
    const isMember = membershipState === State.ACTIVE;
    const { purchaseableThroughEvent: event } = signUp;
    try {
      await (event && isMember ? continueToPayment(event, userId) : leave(isMember));
    } catch (error) {
      void errorProvider.presentErrorAlert(error, ErrorContext.SUBSCRIPTION);
      await leave(false);
    } finally {
      isLeaving = false;
    }
  };
}
