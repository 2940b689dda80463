import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { AuthActions } from '@app/store/auth/auth.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { provideTestApp } from '@testing/app';
import { SubscriptionEffects } from './subscriptions.effects';

const API = 'https://api.example.test/rest/subscriptions';

describe('memberships', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp({ effects: [SubscriptionEffects] })],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  const shown = () =>
    store.selectSignal(SubscriptionsSelectors.selectAvailableAndSubscribed)().toList().toArray();
  const isFetching = () => store.selectSignal(SubscriptionsSelectors.isFetching)();

  it('come with the highest priority first, the own ones in the place of their offers', () => {
    store.dispatch(AuthActions.persistLogin({ user: { id: 9, authenticated: true } }));
    store.dispatch(SubscriptionActions.fetchList());
    store.dispatch(SubscriptionActions.fetchMy());
    backend.expectOne(`${API}/client?salesChannelKey=lk`).flush([
      { id: 1, label: 'No priority' },
      { id: 2, label: 'Low', priority: 1 },
      { id: 3, label: 'High', priority: 2 },
    ]);
    backend
      .expectOne(`${API}/my?salesChannelKey=lk`)
      .flush([{ id: 2, label: 'Mine', subscriptionMembership: { subscriptionState: 'ACTIVE' } }]);

    expect(shown().map(({ label }) => label)).toEqual(['High', 'Mine', 'No priority']);
    expect(isFetching()).toBe(false);
  });

  it('stay as they are when a request fails, and nobody asks for those of a visitor', () => {
    store.dispatch(SubscriptionActions.fetchListSuccess({ subscriptions: [{ id: 1, label: 'One' }] }));
    store.dispatch(SubscriptionActions.fetchList());
    expect(isFetching()).toBe(true);
    backend.expectOne(({ url }) => url === `${API}/client`).error(new ProgressEvent('error'));
    expect(shown()).toHaveLength(1);
    expect(isFetching()).toBe(false);

    store.dispatch(SubscriptionActions.fetchMy());
    backend.expectNone(({ url }) => url === `${API}/my`);
    expect(isFetching()).toBe(false);
  });
});
