/*
 * Tests reducer, effects and selectors of the regions together, on a real store with a fake
 * storage and a fake HTTP back end. Most tests first dispatch requestCookiesSuccess, since no
 * region can be selected before there is an offer. The helpers choose and follow stand for the
 * user and a link, and nextCall waits for the request that a change leads to.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { lastValueFrom, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { RegionService } from '@app/core/session/region.service';
import { SessionStatus } from '@app/core/session/session-status';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { AuthActions } from '../auth/auth.actions';
import { DeepLinkActions } from '../deep-link/deep-link.actions';
import { initAction } from '../init.actions';
import { RegionActions } from './region.actions';
import { RegionEffects } from './regions.effects';
import { RegionsSelectors } from './regions.selectors';

const NORTH = { id: 1, label: 'Nordstadt' };
const SOUTH = { id: 3, label: 'Südstadt' };

describe('regions', () => {
  // One mock serves all tests, so its calls are cleared before each of them.
  const storage = { set: vi.fn<StorageService['set']>(() => Promise.resolve()) };
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    storage.set.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [RegionEffects] }),
        { provide: StorageService, useValue: storage },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  const state = () => store.selectSignal(RegionsSelectors.selectRegionState)();
  const choose = (regionId: number) =>
    store.dispatch(RegionActions.set({ regionId, userChangedRegion: true }));
  const follow = (regionId: number) =>
    store.dispatch(
      DeepLinkActions.performDeepLinkDataActions({ deepLinkData: { region: String(regionId) } }),
    );
  // The request goes out only after the write to storage has finished, so it has to be waited for.
  // Matching also takes it off the open requests, so the next call finds a newer one.
  const nextCall = () => waitUntil(() => backend.match(({ url }) => url.endsWith('/user/region'))[0]);

  it('comes back from storage, where damaged values count as missing', () => {
    // The broken list becomes an empty one without harming the selected region beside it.
    store.dispatch(initAction({ selectedRegion: JSON.stringify(SOUTH), availableRegions: '[oops' }));
    expect(state()).toEqual({ fetching: false, selectedRegion: SOUTH, availableRegions: [] });
  });

  it('calls the selected region by the name that the session has for it', () => {
    const label = () => store.selectSignal(RegionsSelectors.selectSelectedRegion)()?.label;
    store.dispatch(initAction({ selectedRegion: JSON.stringify(SOUTH) }));
    expect(label()).toBe('Südstadt');
    const renamed = { ...SOUTH, label: 'South town' };
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, renamed] }));
    expect(label()).toBe('South town');
    // This session no longer offers the region, so the label falls back to the one in the held
    // selection.
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH] }));
    expect(label()).toBe('Südstadt');
  });

  it.each([
    { session: { availableRegions: [SOUTH], config: { availableRegions: [NORTH] } }, offered: [NORTH] },
    { session: { availableRegions: [SOUTH], config: {} }, offered: [SOUTH] },
    { session: { availableRegions: [SOUTH], config: { availableRegions: [] } }, offered: [SOUTH] },
    { session: { config: {} }, offered: [] },
  ])('offers $offered of $session, and keeps the selection', ({ session, offered }) => {
    store.dispatch(initAction({ selectedRegion: JSON.stringify(SOUTH) }));
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, ...session }));
    expect(state()).toMatchObject({ selectedRegion: SOUTH, availableRegions: offered });
    // What is stored is the list that the reducer chose, even when it is empty.
    expect(storage.set).toHaveBeenCalledWith('availableRegions', JSON.stringify(offered));
  });

  it('stores a new region and tells the back end; no other choice does anything', async () => {
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, SOUTH] }));
    choose(SOUTH.id);
    expect(state().selectedRegion).toEqual(SOUTH);
    expect(storage.set).toHaveBeenCalledWith('selectedRegion', JSON.stringify(SOUTH));
    const call = await nextCall();
    expect(`${call.request.method} ${call.request.urlWithParams}`).toBe(
      'PUT https://api.example.test/rest/user/region?regionId=3&salesChannelKey=lk',
    );
    // The failure must not undo the choice: the region is still selected below.
    call.flush(null, { status: 500, statusText: 'failed' });

    storage.set.mockClear();
    // The first of these is already selected and the second isn't on offer, so neither may be
    // stored.
    choose(SOUTH.id);
    choose(99);
    expect(state().selectedRegion).toEqual(SOUTH);
    expect(storage.set).not.toHaveBeenCalled();
  });

  it('takes the region of a link once the first session has told which there are', () => {
    choose(SOUTH.id);
    // The wish is not lost, only waiting: there are no regions yet to check it against.
    expect(state().selectedRegion).toBeUndefined();
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, SOUTH] }));
    expect(state().selectedRegion).toEqual(SOUTH);
  });

  it.each([
    { what: 'a link names', choose: () => follow(SOUTH.id), counts: SOUTH },
    { what: 'the user chooses', choose: () => choose(SOUTH.id), counts: SOUTH },
    { what: 'the account has', choose: () => undefined, counts: NORTH },
  ])('goes on with the region that $what when the first session comes', ({ choose: chooseFirst, counts }) => {
    // The order matters: the account's region is set first, and loginSuccess then releases the
    // held choice, which wins by coming last.
    const comeWithAccount = () => {
      store.dispatch(RegionActions.set({ regionId: NORTH.id, userChangedRegion: false }));
      store.dispatch(AuthActions.loginSuccess());
    };
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, SOUTH] }));
    chooseFirst();
    comeWithAccount();
    // For the first two cases the selection goes to NORTH with the account and back to SOUTH on
    // loginSuccess. In the third nothing was held, so NORTH stays.
    expect(state().selectedRegion).toEqual(counts);

    // Later, somebody signs in.
    comeWithAccount();
    // The held choice was good for one login only, so now the account's region stands.
    expect(state().selectedRegion).toEqual(NORTH);
  });

  it('lets others wait for the back end from the moment of the choice, however slow the storage', async () => {
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, SOUTH] }));
    // Keeps the next write pending until the subject completes, as a slow storage would.
    const stored$ = new Subject<void>();
    storage.set.mockReturnValueOnce(lastValueFrom(stored$));
    choose(SOUTH.id);
    const settled = vi.fn();
    TestBed.inject(RegionService).settled$.subscribe({ complete: settled });
    // No request has been sent at this point, yet the service already counts the change as
    // unsettled.
    expect(settled).not.toHaveBeenCalled();

    // lastValueFrom resolves only on completion, with the last value, so both calls are needed to
    // finish the write.
    stored$.next();
    stored$.complete();
    (await nextCall()).flush(null);
    await expect.poll(() => settled.mock.calls.length).toBe(1);
  });

  it('remembers what the back end has heard, unless a session on its way may tell otherwise', async () => {
    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions: [NORTH, SOUTH] }));
    const { request } = TestBed.inject(SessionStatus);
    const known = () => storage.set.mock.calls.filter(([key]) => key === 'knownRegion');

    // While a session request is running, its answer may still bring another region, so nothing is
    // remembered.
    request.set('running');
    choose(SOUTH.id);
    (await nextCall()).flush(null);
    expect(known()).toEqual([]);

    // The regions alternate through this test because choosing the selected one again would send
    // no request.
    choose(NORTH.id);
    const call = await nextCall();
    // The session request ends between the call and its answer. As it was running when the call
    // went out, the region still isn't remembered.
    request.set('none');
    call.flush(null);
    expect(known()).toEqual([]);

    choose(SOUTH.id);
    (await nextCall()).flush(null);
    // Here no session request was under way at any time during the call, so the region is
    // remembered.
    expect(known()).toEqual([['knownRegion', SOUTH.id]]);
    // Clears the earlier entry so that the last expectation sees only the final call.
    storage.set.mockClear();

    choose(NORTH.id);
    (await nextCall()).flush(null);
    expect(known()).toEqual([['knownRegion', NORTH.id]]);
  });
});
