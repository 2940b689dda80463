/*
 * Drives the artist effects through a store with a mocked HTTP backend and fake time. A test
 * dispatches actions, moves the clock, then takes the requests that have gone out and answers them
 * by hand, in the order it wants to examine. What comes of it is read from the selectors or from
 * the log of action types. Because time is fake, a batch leaves when a test advances the clock far
 * enough, not before.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { provideTestApp } from '@testing/app';
import { FavouriteArtistsEffects } from './favourite-artists.effects';

const FAILED = { status: 500, statusText: 'failed' };

describe('FavouriteArtistsEffects', () => {
  let log: string[];
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    // The debounce and the pauses between retries run on timers, so the fake ones have to be in
    // place before an effect starts one.
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [provideTestApp({ effects: [FavouriteArtistsEffects] })],
    });
    log = [];
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // Listens behind the reducers, so the log holds the actions that effects emit as well as those
    // a test dispatches, in their order.
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }: Action) => log.push(type));
  });
  afterEach(() => vi.useRealTimers());

  // match() takes the requests it returns off the backend's list of open ones. A second look with
  // the same arguments therefore finds only what was sent in between.
  const calls = (method: string, path: string) =>
    backend.match((request) => request.method === method && request.url.endsWith(path));
  const state = <T>(select: (state: object) => T) => store.selectSignal(select)();
  const add = (...names: string[]) =>
    names.forEach((name) => store.dispatch(ProfileActions.addArtist({ name })));

  it('adds artists in one call after a second of quiet, one call after the other', () => {
    // The names come at 0, 900 and 1800 ms, and each restarts the second of quiet. At 2700 ms
    // nothing has been sent; the next 100 ms complete the second after the last name.
    for (const name of ['Anna', 'Ben', 'Cleo']) {
      add(name);
      vi.advanceTimersByTime(900);
    }
    expect(calls('PUT', '/customer/artists')).toEqual([]);
    vi.advanceTimersByTime(100);
    const [first] = calls('PUT', '/customer/artists');
    expect(first.request.body).toEqual({ names: ['Anna', 'Ben', 'Cleo'] });

    add('Dora');
    vi.advanceTimersByTime(1000);
    // Dora's batch is complete, but it waits until the first call has been answered.
    expect(calls('PUT', '/customer/artists')).toEqual([]);
    first.flush(['Anna', 'Ben', 'Cleo']);
    const [second] = calls('PUT', '/customer/artists');
    expect(second.request.body).toEqual({ names: ['Dora'] });

    second.flush(null, FAILED);
    expect(state(UserSelectors.selectFavouriteArtists)).toEqual(['Anna', 'Ben', 'Cleo']);
    expect(log.slice(-2)).toEqual([ProfileActions.addArtistError.type, '[Alert] Show']);
  });

  it('removes artists in batches of their own, which wait for nobody', () => {
    add('Anna & Ben');
    // The two names are a second apart, so they make two batches. Neither the open PUT nor the
    // first DELETE holds up the second one.
    for (const name of ['Anna & Ben', 'Cleo+']) {
      store.dispatch(ProfileActions.removeArtist({ name }));
      vi.advanceTimersByTime(1000);
    }
    expect(calls('PUT', '/customer/artists')).toHaveLength(1);
    const urls = calls('DELETE', '/customer/artists').map(({ request }) => request.urlWithParams);
    // A bare & would start another parameter, and a bare + is commonly read as a space, so both
    // have to be encoded.
    expect(urls.map((url) => url.split('?')[1])).toEqual(['names=Anna%20%26%20Ben', 'names=Cleo%2B']);
  });

  it.each([
    { what: 'come', answers: [['Cleo'], ['Ben', 'Cleo']] },
    { what: 'are given', answers: [['Anna', 'Cleo'], ['Cleo']] },
  ])('keeps a removed artist away when the answers $what in another order', ({ answers }) => {
    store.dispatch(ProfileActions.fetchFavouriteArtistsSuccess({ artists: ['Anna', 'Ben', 'Cleo'] }));
    for (const name of ['Anna', 'Ben']) {
      store.dispatch(ProfileActions.removeArtist({ name }));
      vi.advanceTimersByTime(1000);
    }
    // The first row answers the second request with Cleo, then the first with a list that still
    // has Ben. In the second row the later request was carried out first, so its answer still has
    // Anna. Both must end with Cleo alone.
    const [first, second] = calls('DELETE', '/customer/artists');
    second.flush(answers[0]);
    first.flush(answers[1]);
    expect(state(UserSelectors.selectFavouriteArtists)).toEqual(['Cleo']);
  });

  it('fetches the favourites again when an answer is lost', () => {
    store.dispatch(ProfileActions.fetchFavouriteArtists());
    calls('GET', '/customer/artists')[0].error(new ProgressEvent('error'));
    // Long enough for the pause before the first retry. The lost request was taken off the list
    // above, so the next match is the new attempt.
    vi.advanceTimersByTime(10_000);
    calls('GET', '/customer/artists')[0].flush(['Anna']);
    expect(state(UserSelectors.selectFavouriteArtists)).toEqual(['Anna']);
  });

  it('shows the artists of the latest search, and none once it is cleared', () => {
    // The path ending also fits '/customer/artists', which does no harm here because this test
    // doesn't fetch the favourites.
    const search = (name: string) => {
      store.dispatch(ProfileActions.searchArtist({ name }));
      return calls('GET', '/artists')[0];
    };
    const old = search('Ann');
    search('Anna').flush(['Anna']);
    expect(old.cancelled).toBe(true);
    expect(state(UserSelectors.selectFoundArtists)).toEqual([{ name: 'Anna', favourite: false }]);

    const late = search('Ben');
    store.dispatch(ProfileActions.clearArtistSearch());
    expect(late.cancelled).toBe(true);
  });
});
