import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom, take } from 'rxjs';
import { ErrorProvider, isRefusal } from '@app/core/errors/error.provider';
import type { EventItem, SubscriptionId, SubscriptionSignUpState, UserId } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { injectLeavePages } from '@app/core/routing/leave-pages';
import { injectStillHere } from '@app/core/routing/still-here';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { buyMembership } from '../buy-membership';
import { isActive, toMembershipMap } from '../find-active-subscription';
import { SubscriptionProvider } from '../subscription.provider';

/**
 * The ways out of the sign-up: back to what the membership was wanted for, or on to the purchase that it allows. They lead
 * away from this page alone, which may lie in another tab by the time an answer comes.
 */
export function injectFinishSignUp(signUp: SubscriptionSignUpState) {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const owner = inject(DestroyRef);
  const navController = inject(NavController);
  const leavePages = injectLeavePages();
  const errorProvider = inject(ErrorProvider);
  const subscriptionProvider = inject(SubscriptionProvider);
  const isOnTop = injectStillHere()();
  let isBuying = false;

  /** Leaves the sign-up. For a member, it selects the quota for which the membership was needed. */
  async function leave(isMember: boolean, pages = signUp.numberOfPagesToPop ?? 1): Promise<void> {
    if (!isOnTop()) return;
    await leavePages(pages, () => {
      const { quotaId, eventId, performanceId, allRequiredSubscriptionsActive } = signUp;
      if (isMember && quotaId && eventId && performanceId && allRequiredSubscriptionsActive) {
        store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
    });
  }

  /** Gives way to the page of a membership for which nobody can sign up, as it follows from others. */
  async function showSteps(id: SubscriptionId): Promise<void> {
    if (isOnTop()) await navController.navigateForward(['/subscription-info', id], { replaceUrl: true });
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
        buy(event);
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

  /**
   * Starts the purchase of the membership. If it fails, the sign-up ends, as only the event's own page leads to the
   * purchase again.
   */
  function buy(event: EventItem): void {
    const { isBookableSuccess, isBookableError } = PaymentActions;
    for (const purchase of buyMembership(event)) {
      actions$
        .pipe(
          ofType(
            isBookableSuccess,
            isBookableError,
            PerformanceReservationActions.handleError,
            ProfileActions.requiredCustomerValuesMissing,
          ),
          // A refusal is looked at first: the organiser may want to know more, and the purchase is repeated once they do.
          filter((end) => end.type !== isBookableError.type || !isRefusal(end.error)),
          take(1),
          filter(({ type }) => type !== isBookableSuccess.type),
          takeUntilDestroyed(owner),
        )
        .subscribe(() => void leave(false));
      store.dispatch(purchase);
    }
  }

  return { leave, showSteps, continueToPayment };
}
