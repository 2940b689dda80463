/*
 * Runs the membership effects together with the store, while the HTTP back end and the error alert
 * are replaced. A test dispatches an action, answers the request it causes through the testing
 * controller, and then looks at selectors or at the recorded actions. The nested block is about
 * watching a request until it is decided. There the clock is faked, and checks() and types() hand
 * out only what is new since their last call, so the order of those calls matters.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { PaymentInfo, SubscriptionMembership, UserSubscription } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { provideTestApp, recordActions } from '@testing/app';
import { SubscriptionEffects } from './subscriptions.effects';

const API = 'https://api.example.test/rest/subscriptions';

describe('memberships', () => {
  const presentErrorAlert = vi.fn(() => Promise.resolve());
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    // The mock is created once for the whole block, so calls counted in one test would otherwise
    // show up in the next.
    presentErrorAlert.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [SubscriptionEffects] }),
        { provide: ErrorProvider, useValue: { presentErrorAlert } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  const shown = () =>
    store.selectSignal(SubscriptionsSelectors.selectAvailableAndSubscribed)().toList().toArray();
  const isFetching = () => store.selectSignal(SubscriptionsSelectors.isFetching)();

  // The own entry for id 2 carries no priority, yet it is expected between 3 and 1, where the
  // offer with priority 1 stood.
  it('come with the highest priority first, the own ones in the place of their offers', () => {
    store.dispatch(AuthActions.persistLogin({ user: { id: 9, authenticated: true } }));
    store.dispatch(SubscriptionActions.fetchList());
    store.dispatch(SubscriptionActions.fetchMy());
    // A string is compared with the whole address including its query, so this pins the sales
    // channel too. expectOne fails unless exactly one request matches.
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

  // Nobody signs in here, so fetchMy has to end without a request. The list stored beforehand must
  // survive the failed fetch.
  it('stay as they are without an answer, and nobody asks for those of a visitor', () => {
    store.dispatch(SubscriptionActions.fetchListSuccess({ subscriptions: [{ id: 1, label: 'One' }] }));
    store.dispatch(SubscriptionActions.fetchList());
    expect(isFetching()).toBe(true);
    // The url of a request leaves out parameters that are passed separately, so this matches
    // whatever the query is.
    backend.expectOne(({ url }) => url === `${API}/client`).error(new ProgressEvent('error'));
    expect(shown()).toHaveLength(1);
    expect(isFetching()).toBe(false);

    store.dispatch(SubscriptionActions.fetchMy());
    backend.expectNone(({ url }) => url === `${API}/my`);
    expect(isFetching()).toBe(false);
  });

  describe('that somebody has asked for', () => {
    const ME = 9;
    const request = { subscriptionId: 11, userId: ME };
    const isPolling = () => store.selectSignal(SubscriptionsSelectors.subscriptionIsPolling(11, ME))();
    let types: () => string[];

    // The clock is faked before a test starts polling, because advanceTimersByTime only moves
    // timers that were set on the fake clock. Recording begins after the login, which keeps that
    // action out of the lists. The returned function runs after each test and brings the real
    // clock back.
    beforeEach(() => {
      vi.useFakeTimers();
      store.dispatch(AuthActions.persistLogin({ user: { id: ME, authenticated: true } }));
      const actions = recordActions();
      // splice(0) empties the recorded list while reading it, so a second call tells only of what
      // came after the first. The plain check actions are left out because a tick dispatches one
      // even when no request follows.
      types = () =>
        actions
          .splice(0)
          .map(({ type }) => type.replace('[Subscription] ', ''))
          .filter((type) => type !== 'Check Membership State');
      return () => vi.useRealTimers();
    });

    // match takes what it finds out of the controller's open requests, so a check is handed out
    // once and a later call returns only newer ones.
    const checks = (id = 11) => backend.match(({ url }) => url === `${API}/${id}`);
    const answer = (
      subscriptionMembership?: SubscriptionMembership,
      fields?: Partial<UserSubscription>,
    ): UserSubscription => ({ id: 11, label: 'U27', subscriptionMembership, ...fields });

    // The first check leaves at once, the second after a second. ACTIVE must stop the polling
    // before it reports success, and five more seconds must bring no request.
    it('are checked each second until the back end has decided', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      checks()[0].flush(answer({ subscriptionState: 'PENDING' }));
      expect(types()).toEqual(['Start Polling', 'Check Membership State Success']);

      vi.advanceTimersByTime(1000);
      checks()[0].flush(answer({ subscriptionState: 'ACTIVE' }));
      expect(types()).toEqual([
        'Check Membership State Success',
        'Stop Polling',
        'Subscribe Success',
        'Reset After Subscribe Success',
      ]);
      expect(isPolling()).toBe(false);
      vi.advanceTimersByTime(5000);
      expect(checks()).toHaveLength(0);
    });

    it('are decided by a back end that is slower than the checks', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      // Ticks come at 0, 1, 2 and 3 seconds, but the first request is still open, so the other
      // three are dropped: one request instead of four.
      vi.advanceTimersByTime(3500);
      const [check, ...others] = checks();
      expect(others).toHaveLength(0);
      check.flush(answer({ subscriptionState: 'ACTIVE' }));
      expect(types()).toContain('Subscribe Success');
    });

    // CANCELED alone reports an error but keeps the watch going; it takes requestAmountExhausted
    // as well to stop it. That flag changes nothing while the state is PENDING. An answer without
    // a membership, or with id 12 instead of 11, is stored and has no further effect.
    it.each<{ is: string; subscription: UserSubscription; follows: string[] }>([
      {
        is: 'refused',
        subscription: answer({ subscriptionState: 'REJECTED', failReason: 'MEMREJECT' }),
        follows: ['Stop Polling', 'Subscribe Error'],
      },
      {
        is: 'cancelled',
        subscription: answer({ subscriptionState: 'CANCELED', failReason: 'NONE' }),
        follows: ['Subscribe Error'],
      },
      {
        is: 'the last that was taken',
        subscription: answer({ subscriptionState: 'PENDING' }, { requestAmountExhausted: true }),
        follows: [],
      },
      {
        is: 'the last that was taken, and cancelled',
        subscription: answer({ subscriptionState: 'CANCELED' }, { requestAmountExhausted: true }),
        follows: ['Stop Polling'],
      },
      { is: 'unknown', subscription: answer(), follows: [] },
      {
        is: 'for something else',
        subscription: answer({ subscriptionState: 'ACTIVE' }, { id: 12 }),
        follows: [],
      },
    ])('tell when a request is $is', ({ subscription, follows }) => {
      store.dispatch(SubscriptionActions.startPolling(request));
      checks()[0].flush(subscription);
      // slice(1) drops the Start Polling with which the list begins.
      expect(types().slice(1)).toEqual(['Check Membership State Success', ...follows]);
    });

    const cancelled = answer({ subscriptionState: 'CANCELED', failReason: 'NONE' });

    it('fail once when they are cancelled, and are soon checked no more', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      // The first cancelled answer raises the error; later ones find CANCELED in the store already
      // and raise none. Eleven checks leave, at 0 to 10 seconds, and the tick at 11 seconds stops
      // the watch, well within the 20 rounds.
      for (let seconds = 0; seconds < 20; seconds++) {
        for (const check of checks()) check.flush(cancelled);
        vi.advanceTimersByTime(1000);
      }
      expect(types().filter((type) => type === 'Subscribe Error')).toHaveLength(1);
      expect(isPolling()).toBe(false);
    });

    it('are approved though the back end tells of an earlier one at first, which was cancelled', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      // Three cancelled answers stay below the limit, so a fourth check still leaves after three
      // seconds and brings the approval.
      for (const subscription of [cancelled, cancelled, cancelled, answer({ subscriptionState: 'ACTIVE' })]) {
        checks()[0].flush(subscription);
        vi.advanceTimersByTime(1000);
      }
      expect(types()).toContain('Subscribe Success');
    });

    // The page has not changed since the polling started, so the failure is shown and ends the
    // watch.
    it('are no longer checked when a check fails', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      checks()[0].error(new ProgressEvent('error'));
      expect(isPolling()).toBe(false);
      expect(presentErrorAlert).toHaveBeenCalledOnce();
    });

    it('go on being checked when a check gets lost after their page has been left, without a word', () => {
      // The address is set before the polling starts because the effect notes the page at that
      // moment. Changing it afterwards counts as leaving. A ProgressEvent gives status 0, the one
      // failure that lets an abandoned watch go on.
      const url = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home/sign-up');
      store.dispatch(SubscriptionActions.startPolling(request));
      url.mockReturnValue('/payment/1');
      checks()[0].error(new ProgressEvent('error'));
      vi.advanceTimersByTime(1000);
      checks()[0].flush(answer({ subscriptionState: 'ACTIVE' }));
      expect(types()).toContain('Subscribe Success');
      expect(presentErrorAlert).not.toHaveBeenCalled();
    });

    it('are watched one at a time', () => {
      store.dispatch(SubscriptionActions.startPolling(request));
      const [old] = checks();
      store.dispatch(SubscriptionActions.startPolling({ subscriptionId: 12, userId: ME }));
      // The check of 11 is aborted while still open, not merely ignored when its answer arrives.
      expect(old.cancelled).toBe(true);
      vi.advanceTimersByTime(1000);
      // The check of 12 left at once and is still unanswered, so the tick after a second adds no
      // other: one request, not two.
      expect([checks(11).length, checks(12).length]).toEqual([0, 1]);
    });

    it('are told when a page asks once, though another request is watched meanwhile', () => {
      store.dispatch(SubscriptionActions.startPolling({ subscriptionId: 12, userId: ME }));
      // This check belongs to no watch. It must get through although a check of 12 is open, and
      // the later ticks for 12 must not abort it, since only a new startPolling for another
      // request does that.
      store.dispatch(SubscriptionActions.checkMembershipState(request));
      vi.advanceTimersByTime(3500);
      checks()[0].flush(answer({ subscriptionState: 'ACTIVE' }));
      expect(types()).toContain('Subscribe Success');
    });
  });

  it('renew what depends on them when they are sold like an event', () => {
    const renewals = [
      {},
      { basicEventInfo: { type: 'SUBSCRIPTION' } },
      { additionalEventInfo: { addSubscriptionAction: {} } },
    ].map((eventInfo) => {
      // A fresh recording for each payment, counted right after its own dispatch, keeps the three
      // results apart.
      const actions = recordActions();
      store.dispatch(PaymentActions.finished({ orderId: 1, paymentInfo: { eventInfo } as PaymentInfo }));
      return actions.filter(({ type }) => type === SubscriptionActions.resetAfterSuccess.type).length;
    });
    expect(renewals).toEqual([0, 1, 1]);
  });

  it('are fetched once, however often somebody asks for the newest', () => {
    const actions = recordActions();
    // The three dispatches fall within one throttle window of a second, so the first passes and
    // the other two are dropped.
    for (let taps = 0; taps < 3; taps++) store.dispatch(SubscriptionActions.refreshMy());
    expect(actions.filter(({ type }) => type === SubscriptionActions.fetchMy.type)).toHaveLength(1);
  });
});
