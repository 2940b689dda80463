import type { IsoDate, SubscriptionId, SubscriptionOption, UserSubscription } from '@app/core/records';
import { SubscriptionMembershipState } from '@app/core/records';

/** A person's memberships by their ids. */
export interface MembershipMap {
  get(id: SubscriptionId): UserSubscription | undefined;
}

/** The first of the subscriptions that the person holds: nothing but an active membership counts. */
export function findActiveSubscription(
  subscriptions: readonly SubscriptionOption[] | null | undefined,
  memberships?: MembershipMap,
): SubscriptionOption | undefined {
  return subscriptions?.find(({ id }) => isActive(id, memberships));
}

export function isActive(id: SubscriptionId, memberships?: MembershipMap): boolean {
  return (
    memberships?.get(id)?.subscriptionMembership?.subscriptionState === SubscriptionMembershipState.ACTIVE
  );
}

/** Whether the presale has begun for one of the memberships that the person holds. */
export function mayBookEarly(
  presaleStarts: Record<SubscriptionId, IsoDate> | null | undefined,
  subscriptions: readonly SubscriptionOption[] | null | undefined,
  memberships?: MembershipMap,
): boolean {
  return (subscriptions ?? []).some(
    ({ id }) => isActive(id, memberships) && Date.parse(presaleStarts?.[id] ?? '') < Date.now(),
  );
}

export function toMembershipMap(subscriptions: readonly UserSubscription[] = []): MembershipMap {
  return new Map(subscriptions.map((subscription) => [subscription.id, subscription]));
}
