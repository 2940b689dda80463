/*
 * Checks how the stored tiles, events and hosts follow from actions, answers, timers and the
 * network signal. Each test starts the content state, dispatches or loads something, moves the
 * fake clock and then looks at the waiting requests, the recorded actions or the keys in the
 * store. The clock matters: lists are requested shortly after their group, and changes of session
 * or region are gathered before a reset and a reload. An answer of null stands for a request that
 * got lost.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { DeepLinkData, QueryItem } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { event, host, listOf, setUpContent, startContent, tile } from '@testing/content';

/**
 * The payload for group 2, in region 1 unless a test changes the region.
 */
const home = (regionId = 1) => ({ queryData: { groupId: 2, regionId } });

describe('the tiles in the store', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  function start(...setting: Parameters<typeof setUpContent>) {
    const { backOnline$ } = setUpContent(...setting);
    const content = startContent();
    // Spreads the keys of a selected collection, so that both the ids and their order can be
    // compared.
    const keys = (selector: (state: object) => { keys: () => Iterable<unknown> }) => [
      ...content.store.selectSignal(selector)().keys(),
    ];
    // Brings a group into the store. The 10 ms afterwards let the requests for the lists behind
    // its tiles go out.
    const load = (...tiles: QueryItem[]) => {
      content.store.dispatch(QueryItemActions.fetchHomeCategories(home()));
      content.answer('groupId=2', listOf(...tiles));
      vi.advanceTimersByTime(10);
    };
    const feed = () => keys(QueryItemsSelectors.selectQueryItemsByGroupId(2));
    return { ...content, backOnline$, keys, load, feed };
  }

  it('sorts a group by priority, and files each list by what it holds, whatever happens to the others', () => {
    const { load, answer, waiting, keys, feed } = start();
    load(
      tile(5),
      tile(3, { queryUri: '/children' }),
      tile(1, { queryUri: '/events', queryData: { allPerformances: true } }),
      tile(4, { queryUri: '/broken' }),
      tile(2, { queryUri: '/hostscache' }),
    );
    // The broken list fails first, so the others have to arrive in spite of it.
    answer('/broken', null);
    answer('/events', listOf(event(9, 1), event(9, 2)));
    answer('/hostscache', listOf(host(8), host(7)));
    answer('/children', listOf(tile(12), tile(11)));

    expect(waiting('')).toEqual([]);
    expect(feed()).toEqual([1, 2, 3, 4, 5]);
    // Both performances of event 9 are kept, under keys of their own.
    expect(keys(EventItemsSelectors.selectEventsForQueryItem(1, true))).toEqual(['901', '902']);
    // Hosts stay in the order of the answer, 8 before 7, whereas the tiles 12 and 11 below come
    // out sorted.
    expect(keys(HostItemsSelectors.selectHostsForQueryItem(2))).toEqual([8, 7]);
    expect(keys(QueryItemsSelectors.selectSubcategories(3))).toEqual([11, 12]);
  });

  it('replaces a group with every answer, but its lists only with a reload', () => {
    const { store, load, answer, keys, feed } = start();
    const row = tile(2, { queryUri: '/children' });
    const children = () => keys(QueryItemsSelectors.selectSubcategories(2));
    load(tile(1), row);
    answer('/children', listOf(tile(12), tile(13)));
    load(row);
    answer('/children', listOf(tile(11), tile(13)));
    // Tile 1 is gone from the group, but the list is merged: 12 and 13 joined by 11 and 13 give
    // 11, 12 and 13.
    expect([feed(), children()]).toEqual([[2], [11, 12, 13]]);

    // A new artist sets off a real reload. The old list stays visible until its answer arrives,
    // and that answer then replaces it.
    store.dispatch(ProfileActions.addArtistSuccess({ artists: [] }));
    vi.advanceTimersByTime(100);
    answer('groupId=2', listOf(row));
    vi.advanceTimersByTime(10);
    expect(children()).toEqual([11, 12, 13]);
    answer('/children', listOf(tile(13)));
    expect(children()).toEqual([13]);
  });

  it('renews a list as far as it has been scrolled, and empties one whose events are over', () => {
    const { store, load, answer, keys } = start();
    const row = tile(1, { queryUri: '/events', queryData: { limit: 2 } });
    const events = () => keys(EventItemsSelectors.selectEventsForQueryItem(1, true));
    load(row);
    answer('/events', listOf(event(1), event(2)));
    // Adds a third event, as a further page would, to the two that the tile's own limit allows.
    store.dispatch(
      EventsActions.fetchByQueryItemIdSuccess({
        queryItemId: 1,
        eventsResult: listOf(event(3)),
        performancesAsEvents: false,
      }),
    );
    const reload = () => {
      store.dispatch(QueryItemActions.reloadQueryItemGroups());
      answer('groupId=2', listOf(row));
      vi.advanceTimersByTime(10);
    };

    reload();
    // Three events were held, so the reload asks for three instead of the tile's two.
    answer('/events?limit=3', listOf(event(2), event(3), event(4)));
    expect(events()).toEqual(['201', '301', '401']);
    reload();
    // Not every back end tells more at once than the tile asks for.
    answer('/events?limit=3', null);
    // When the larger request fails, the tile's own limit is tried next. Its empty answer counts
    // as a result and clears the list.
    answer('/events?limit=2', listOf());
    expect(events()).toEqual([]);
  });

  // Requests for the group and its list in region 1 are still open when the region changes. All of
  // them must be gone afterwards, so that no late answer can overwrite region 2.
  it('ends with the new region when it is changed during a slow load', () => {
    const { store, load, answer, waiting, changeRegion, feed } = start();
    load(tile(1, { queryUri: '/events' }));
    store.dispatch(QueryItemActions.fetchByGroupId(home()));
    store.dispatch(QueryItemActions.fetchHomeCategories(home()));

    changeRegion(2);
    store.dispatch(QueryItemActions.fetchHomeCategories(home(2)));
    vi.advanceTimersByTime(200);

    expect([...waiting('regionId=1'), ...waiting('/events')]).toEqual([]);
    // The page's request serves the reload as well.
    answer('groupId=2&regionId=2', listOf(tile(2)));
    expect(feed()).toEqual([2]);
  });

  // In both cases the open request belongs to the former rights. It is cancelled, and exactly one
  // new request takes its place.
  it.each([
    { who: 'a visitor', change: AuthActions.resetAfterAuth() },
    { who: 'a customer without the membership', change: SubscriptionActions.resetAfterSuccess() },
  ])("doesn't take what was asked for $who as the member's content", ({ change }) => {
    const { store, waiting } = start();
    store.dispatch(QueryItemActions.fetchHomeCategories(home()));
    const [former] = waiting('groupId=2');
    store.dispatch(change);
    vi.advanceTimersByTime(200);
    expect(former.cancelled).toBe(true);
    expect(waiting('groupId=2')).toHaveLength(1);
  });

  it("resets once after a burst of changes, then reloads the edition's groups and a waiting link", () => {
    const { store, actions, changeRegion } = start({
      edition: { queryItemGroups: { home: 2, community: 7 } },
    });
    const deepLinkData = {} as DeepLinkData;
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    store.dispatch(AuthActions.loginSuccess());
    changeRegion(2);
    // One millisecond short of 100, so the next change still belongs to the same burst.
    vi.advanceTimersByTime(99);
    store.dispatch(AuthActions.resetAfterAuth());
    // Empties the recording array in place, because later actions are written into this same
    // array.
    actions.length = 0;

    // Counted from the last change: up to 199 ms there is just one reset for three changes, and
    // the reloads follow at 200 ms.
    vi.advanceTimersByTime(199);
    expect(actions).toEqual([QueryItemActions.resetToDefaultState()]);
    vi.advanceTimersByTime(1);
    const resetQueryItemEntitiesList = true;
    // The first two actions are left out here; the reset was compared above. The waiting link
    // comes last, after both groups have been asked for.
    expect(actions.slice(2)).toEqual([
      QueryItemActions.fetchCommunityCategories({
        queryData: { groupId: 7, regionId: 2 },
        resetQueryItemEntitiesList,
      }),
      QueryItemActions.fetchHomeCategories({ ...home(2), resetQueryItemEntitiesList }),
      DeepLinkActions.handleDeepLinkData({ deepLinkData }),
    ]);
  });

  // A list that is still on its way doesn't count as a failure, so the first signal changes
  // nothing. Once the list is lost, the same signal asks for the group again.
  it('reloads when the network is back, but only after a failure', () => {
    const { load, answer, waiting, backOnline$ } = start();
    load(tile(1, { queryUri: '/events' }));
    backOnline$.next();
    expect(waiting('groupId=2')).toHaveLength(0);

    answer('/events', null);
    backOnline$.next();
    expect(waiting('groupId=2')).toHaveLength(1);
  });

  // A plain reload must not hand the link on; in the burst test above that happens after a change
  // of session.
  it('leaves a link that waits for the session alone', () => {
    const { store, actions } = start();
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData: {} }));
    store.dispatch(QueryItemActions.reloadQueryItemGroups());
    expect(actions.map(({ type }) => type)).not.toContain(DeepLinkActions.handleDeepLinkData.type);
  });

  it('reloads after growing pauses until nothing gets lost, but not for a list that is refused', () => {
    // Takes the random share out of the pauses, so that they can be checked to the millisecond.
    vi.spyOn(Math, 'random').mockReturnValue(0);
    const { load, answer, waiting } = start({ edition: { queryItemGroups: { home: 2 } } });
    const row = tile(1, { queryUri: '/events' });
    // Nothing may be asked one millisecond before the pause is over, and the group must be asked
    // for when it is.
    const reloadAfter = (pause: number) => {
      vi.advanceTimersByTime(pause - 1);
      expect(waiting('groupId=2')).toEqual([]);
      vi.advanceTimersByTime(1);
      answer('groupId=2', listOf(row));
      vi.advanceTimersByTime(10);
    };
    load(row);
    // Each further loss doubles the pause, from 5 seconds up to 320.
    for (const pause of [5000, 10_000, 20_000, 40_000, 80_000, 160_000, 320_000]) {
      answer('/events', null);
      reloadAfter(pause);
    }
    answer('/events', listOf(event(1)));
    vi.advanceTimersByTime(100_000);
    expect(waiting('')).toEqual([]);

    // The success in between has reset the series, so this loss waits 5 seconds again and not 640.
    load(row);
    answer('/events', null);
    reloadAfter(5000);
    // A status of 500 is an answer of the back end, unlike a lost request, and no reload follows
    // it.
    waiting('/events')[0].flush(null, { status: 500, statusText: 'failed' });
    vi.advanceTimersByTime(1_000_000);
    expect(waiting('')).toEqual([]);
  });

  // Unlike in the test with the failure, the group's own request is open here. The signal cancels
  // it and sends it anew, without waiting for a pause.
  it('asks anew in another network what hangs in the one before', () => {
    const { store, answer, waiting, backOnline$, feed } = start();
    store.dispatch(QueryItemActions.fetchHomeCategories(home()));
    const [hanging] = waiting('groupId=2');
    backOnline$.next();
    expect(hanging.cancelled).toBe(true);
    answer('groupId=2', listOf(tile(1)));
    expect(feed()).toEqual([1]);
  });
});
