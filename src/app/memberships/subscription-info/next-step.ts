import type { EventItem, SubscriptionOption, UserSubscription } from '@app/core/records';
import { isRenewable, toPlainText } from '@app/core/records';
import type { MembershipMap } from '../find-active-subscription';
import { findActiveSubscription, isActive } from '../find-active-subscription';

/** What somebody does next for the membership that comes with an event. */
export type NextStep =
  | { kind: 'buy' | 'renew' }
  /** The event is for members, and each of these memberships would do. */
  | { kind: 'join'; options: SubscriptionOption[] }
  /** The membership is held, and it is too early to renew it. */
  | { kind: 'enjoy'; subscription: UserSubscription };

export function nextStep(
  { selectedPerformance, additionalEventInfo }: EventItem,
  memberships: MembershipMap,
): NextStep {
  const rests = selectedPerformance?.requiredSubscriptionOptionRests ?? [];
  const options = rests.map(({ subscription }) => subscription);
  if (options.length && !findActiveSubscription(options, memberships)) return { kind: 'join', options };

  const sold = additionalEventInfo?.addSubscriptionAction?.subscription;
  const subscription = sold && memberships.get(sold.id);
  if (isRenewable(subscription?.subscriptionMembership)) return { kind: 'renew' };
  return subscription && isActive(subscription.id, memberships)
    ? { kind: 'enjoy', subscription }
    : { kind: 'buy' };
}

const labels = {
  buy: 'subscription.signup.purchase.buynow',
  renew: 'subscription.signup.purchase.renew',
  enjoy: 'subscription.signup.purchase.active',
};

/** What the button says that leads there. An editor's own text is no translation key, and is shown as it is. */
export function labelOf(step: NextStep): {
  translateKey: string;
  translateParams?: { subscription: string };
} {
  if (step.kind !== 'join') return { translateKey: labels[step.kind] };
  const [{ ctaLabel, label: subscription }, ...others] = step.options;
  if (others.length) return { translateKey: 'button.register' };
  return ctaLabel
    ? { translateKey: ctaLabel }
    : { translateKey: 'button.register', translateParams: { subscription: toPlainText(subscription) } };
}
