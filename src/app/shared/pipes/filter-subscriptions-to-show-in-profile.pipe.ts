/*
 * Narrows the user's subscriptions to those for the profile, and keeps their keys and order.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { OrderedMap } from 'immutable';
import type { SubscriptionId, UserSubscription } from '@app/core/records';
import { SubscriptionMembershipState } from '@app/core/records';

/** The memberships that the user holds or could sign up for. */
@Pipe({ name: 'filterSubscriptionsToShowInProfile' })
export class FilterSubscriptionsToShowInProfilePipe implements PipeTransform {
  transform<T extends UserSubscription>(
    subscriptions: OrderedMap<SubscriptionId, T> | null | undefined,
  ): OrderedMap<SubscriptionId, T> {
    // `showInProfile` is a must, and one of the other two conditions has to join it: a
    // subscription that can't be activated stays only while its membership is active. Null gives
    // an empty map.
    return (subscriptions ?? OrderedMap<SubscriptionId, T>()).filter(
      ({ showInProfile, activationPossible, subscriptionMembership }) =>
        showInProfile &&
        (activationPossible ||
          subscriptionMembership?.subscriptionState === SubscriptionMembershipState.ACTIVE),
    );
  }
}
