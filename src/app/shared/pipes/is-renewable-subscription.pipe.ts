/*
 * Tells whether the user holds the given subscription with a membership that can be renewed. Id
 * and membership must fit in one and the same entry; an absent or empty collection gives false.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Subscription, UserSubscription } from '@app/core/records';
import { isRenewable } from '@app/core/records';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

@Pipe({ name: 'isRenewableSubscription' })
export class IsRenewableSubscriptionPipe implements PipeTransform {
  transform(
    subscription: Pick<Subscription, 'id'>,
    userSubscriptions: Collection<UserSubscription> | null | undefined,
  ): boolean {
    return valuesOf(userSubscriptions).some(
      ({ id, subscriptionMembership }) => id === subscription.id && isRenewable(subscriptionMembership),
    );
  }
}
