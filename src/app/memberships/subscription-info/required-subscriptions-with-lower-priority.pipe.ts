import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Subscription, UserSubscription } from '@app/core/records';
import type { Collection } from '@app/shared/pipes/values-of';
import { isStepLeft } from './is-step-left';

/** Whether another of the required memberships is left to get after this one. */
@Pipe({ name: 'requiredSubscriptionsWithLowerPriority' })
export class RequiredSubscriptionsWithLowerPriorityPipe implements PipeTransform {
  transform(
    step: Subscription,
    requiredSubscriptions: readonly Subscription[],
    userSubscriptions: Collection<UserSubscription> | null | undefined,
  ): boolean {
    const others = requiredSubscriptions.filter(({ priority = 0 }) => priority < (step.priority ?? 0));
    return isStepLeft(others, userSubscriptions);
  }
}
