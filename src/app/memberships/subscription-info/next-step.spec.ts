/*
 * Checks in one table which step an event leads to and what its button says. Each row names the
 * memberships the event requires and those the user holds; from these the test builds an event and
 * a membership map and passes the step on to the label.
 */
import { expect, it } from 'vitest';
import type {
  EventItem,
  SubscriptionMembership,
  SubscriptionOption,
  UserSubscription,
} from '@app/core/records';
import { toMembershipMap } from '../find-active-subscription';
import { labelOf, nextStep } from './next-step';

/**
 * The membership that the event sells. It differs from the required ones, 11 and 12, so holding
 * one never counts as holding the other.
 */
const SOLD = 14;
const U27: SubscriptionOption = { id: 11, label: 'U27', ctaLabel: 'Join U27' };
const FRIENDS: SubscriptionOption = { id: 12, label: 'Friends' };

/**
 * Active unless the row says otherwise, since the given fields are spread last.
 */
const held = (id: number, membership: Partial<SubscriptionMembership> = {}): UserSubscription => ({
  id,
  label: '',
  subscriptionMembership: { subscriptionState: 'ACTIVE', ...membership },
});
/**
 * Always renewable, so the dates alone decide. They lie decades apart: 2020 to 2100 is open, 2099
 * is still to come, and 2021 is over.
 */
const renewal = (from: string, to: string) => ({
  renewable: true,
  promoteRenewableFrom: from,
  renewableTo: to,
});
const INACTIVE = { subscriptionState: 'INACTIVE' } as const;

it.each<{ required?: SubscriptionOption[]; mine?: UserSubscription[]; kind: string; label: string }>([
  { kind: 'buy', label: 'subscription.signup.purchase.buynow' },
  { mine: [held(SOLD, INACTIVE)], kind: 'buy', label: 'subscription.signup.purchase.buynow' },
  { mine: [held(SOLD)], kind: 'enjoy', label: 'subscription.signup.purchase.active' },
  {
    mine: [held(SOLD, renewal('2020-01-01', '2100-01-01'))],
    kind: 'renew',
    label: 'subscription.signup.purchase.renew',
  },
  {
    mine: [held(SOLD, { ...INACTIVE, renewable: true })],
    kind: 'renew',
    label: 'subscription.signup.purchase.renew',
  },
  // Too early, and too late.
  {
    mine: [held(SOLD, renewal('2099-01-01', '2100-01-01'))],
    kind: 'enjoy',
    label: 'subscription.signup.purchase.active',
  },
  {
    mine: [held(SOLD, { ...INACTIVE, ...renewal('2020-01-01', '2021-01-01') })],
    kind: 'buy',
    label: 'subscription.signup.purchase.buynow',
  },
  { required: [U27], kind: 'join', label: 'Join U27' },
  { required: [FRIENDS], mine: [held(12, INACTIVE)], kind: 'join', label: 'button.register' },
  { required: [U27, FRIENDS], kind: 'join', label: 'button.register' },
  {
    required: [U27, FRIENDS],
    mine: [held(12)],
    kind: 'buy',
    label: 'subscription.signup.purchase.buynow',
  },
])('leads on by "$kind" with the button "$label"', ({ required = [], mine, kind, label }) => {
  // Only the fields that nextStep reads are filled in, hence the cast.
  const event = {
    selectedPerformance: {
      requiredSubscriptionOptionRests: required.map((subscription) => ({ subscription })),
    },
    additionalEventInfo: { addSubscriptionAction: { subscription: { id: SOLD, label: '' } } },
  } as EventItem;
  const step = nextStep(event, toMembershipMap(mine));
  expect([step.kind, labelOf(step).translateKey]).toEqual([kind, label]);
});
