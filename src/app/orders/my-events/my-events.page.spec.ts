/*
 * Drives MyEventsPage through store actions, its Ionic hook and clicks on its tabs, and reads the
 * outcome from the roles of the drawn tabs. Each test starts with open(), which signs the user in
 * and starts the session before the page is created, then returns helpers bound to that page.
 * Orders reach the page through the store alone, with or without a new visit, because the two ways
 * lead to the tickets under different conditions. The clock is fixed, since nearness of a
 * performance depends on it.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { OrderItem } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { MyEventsPage } from './my-events.page';

/**
 * The tabs are told apart by their translation keys, which the test app shows in place of
 * translated texts.
 */
const WISHLIST = 'menu.favourites';
const TICKETS = 'order-overview.my-tickets';
const ARCHIVE = 'order-overview.archive';

/**
 * The performance id derives from the order's: order 1 has performance '101', order 2 has '201'.
 * They must differ, as the page remembers performances by id.
 */
const order = (id: number, date: string) =>
  ({
    id,
    ticketCount: 1,
    eventItem: {
      basicEventInfo: { name: `Event ${id}`, timeZoneId: 'Europe/Berlin' },
      selectedPerformance: { id: `${id}01`, date },
    },
  }) as OrderItem;

describe('MyEventsPage', () => {
  // Only Date is replaced. Timers stay real because expect.poll waits with them and would hang on
  // a stopped clock.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2031-03-20T18:00:00Z') }));
  afterEach(() => void vi.useRealTimers());

  function open({ wishlist = true, authenticated = true, hasSession = true } = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG: { wishlist } } }),
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({}) } } },
        { provide: NavController, useValue: {} },
        { provide: Router, useValue: { currentNavigation: () => null } },
        { provide: RouterService, useValue: {} },
        { provide: ModalController, useValue: {} },
        { provide: RegionSelectionService, useValue: {} },
        { provide: SubscriptionProvider, useValue: {} },
      ],
    });
    const store = TestBed.inject(Store);
    // Kept apart from the login, so that a test can start the session after the page has been
    // drawn.
    const startSession = () => {
      store.dispatch(CookiesActions.setCookies({ cookies: {} }));
      TestBed.tick();
    };
    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated } }));
    if (hasSession) startSession();
    const { fixture, all, texts } = show(MyEventsPage);
    const actions = recordActions();
    // Puts the result of a fetch straight into the store. The tick then runs the page's effect on
    // the orders, without a new visit.
    const receive = (...items: OrderItem[]) => {
      const result = { items, resultsCount: items.length, totalCount: 50 };
      store.dispatch(OrdersActions.fetchCurrentSuccess({ result }));
      TestBed.tick();
    };
    return {
      startSession,
      texts,
      selected: () => texts('[role=tab][aria-selected=true]'),
      receive,
      /** Comes to the page with these orders. */
      enter: (...items: OrderItem[]) => {
        // The orders must be in the store first, because ionViewWillEnter looks just once at those
        // at hand.
        receive(...items);
        fixture.componentInstance.ionViewWillEnter();
        TestBed.tick();
      },
      // Fails with a TypeError if no tab has that name, so a missing tab can't pass unnoticed.
      choose: (name: string) => {
        all('[role=tab]')
          .find(({ textContent }) => textContent.trim() === name)!
          .click();
        TestBed.tick();
      },
      /** Which lists the store was told of. */
      changes: () =>
        actions
          .splice(0)
          .flatMap((action) =>
            action.type === OrdersActions.tabChanged.type
              ? [(action as ReturnType<typeof OrdersActions.tabChanged>).isArchived]
              : [],
          ),
    };
  }

  // Tickets and archive need a login, the wish list needs the config's consent. With neither, no
  // tab is left and the invitation to sign in takes their place.
  it.each([
    { given: {}, tabs: [WISHLIST, TICKETS, ARCHIVE] },
    { given: { authenticated: false }, tabs: [WISHLIST] },
    { given: { wishlist: false }, tabs: [TICKETS, ARCHIVE] },
    { given: { wishlist: false, authenticated: false }, tabs: [], text: ['my-events.login-description'] },
  ])('has the tabs $tabs with $given', async ({ given, tabs, text = [] }) => {
    const { texts } = open(given);
    await expect.poll(() => texts('[role=tab]')).toEqual(tabs);
    // The content of a tab can show state texts too, so only keys of this page are compared.
    expect(texts('.state p').filter((each) => each.startsWith('my-events'))).toEqual(text);
  });

  it('leads to the tickets once for each performance that is near, and leaves the choice to the user', async () => {
    const { enter, choose, selected } = open();
    // At 18:00Z this one is an hour and a half away and its four hours have begun. The other
    // starts at 23:00Z, so its time comes at 19:00Z.
    const tonight = order(1, '2031-03-20T19:30:00Z');
    const later = order(2, '2031-03-20T23:00:00Z');
    enter();
    await expect.poll(selected).toEqual([WISHLIST]);
    enter(tonight, later);
    await expect.poll(selected).toEqual([TICKETS]);

    choose(WISHLIST);
    // Performance '101' is known by now and '201' is still too far off, so a second visit must
    // leave the wish list open.
    enter(tonight, later);
    await expect.poll(selected).toEqual([WISHLIST]);
    // Exactly four hours before the later performance, which counts already. The earlier one is
    // still near but known, so '201' alone causes the switch.
    vi.setSystemTime(Date.parse('2031-03-20T19:00:00Z'));
    enter(tonight, later);
    await expect.poll(selected).toEqual([TICKETS]);
  });

  // Any choice ends the wait for late orders, even one that has led back to the wish list. Without
  // a choice the orders still open the tickets.
  it.each([
    { choices: [], shown: TICKETS },
    { choices: [ARCHIVE], shown: ARCHIVE },
    { choices: [TICKETS, WISHLIST], shown: WISHLIST },
  ])('shows $shown when the orders come after the user has chosen $choices', async ({ choices, shown }) => {
    const { enter, receive, choose, selected } = open();
    enter();
    await expect.poll(selected).toEqual([WISHLIST]);
    choices.forEach(choose);
    // No new visit here: ionViewWillEnter would look for near performances regardless of the
    // user's choice.
    receive(order(1, '2031-03-20T19:30:00Z'));
    await expect.poll(selected).toEqual([shown]);
  });

  it('doesn’t ask for the wish lists of all friends at each visit', () => {
    const { enter } = open();
    // A recorder of its own, since the one in open() is reachable only through changes(), which
    // drops other actions.
    const actions = recordActions();
    enter();
    expect(actions.map(({ type }) => type)).not.toContain(FriendsActions.fetch.type);
  });

  it('tells the store which list is looked at, again once there is a session', () => {
    const { choose, changes, startSession } = open({ hasSession: false });
    choose(TICKETS);
    // Reading the changes also empties the record, so each expectation covers just the steps since
    // the one before.
    expect(changes()).toEqual([false]);
    choose(ARCHIVE);
    expect(changes()).toEqual([true]);
    startSession();
    // The list hasn't changed, yet the store must hear of it again: the archive was chosen before
    // the session began.
    expect(changes()).toEqual([true]);
    choose(WISHLIST);
    // The wish list is reported as not archived. The page compares the index with that of the
    // archive, here 0 with 2.
    expect(changes()).toEqual([false]);
  });
});
