/*
 * Dispatches real actions through TrackingEffects and UserTrackingEffects and checks what the
 * three faked services are told. The consent in the store decides: actions are passed on only
 * while it is given. The tracking service loads later than the first actions arrive, so the tests
 * on recorded events wait, while those on consent and identity look at once.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SocialAnalyticsPort } from '@app/core/platform/social-analytics.port';
import type { PrivacySettings, Region } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { SearchActions } from '@app/store/search/search.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { BranchProvider } from './branch.provider';
import { CleverTapProvider } from './clever-tap.provider';
import { TrackingEffects } from './tracking.effects';
import { UserTrackingEffects } from './user-tracking.effects';

describe('tracking', () => {
  const branch = { sendBranchEvent: vi.fn(), setIdentity$: vi.fn(), setTrackingDisabled: vi.fn() };
  const recordEvent = vi.fn<CleverTapProvider['recordEvent']>();
  const cleverTap = { recordEvent, setOptOut: vi.fn(), updateProfile: vi.fn() };
  const facebook = { logEvent: vi.fn(), setAdvertiserTrackingEnabled: vi.fn() };
  let store: Store;

  beforeEach(() => {
    vi.resetAllMocks();
    // The identity call fails in every test, so the effects have to go on working after its
    // rejection.
    branch.setIdentity$.mockRejectedValue('offline');
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [TrackingEffects, UserTrackingEffects] }),
        { provide: BranchProvider, useValue: branch },
        { provide: CleverTapProvider, useValue: cleverTap },
        { provide: SocialAnalyticsPort, useValue: facebook },
      ],
    });
    store = TestBed.inject<Store>(Store);
  });

  const allow = (allowTracking: boolean) =>
    store.dispatch(
      ProfileActions.updateTrackingSettingsSuccess({ privacySettings: { allowTracking } as PrivacySettings }),
    );
  // `searchUnsuccessful` carries no term of its own. The pair is expected to yield one recorded
  // event with the term of its search.
  const searchInVain = (searchTerm: string) => {
    store.dispatch(SearchActions.fetch({ searchTerm }));
    store.dispatch(SearchActions.searchUnsuccessful());
  };

  it('misses nothing while its tables load, and tells nothing from before or after the consent', async () => {
    searchInVain('before');
    allow(true);
    searchInVain('first');
    searchInVain('second');
    const terms = () => recordEvent.mock.calls.map(([, parameters]) => parameters?.['searchTerm']);
    // Both searches were dispatched before the service had loaded. They have to arrive in order,
    // each with its own term, not twice with the latest one.
    await waitFor(() => expect(terms()).toEqual(['first', 'second']));

    allow(false);
    searchInVain('after');
    allow(true);
    searchInVain('again');
    // That `again` directly follows `second` shows that `after` was dropped and not merely held
    // back until the next consent.
    await waitFor(() => expect(terms()).toEqual(['first', 'second', 'again']));
  });

  it.each([true, false])('tells all three services whether tracking is allowed: %s', (allowed) => {
    allow(allowed);
    // Two services are told the opposite of the consent and the third the consent itself: `true`
    // gives `false`, `false` and `true`.
    expect(cleverTap.setOptOut).toHaveBeenLastCalledWith(!allowed);
    expect(branch.setTrackingDisabled).toHaveBeenLastCalledWith(!allowed);
    expect(facebook.setAdvertiserTrackingEnabled).toHaveBeenLastCalledWith(allowed);
  });

  it.each([true, false])('says who the user is only if they agree: %s', (allowTracking) => {
    const privacySettings = { allowTracking } as PrivacySettings;
    store.dispatch(AuthActions.persistLogin({ user: { id: 7, privacySettings } }));
    store.dispatch(RegionActions.hasBeenChanged({ selectedRegion: {} as Region, userChangedRegion: false }));
    // The numeric id 7 is passed on as text. With consent, the login and the region change make
    // two profile updates; without it, there are none.
    expect(branch.setIdentity$.mock.calls).toEqual(allowTracking ? [['7']] : []);
    expect(cleverTap.updateProfile).toHaveBeenCalledTimes(allowTracking ? 2 : 0);
  });
});
