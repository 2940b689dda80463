import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type {
  PromotionAlert,
  Subscription,
  SubscriptionMembership,
  SubscriptionMembershipState,
} from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { SubscriptionProvider } from './subscription.provider';

const PAST = '2025-05-31T12:00:00+02:00';
const FUTURE = '2026-05-31T12:00:00+02:00';

describe('SubscriptionProvider', () => {
  let provider: SubscriptionProvider;

  beforeEach(() => {
    vi.useFakeTimers({ now: Date.parse('2025-06-15T12:00:00Z'), toFake: ['Date'] });
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    provider = TestBed.inject(SubscriptionProvider);
    return () => vi.useRealTimers();
  });

  it.each<[Partial<Subscription>, (string | number)[]]>([
    [{}, ['subscription-sign-up', 7]],
    [{ signUpType: 'SIGN_UP' }, ['subscription-sign-up', 7]],
    [
      { signUpType: 'PURCHASEABLE_THROUGH_EVENT', purchaseableThroughEventId: 3 },
      ['subscription-info', 'event', 3],
    ],
    [
      {
        signUpType: 'PURCHASEABLE_THROUGH_EVENT',
        purchaseableThroughEventId: 3,
        requiredSubscriptions: [{ id: 8, label: '' }],
      },
      ['subscription-info', 7],
    ],
  ])('the way to %o begins at %o', (fields, route) => {
    expect(provider.getSignUpRoute({ id: 7, label: '', ...fields })).toEqual(route);
  });

  it.each<[Partial<SubscriptionMembership>, boolean]>([
    [{}, false],
    [{ renewable: true }, true],
    [{ renewable: true, promoteRenewableFrom: PAST, renewableTo: FUTURE }, true],
    [{ renewable: true, promoteRenewableFrom: FUTURE }, false],
    [{ renewable: true, renewableTo: PAST }, false],
  ])('%o can be renewed: %s', (membership, isRenewable) => {
    const subscription = {
      id: 7,
      label: '',
      subscriptionMembership: { subscriptionState: 'ACTIVE' as const, ...membership },
    };
    expect(provider.isRenewable(subscription)).toEqual({ subscription, isRenewable });
  });

  it('counts only active memberships, and of the promotions only the first', () => {
    const membership = (id: number, subscriptionState: SubscriptionMembershipState) =>
      [id, { id, label: '', subscriptionMembership: { subscriptionState } }] as const;
    const mine = new Map([membership(1, 'PENDING'), membership(2, 'ACTIVE'), membership(3, 'ACTIVE')]);
    const options = [4, 1, 3, 2].map((id) => ({ id, label: '' }));
    expect(provider.userHasOneOfTheRequiredSubscriptions(options, mine)).toBe(options[2]);
    expect(provider.userHasOneOfTheRequiredSubscriptions(options)).toBeUndefined();

    const promotionFor = (...requiredSubscriptionIds: number[]) => ({
      tagLabel: '',
      requiredSubscriptionIds,
    });
    const mayWaitFor = (...promotionAlerts: PromotionAlert[]) =>
      provider.checkIfUserHasPromotionAlertSubscription({ promotionAlerts }, mine);
    expect(mayWaitFor(promotionFor(1, 2))).toBe(true);
    expect(mayWaitFor(promotionFor(1), promotionFor(2))).toBe(false);
    expect(mayWaitFor()).toBe(false);
  });
});
