import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Subscription, UserSubscription } from '@app/core/records';
import type { Collection } from '@app/shared/pipes/values-of';
import { valuesOf } from '@app/shared/pipes/values-of';
import { isActive, toMembershipMap } from '../find-active-subscription';

/**
 * Whether another of the required memberships is left to get after this one. A step waits for those with a higher
 * priority, so whatever is open comes after it: also a step on a page outside, or one whose priority nobody tells.
 */
@Pipe({ name: 'requiredSubscriptionsWithLowerPriority' })
export class RequiredSubscriptionsWithLowerPriorityPipe implements PipeTransform {
  transform(
    step: Subscription,
    requiredSubscriptions: readonly Subscription[],
    userSubscriptions: Collection<UserSubscription> | null | undefined,
  ): boolean {
    const memberships = toMembershipMap(valuesOf(userSubscriptions));
    return requiredSubscriptions.some(
      ({ id, activationPossible, externalSignUpLink }) =>
        id !== step.id && !!(activationPossible || externalSignUpLink) && !isActive(id, memberships),
    );
  }
}
