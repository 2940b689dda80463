/*
 * Runs the link effects with the root reducers against a fake HTTP backend and checks which
 * actions a link leads to. A test saves and handles a link, answers the click request if there is
 * one, and compares the recorded actions without the bookkeeping around them. Whether a request
 * goes out depends on the link being a Branch link and on a signed-in user.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { provideStore, ScannedActionsSubject, Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { DevicePort } from '@app/core/platform/device.port';
import type { DeepLinkData } from '@app/core/records';
import { provideTestConfig } from '../../../testing/saleschannel-config';
import { AuthActions } from '../auth/auth.actions';
import { RouterActions } from '../overlays/router.actions';
import { ReferralActions } from '../referral/referral.actions';
import { RegionActions } from '../regions/region.actions';
import { rootReducers } from '../root.reducer';
import { DeepLinkActions } from './deep-link.actions';
import { DeepLinkEffects } from './deep-link.effects';
import { DeepLinkSelectors } from './deep-link.selectors';

const REFERRAL: DeepLinkData = {
  isBranchLink: true,
  branchLinkId: '88',
  url: 'https://link.example.test/abc',
  timestamp: '2024-12-03T10:00:00.000Z',
  feature: 'referral',
  region: '3',
  deeplinkUrl: 'referrallandingpage',
  secureToken: 's',
  clientToken: 'c',
  email: 'ida@example.test',
};
const FOLLOWED = [
  RegionActions.set({ regionId: 3, userChangedRegion: false }),
  RouterActions.navigate(['referrallandingpage']),
  AuthActions.tokenLogin({ secureToken: 's', clientToken: 'c', userEmail: 'ida@example.test' }),
];

describe('following a link', () => {
  let actions: Action[];
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(rootReducers),
        provideEffects(DeepLinkEffects),
        provideTestConfig(),
        { provide: DevicePort, useValue: { getId: () => Promise.resolve('device') } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    actions = [];
    // Actions arrive here after the reducers have run. The subject replays nothing, so what the
    // store dispatched while starting is not recorded.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => actions.push(action));
  });

  // Saving has to come first: without a click to register, handling runs through at once and
  // clears the saved link, and a later save would leave it waiting.
  const follow = (deepLinkData: DeepLinkData) => {
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData }));
  };
  const signIn = () => store.dispatch(AuthActions.persistLogin({ user: { id: 7, authenticated: true } }));
  // The request goes out only after promises such as the device id have resolved, so this polls
  // until one matches instead of expecting it at once.
  const nextClick = () =>
    vi.waitUntil(() => backend.match('https://api.example.test/rest/deeplinking/click').at(0));
  // Drops the link's own steps and the sign-in made by `signIn`, which the tests dispatch
  // themselves. Other auth actions stay in the list.
  const consequences = () => actions.filter(({ type }) => !/^\[(DeepLink|Auth\] Persist)/.test(type));

  it('registers the click of an attribution link first', async () => {
    signIn();
    follow(REFERRAL);
    const click = await nextClick();
    expect(click.request.body).toMatchObject({
      clickDate: REFERRAL.timestamp,
      url: REFERRAL.url,
      clickedById: 7,
      uuid: 'device',
      currentSalesChannelKey: 'lk',
      linkId: '88',
    });
    expect(click.request.headers.get('Content-Type')).toBe('application/vnd.zbq.deeplink-click.v1+json');
    // Nothing is followed while the click is pending, since its id has to be known for the
    // referral.
    expect(consequences()).toEqual([]);

    click.flush({ id: 77 });
    expect(consequences()).toEqual([
      ReferralActions.setReferralLinkClick({ referralLinkClickId: 77 }),
      ...FOLLOWED,
    ]);
    expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()).toBeUndefined();
  });

  it('goes on without a click when it can not be registered, and when nobody has a session', async () => {
    follow(REFERRAL);
    expect(consequences()).toEqual(FOLLOWED);

    actions.length = 0;
    signIn();
    // A copy is needed, because the effect skips a link that is the same object as the one before
    // it.
    follow({ ...REFERRAL });
    // The failure yields the link without a click id, so no referral action is among the
    // consequences.
    (await nextClick()).flush(null, { status: 500, statusText: 'failed' });
    expect(consequences()).toEqual(FOLLOWED);
  });

  it('registers one click for a link that is asked for again meanwhile; a newer link takes its place', async () => {
    signIn();
    follow(REFERRAL);
    const click = await nextClick();
    // The same object again is filtered out before `switchMap`, which would otherwise cancel the
    // running request and start a second one.
    store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData: REFERRAL }));
    expect(click.cancelled).toBe(false);

    // This link needs no click and passes straight through. Switching to it unsubscribes from the
    // pending request, so nothing of the referral follows.
    follow({ isBranchLink: false, deeplinkUrl: 'app/home' });
    expect(click.cancelled).toBe(true);
    expect(consequences()).toEqual([RouterActions.navigate(['app/home'])]);
  });

  it('does nothing for a link that names nothing usable', () => {
    // A click id counts only together with the feature 'referral', and empty strings count as
    // absent.
    const cases: DeepLinkData[] = [{}, { linkClickId: 5 }, { region: '', deeplinkUrl: '' }];
    for (const deepLinkData of cases) {
      follow(deepLinkData);
      expect(consequences(), JSON.stringify(deepLinkData)).toEqual([]);
    }
    expect(store.selectSignal(DeepLinkSelectors.selectDeepLinkData)()).toBeUndefined();
  });
});
