import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { describe, expect, it } from 'vitest';
import { FriendsEffects } from '@app/community/friends.effects';
import type { UserSubscription } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { CommunityPage } from './community.page';

const actionType = 'INAPPCOMPONENT';

describe('CommunityPage', () => {
  function open(authenticated: boolean) {
    const { navigateForward } = setUpContent();
    TestBed.configureTestingModule({ providers: [provideEffects(FriendsEffects)] });
    const content = startContent();
    content.store.dispatch(AuthActions.persistLogin({ user: { id: 9, authenticated } }));
    return { ...content, ...show(CommunityPage), navigateForward };
  }

  it('shows the friends that can be had, and the memberships that its tiles name and the user holds', async () => {
    const { store, answer, all, texts, navigateForward } = open(true);
    const subscriptions = [
      { id: 10, label: 'Held', subscriptionMembership: { subscriptionState: 'ACTIVE' } },
      { id: 11, label: 'Only offered' },
      { id: 12, label: 'Not named', subscriptionMembership: { subscriptionState: 'ACTIVE' } },
      { id: 13, label: 'Over', subscriptionMembership: { subscriptionState: 'INACTIVE' } },
    ] as UserSubscription[];
    store.dispatch(SubscriptionActions.fetchMySuccess({ userId: 9, subscriptions }));
    answer(
      'groupId=7',
      listOf(
        tile(1, { actionType, inAppComponentName: 'FRIENDLIST' }),
        tile(2, {
          actionType,
          inAppComponentName: 'SUBSCRIPTION_VISUALISATION',
          validSubscriptionIds: [10, 11, 13],
        }),
      ),
    );
    await expect
      .poll(() => texts('qz-subscription-visualisation-loader .membership :first-child'))
      .toEqual(['Held']);
    await expect.poll(() => all('qz-friends-list')).toHaveLength(1);

    answer('status=INVITEDFRIEND', null);
    answer('status=APPROVED', [{ id: 5, firstname: 'Mika' }]);
    answer('status=INVITEDBYFRIEND', [{ id: 6, firstname: 'Elin' }]);
    expect(texts('qz-friends-list h3')).toEqual(['friends.requests']);
    all('qz-friends-list button')
      .find(({ textContent }) => textContent.includes('Mika'))!
      .click();
    expect(navigateForward.mock.lastCall?.[0]).toEqual(['../../', 'friend', 5]);
  });

  it.each([
    { authenticated: true, calls: 3 },
    { authenticated: false, calls: 0 },
  ])('asks $calls times for friends with a refresh or a return', ({ authenticated, calls }) => {
    const { answer, waiting, pull, fixture } = open(authenticated);
    answer('groupId=7', listOf());
    pull();
    const requests = waiting('/friends');
    expect([requests.length, waiting('groupId=7').length]).toEqual([calls, 1]);

    for (const request of requests) request.flush(null, { status: 500, statusText: 'failed' });
    const enter = () => (fixture.nativeElement as HTMLElement).dispatchEvent(new Event('ionViewDidEnter'));
    enter();
    expect(waiting('/friends')).toHaveLength(0);
    enter();
    expect(waiting('/friends')).toHaveLength(calls);
  });
});
