import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { Subscription, SubscriptionMembership } from '@app/core/records';
import { provideTestConfig } from '../../testing/saleschannel-config';
import { SubscriptionProvider } from './subscription.provider';

const PAST = '2025-05-31T12:00:00+02:00';
const FUTURE = '2026-05-31T12:00:00+02:00';

describe('SubscriptionProvider', () => {
  let provider: SubscriptionProvider;

  beforeEach(() => {
    vi.useFakeTimers({ now: Date.parse('2025-06-15T12:00:00Z'), toFake: ['Date'] });
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideTestConfig()] });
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
});
