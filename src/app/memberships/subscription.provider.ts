import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { Performance, Subscription, SubscriptionOption, UserSubscription } from '@app/core/records';
import { SubscriptionSignUpType } from '@app/core/records';
import type { MembershipMap } from './find-active-subscription';
import { findActiveSubscription, isActive } from './find-active-subscription';

/** The back end's calls about memberships, and what the screens ask about them. */
@Injectable({ providedIn: 'root' })
export class SubscriptionProvider {
  private readonly api = inject(Api);

  /** The memberships that the edition offers. */
  fetchSubcriptions$(): Observable<Subscription[]> {
    return this.get$('client');
  }

  /** The signed-in customer's own. */
  fetchMySubscriptions$(): Observable<UserSubscription[]> {
    return this.get$('my');
  }

  /** A membership is renewed only within the time set for that. */
  isRenewable(subscription?: UserSubscription): { subscription?: UserSubscription; isRenewable: boolean } {
    const { renewable, promoteRenewableFrom, renewableTo } = subscription?.subscriptionMembership ?? {};
    const now = Date.now();
    const isRenewable =
      renewable === true &&
      (!promoteRenewableFrom || now > Date.parse(promoteRenewableFrom)) &&
      (!renewableTo || now < Date.parse(renewableTo));
    return { subscription, isRenewable };
  }

  /** The first of the subscriptions that the customer holds. */
  userHasOneOfTheRequiredSubscriptions(
    requiredSubscriptions?: readonly SubscriptionOption[],
    memberships?: MembershipMap,
  ): SubscriptionOption | undefined {
    return findActiveSubscription(requiredSubscriptions, memberships);
  }

  /** Some promotions are for members only, and so is the alert that waits for them. */
  checkIfUserHasPromotionAlertSubscription(
    { promotionAlerts }: Pick<Performance, 'promotionAlerts'>,
    memberships?: MembershipMap,
  ): boolean {
    const ids = promotionAlerts?.[0]?.requiredSubscriptionIds ?? [];
    return ids.some((id) => isActive(id, memberships));
  }

  /** Where the way to a membership begins, without the tab in front. */
  getSignUpRoute({
    id,
    requiredSubscriptions,
    signUpType,
    purchaseableThroughEventId,
  }: SubscriptionOption): (string | number)[] {
    if (requiredSubscriptions?.length) return ['subscription-info', id];
    return signUpType === SubscriptionSignUpType.PurchaseableThroughEvent && purchaseableThroughEventId
      ? ['subscription-info', 'event', purchaseableThroughEventId]
      : ['subscription-sign-up', id];
  }

  private get$<T>(list: 'client' | 'my'): Observable<T> {
    return this.api.get<T>(`/subscriptions/${list}`, { withChannel: true });
  }
}
