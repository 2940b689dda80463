/*
 * Renders the component with mocked link and sharing services, and drives it through store actions
 * and clicks. A dispatched login starts the session, which the making of a link waits for. What
 * the component hands on is then read from the calls of the mocks, while its requests for friends
 * are read from the recorded actions.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import type { EventItem, Friend } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { BranchProvider } from '../branch.provider';
import { SocialSharingService } from '../social-sharing.service';
import { EventShareComponent } from './event-share.component';

const tosca = { id: 5, selectedPerformance: { id: '51' } } as EventItem;
const mika = { id: 8, firstname: 'Mika', email: 'mika@test', status: FriendRelation.Approved } as Friend;

describe('EventShareComponent', () => {
  const link = {} as BranchUniversalObject;
  const createBranchUniversalObjectFromEvent = vi.fn(() => Promise.resolve(link));
  const sharing = { share: vi.fn(), shareWithFriend: vi.fn() };
  let store: Store;

  beforeEach(() => {
    // The mocks are created once for all tests, so their calls must be forgotten before each one.
    // Clearing keeps the implementations: the link is still resolved.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { APP_CONFIG: { shareTargets: ['share-sheet', 'twitter', 'instagram-stories'] } },
        }),
        { provide: BranchProvider, useValue: { createBranchUniversalObjectFromEvent } },
        { provide: SocialSharingService, useValue: sharing },
      ],
    });
    store = TestBed.inject<Store>(Store);
  });

  // The inputs are set before the first rendering. `targets` is a snapshot of the buttons present
  // once the fixture is stable, so later changes don't show in it.
  async function show(eventItem: EventItem) {
    const fixture = TestBed.createComponent(EventShareComponent);
    fixture.componentRef.setInput('eventItem', eventItem);
    fixture.componentRef.setInput('templateType', 'EVENT');
    fixture.componentRef.setInput('showAddFriend', false);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return { fixture, element, targets: [...element.querySelectorAll('ion-button')] };
  }
  const startSession = () =>
    store.dispatch(AuthActions.persistLogin({ user: { id: 7, authenticated: true } }));

  it("offers the edition's targets in the order of the app", async () => {
    startSession();
    const { targets, element } = await show(tosca);
    // Ionic gives the name to the button inside.
    const names = () => targets.map((target) => target.shadowRoot?.querySelector('button')?.ariaLabel);
    // The configuration lists the share sheet first and Instagram last, yet the buttons follow the
    // order of `SHARE_TARGETS`. Polling is needed because the inner buttons may be rendered after
    // the fixture is stable.
    await expect.poll(names).toEqual(['Instagram', 'X', 'share.link']);

    targets[0].click();
    element.querySelector('ion-item')!.click();
    const event = { eventItem: tosca, branchUniversalObject: link };
    // The button names its target and template, while the list item shares the event and its link
    // alone.
    expect(sharing.share.mock.calls).toEqual([
      [{ ...event, target: 'instagram-stories', templateType: 'EVENT' }],
      [event],
    ]);
  });

  it('has no targets for an event without a date', async () => {
    startSession();
    expect((await show({ id: 5 } as EventItem)).targets).toEqual([]);
    expect(createBranchUniversalObjectFromEvent).not.toHaveBeenCalled();
  });

  // Both components wait for a session with the same event. The single call at the end shows that
  // the destroyed one makes no link, and that replacing the event by an equal copy adds none.
  it('makes a link once there is a user, but not after it has gone', async () => {
    const { fixture } = await show(tosca);
    const { fixture: gone } = await show(tosca);
    gone.destroy();
    startSession();
    fixture.componentRef.setInput('eventItem', { ...tosca });
    await fixture.whenStable();
    expect(createBranchUniversalObjectFromEvent).toHaveBeenCalledOnce();
  });

  it('tells a friend', async () => {
    startSession();
    const { fixture, element } = await show(tosca);
    expect(element.querySelector('qz-friends-list')).toBeNull();

    // Recording starts after the component is shown, so the fetch has to come after this point,
    // when the cookies are set.
    const actions = recordActions();
    store.dispatch(CookiesActions.setCookies({ cookies: {} }));
    await fixture.whenStable();
    expect(actions).toContainEqual(FriendsActions.fetch({ stati: ['APPROVED'], fetchWishlist: false }));
    store.dispatch(FriendsActions.fetchSuccess({ friends: [mika], status: 'APPROVED' }));
    await fixture.whenStable();

    element.querySelector<HTMLElement>('qz-friends-list button')!.click();
    // The click leads to the whole friend from the store, not just an id, together with the event
    // and its link.
    expect(sharing.shareWithFriend.mock.calls).toEqual([[mika, tosca, link]]);
  });
});
