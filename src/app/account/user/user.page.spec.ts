/*
 * Checks which sections the user page shows to whom, when it loads its data and where the version
 * button leads. The page is rendered with its child components left as empty tags, so the sections
 * can be read from the tag names without running them. `show` sets up the selectors, the
 * configuration and the spies for a case and returns what the tests look at. Loading depends on
 * the session being ready and on who is signed in, and two tests follow that through the
 * dispatched action types.
 */
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { MockStore } from '@ngrx/store/testing';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderedMap } from 'immutable';
import { of } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import type { UserSubscription } from '@app/core/records';
import { ContributionService } from '@app/payment/contribution.service';
import { FilterSubscriptionsToShowInProfilePipe } from '@app/shared/pipes/filter-subscriptions-to-show-in-profile.pipe';
import { LocalePipe } from '@app/shared/pipes/locale.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { provideTestApp } from '@testing/app';
import { UserPage } from './user.page';

/**
 * The base of the cases below, which override single fields to make a membership hidden, pending
 * or active.
 */
const membership = { id: 1, label: 'Member', showInProfile: true, activationPossible: true };

/**
 * All fields are optional; what a case leaves out falls back to a visitor with a ready session,
 * the plain edition and no memberships.
 */
interface Case {
  authenticated?: boolean;
  cookiesInitialized?: boolean;
  edition?: Partial<AppConfig>;
  memberships?: UserSubscription[];
}

describe('UserPage', () => {
  const navigateForward = vi.fn();
  // Emits at once and completes, so the contributions are there without waiting and a call count
  // equals the number of loads.
  const fetchContributions$ = vi.fn(() => of([{ orderId: 1 }]));

  async function show({
    authenticated = false,
    cookiesInitialized = true,
    edition = {},
    memberships = [],
  }: Case) {
    // The override replaces the page's imports with its pipes alone. `CUSTOM_ELEMENTS_SCHEMA` then
    // lets Angular accept the unknown `qz-` tags, which stay in the DOM as inert elements.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              ...edition,
            },
          },
          selectors: [
            { selector: AuthSelectors.authenticated, value: authenticated },
            { selector: CookiesSelectors.cookiesInitialized, value: cookiesInitialized },
            {
              selector: SubscriptionsSelectors.selectAvailableAndSubscribed,
              value: OrderedMap(memberships.map((entry) => [entry.id, entry])),
            },
          ],
        }),
        { provide: NavController, useValue: { navigateForward } },
        { provide: ContributionService, useValue: { fetchContributions$ } },
      ],
    }).overrideComponent(UserPage, {
      set: {
        imports: [FilterSubscriptionsToShowInProfilePipe, LocalePipe, TranslatePipe],
        schemas: [CUSTOM_ELEMENTS_SCHEMA],
      },
    });
    // Placed before the component is created, since the page already dispatches during its
    // creation. The spy still passes the actions on.
    const dispatch = vi.spyOn(TestBed.inject(MockStore), 'dispatch');
    const fixture = TestBed.createComponent(UserPage);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Sections are the direct children of the content apart from rules and buttons. Their names
    // lose the common prefix and suffix: `qz-user-voucher-credit-overview` becomes
    // `voucher-credit`, and a plain `section` element keeps its name.
    return {
      page: fixture.componentInstance,
      version: element.querySelector('button'),
      sections: [...element.querySelectorAll('#content > :not(hr, button)')].map(({ localName }) =>
        localName.replace(/^qz-user-|-overview$/g, ''),
      ),
      // A function, so that a test can ask again after further events and get the calls so far.
      dispatched: () => dispatch.mock.calls.map(([action]) => (action as unknown as { type: string }).type),
    };
  }

  beforeEach(() => vi.clearAllMocks());

  // The memberships decide about the discounts. The customer has one that is not to be shown and
  // one that is pending and can't be activated, so the section is missing; an active one brings it
  // back even when activation is no longer possible. The second membership needs its own id,
  // because the map is keyed by it and would otherwise keep just one.
  it.each<Case & { who: string; sees: string }>([
    { who: 'a visitor', sees: 'profile voucher-credit settings legal' },
    {
      who: 'a visitor with memberships and sponsors to see',
      memberships: [membership],
      edition: { fundedByLogos: ['city.svg'] },
      sees: 'profile voucher-credit discounts settings legal section',
    },
    {
      who: 'a customer',
      authenticated: true,
      memberships: [
        { ...membership, showInProfile: false },
        {
          ...membership,
          id: 2,
          activationPossible: false,
          subscriptionMembership: { subscriptionState: 'PENDING' },
        },
      ],
      sees: 'profile tickets voucher-credit payment contribution settings legal account',
    },
    {
      who: 'a member where nobody can sign up any more',
      authenticated: true,
      memberships: [
        { ...membership, activationPossible: false, subscriptionMembership: { subscriptionState: 'ACTIVE' } },
      ],
      sees: 'profile tickets voucher-credit payment discounts contribution settings legal account',
    },
    {
      who: 'a customer of an edition without tickets and credits',
      authenticated: true,
      edition: {
        hideCreditPurchase: true,
        hideCreditRedemption: true,
        pages: { accountPage: { hideTickets: true } },
      },
      sees: 'profile payment contribution settings legal account',
    },
  ])('$who sees $sees', async ({ sees, ...given }) => {
    // Compared as one string, so the order of the sections is checked along with their presence.
    expect((await show(given)).sections.join(' ')).toBe(sees);
  });

  it('loads at its creation, and again each time it is entered', async () => {
    const { page, dispatched } = await show({ authenticated: true });
    const once = ['[Subscription] Fetch List', '[Subscription] Fetch My Subscriptions'];
    // Signed in with a ready session, the page loads both lists without having been entered.
    expect(dispatched()).toEqual(once);
    page.ionViewDidEnter();
    expect(dispatched()).toEqual([...once, ...once]);
    // Once at the creation and once on entering; the contributions come from a service and so
    // don't show up among the actions.
    expect(fetchContributions$).toHaveBeenCalledTimes(2);
  });

  it('waits for the session, and then follows who is signed in', async () => {
    const { page, dispatched } = await show({ cookiesInitialized: false });
    // Entering the page doesn't get around the wait for the session.
    page.ionViewDidEnter();
    expect(dispatched()).toEqual([]);

    const store = TestBed.inject(MockStore);
    // Overriding a selector alone emits nothing; `refreshState` is what makes the store pass the
    // new value to its subscribers.
    store.overrideSelector(CookiesSelectors.cookiesInitialized, true);
    store.refreshState();
    // Still a visitor at this point, so the general list is fetched but not the user's own
    // subscriptions.
    expect(dispatched()).toEqual(['[Subscription] Fetch List']);
    store.overrideSelector(AuthSelectors.authenticated, true);
    store.refreshState();
    // Only the last action is checked, which leaves open whether the general list is fetched again
    // on signing in.
    expect(dispatched().at(-1)).toBe('[Subscription] Fetch My Subscriptions');
  });

  it.each([true, false])('the version leads to the onboarding when there is one: %s', async (onboarding) => {
    const { version } = await show({ edition: { onboarding } });
    // The optional call lets the case without onboarding pass whether the button is absent or does
    // nothing; either way no navigation may follow.
    version?.click();
    expect(navigateForward.mock.calls).toEqual(onboarding ? [['/intro']] : []);
  });
});
