/*
 * Tests the effects together with the store and the provider: actions go in, requests to a fake
 * back end are answered by hand, and selectors show the outcome. The last test sends no request
 * and checks just how the store merges hosts.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { Host } from '@app/core/records';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { HostsEffects } from './hosts.effects';

/**
 * The description matters: a host that has one counts as complete and is not fetched alone again.
 */
const hostDetails = { description: 'Since 1869' };
const opera = { id: 1, hostBasicInfo: { name: 'Oper' }, hostDetails };
const circus = { id: 2, hostBasicInfo: { name: 'Zirkus' }, hostDetails };

describe('hosts', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp({ effects: [HostsEffects] })],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  const state = () => store.selectSignal(HostItemsSelectors.selectHostState)();
  // Waits, because the provider is loaded on demand and the request comes later than the action.
  // `endsWith` keeps the list at /hostscache apart from /hostscache/2.
  const request = (path: string) => waitUntil(() => backend.match(({ url }) => url.endsWith(path)).at(0));
  const list = (...items: Host[]) => ({ items, resultsCount: items.length, totalCount: items.length });

  it('come with the whole list at the first question, then one by one, and only once', async () => {
    // Nothing is loaded yet, so this one action leads to two requests. The list's answer lacks the
    // host asked for, which its own request then brings.
    store.dispatch(HostsActions.getOrFetchSingle({ hostId: 2 }));
    (await request('/hostscache')).flush(list(opera));
    (await request('/hostscache/2')).flush(circus);
    expect(state()).toMatchObject({ loaded: true, fetching: false });
    expect(store.selectSignal(HostItemsSelectors.select(2))()).toEqual(circus);

    // Hosts 1 and 2 are in the store with a description and cause no request; just the unknown 3
    // does.
    store.dispatch(HostsActions.getOrFetchSingle({ hostId: 1 }));
    store.dispatch(HostsActions.getOrFetchSingle({ hostId: 2 }));
    store.dispatch(HostsActions.getOrFetchSingle({ hostId: 3 }));
    (await request('/hostscache/3')).flush(null, { status: 404, statusText: 'not found' });
    // Fails if a request for 1 or 2, or a second one for the list, is open.
    backend.verify();
    expect(state().fetching).toBe(false);
  });

  it('are asked for alone where the list leaves out their details', async () => {
    const listed = { id: 1, hostBasicInfo: { name: 'Oper', markerLabel: 'O' } };
    // Marks the list as loaded, while the missing description still calls for a request for this
    // host.
    store.dispatch(HostsActions.fetchSuccess({ hosts: [listed], reset: true, fetchOther: false }));
    store.dispatch(HostsActions.getOrFetchSingle({ hostId: 1 }));
    (await request('/hostscache/1')).flush(opera);

    const whole = { ...listed, hostDetails };
    expect(store.selectSignal(HostItemsSelectors.select(1))()).toEqual(whole);
    // The same short list again: `reset` must not drop the details fetched in between.
    store.dispatch(HostsActions.fetchSuccess({ hosts: [listed], reset: true, fetchOther: false }));
    expect(store.selectSignal(HostItemsSelectors.select(1))()).toEqual(whole);
  });

  it('of a search result stand apart', async () => {
    const queryOptions = { queryUri: '/hosts/found', queryData: {}, fetchOther: true };

    store.dispatch(HostsActions.fetch({ queryOptions }));
    (await request('/hosts/found')).flush(list(circus));

    // `loaded` stays false, as a search result is not the full list; a later question for a host
    // would still fetch that.
    expect(state()).toMatchObject({ loaded: false, loadedItems: 1 });
    expect([state().list.size, [...state().otherHosts.keys()]]).toEqual([0, [2]]);
  });

  it('keep what a shorter answer leaves out', () => {
    const known = {
      ...opera,
      hostBasicInfo: { name: 'Oper', markerLabel: 'O' },
      hostDetails: { address: 'Platz 1' },
    };
    store.dispatch(HostsActions.fetchSuccess({ hosts: [known], reset: true, fetchOther: false }));

    // Carries neither `markerLabel` nor `hostDetails`. The merge reaches into `hostBasicInfo`: the
    // name changes, the label stays.
    const renamed = { id: 1, hostBasicInfo: { name: 'Staatsoper' } };
    store.dispatch(HostsActions.fetchByQueryItemIdSuccess({ queryItemId: 9, hostsResult: list(renamed) }));

    expect([...store.selectSignal(HostItemsSelectors.selectHostsForQueryItem(9))().values()]).toEqual([
      { ...known, hostBasicInfo: { name: 'Staatsoper', markerLabel: 'O' } },
    ]);
  });
});
