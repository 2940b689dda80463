/*
 * Follows a link from the answer of the attribution session, through the store, to the moment it
 * is handed over for handling. The tests play the session's answers with `initSession` and record
 * the dispatched actions, since the order of intro, login and link decides when
 * `handleDeepLinkData` appears. The last two call `parseDeepLinkData` directly and check which
 * route and parameters win. All share one `runtime` object, which is reset before each test.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import type { Runtime } from '@app/core/platform/runtime';
import { RUNTIME } from '@app/core/platform/runtime';
import { IntroActions } from '@app/store/app/intro.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { keepLink, takeKeptLink } from '@app/store/deep-link/kept-link';
import { provideTestApp, recordActions } from '@testing/app';
import { BranchProvider } from './branch.provider';

describe('BranchProvider', () => {
  const runtime: Runtime = { isNative: true, platform: 'ios', isTablet: false };
  const initSession = vi.fn<() => Promise<Record<string, unknown>>>();
  let actions: Action[];
  let provider: BranchProvider;
  let store: Store;

  beforeEach(() => {
    // By default a session brings no link. Tests queue their answer for one call, so a second
    // `init` finds nothing new.
    initSession.mockReset().mockResolvedValue({});
    Object.assign(runtime, { isNative: true, platform: 'ios' });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: RUNTIME, useValue: runtime },
        { provide: AttributionLinksPort, useValue: { initSession } },
      ],
    });
    provider = TestBed.inject(BranchProvider);
    store = TestBed.inject<Store>(Store);
    actions = recordActions();
  });

  /** Starts the session and lets its answer arrive. */
  async function init(): Promise<void> {
    provider.init();
    // A timer runs after the pending promise callbacks, so the session's answer has been dealt
    // with by then.
    await new Promise((resolve) => setTimeout(resolve));
  }
  const handled = () => actions.filter(({ type }) => type === DeepLinkActions.handleDeepLinkData.type);

  it('holds a plain link back until the intro is over, then hands it over once', async () => {
    initSession.mockResolvedValueOnce({
      '+non_branch_link': 'app://performances/1/2?region=3&promotion_code=X&token=stolen',
    });
    await init();
    // This second session is empty and must not displace the link that still waits.
    await init();
    store.dispatch(AuthActions.loginSuccess());
    expect(handled()).toEqual([]);

    store.dispatch(IntroActions.introFinished());
    // The query's `token` doesn't appear, as a plain link may not bring one. The remaining
    // parameters stay strings, and `promotion_code` is renamed.
    const deepLinkData = {
      isBranchLink: false,
      deeplinkUrl: 'performances/1/2',
      region: '3',
      promotionCode: 'X',
    };
    expect(handled()).toEqual([DeepLinkActions.handleDeepLinkData({ deepLinkData })]);

    // Marks the link as dealt with. Another start of the session must not hand it over again.
    store.dispatch(DeepLinkActions.performDeepLinkDataActions({ deepLinkData }));
    await init();
    expect(handled()).toHaveLength(1);
  });

  // The intro is over in all cases, so the login is the one thing left to wait for. A route to
  // `myticket` goes ahead without it, even from a Branch link, whereas a referral, a Branch link
  // without a route and a link with a token are held back.
  it.each([
    { link: { deeplinkUrl: 'myticket/1' }, waits: false },
    { link: { isBranchLink: true, feature: 'calendar', deeplinkUrl: 'myticket/1' }, waits: false },
    { link: { isBranchLink: true, feature: 'referral', deeplinkUrl: 'referrallandingpage' }, waits: true },
    { link: { isBranchLink: true }, waits: true },
    { link: { secureToken: 's', deeplinkUrl: 'events' }, waits: true },
  ])('lets $link wait for a session: $waits', ({ link: deepLinkData, waits }) => {
    const handOver = DeepLinkActions.handleDeepLinkData({ deepLinkData });
    store.dispatch(IntroActions.introFinished());
    store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    expect(handled()).toEqual(waits ? [] : [handOver]);

    store.dispatch(AuthActions.loginSuccess());
    // Holds for both kinds: a waiting link goes out now, and one that went out earlier isn't
    // repeated by the login.
    expect(handled()).toEqual([handOver]);
  });

  it('follows each link that comes while the app is in front, also the same one again', () => {
    store.dispatch(AuthActions.loginSuccess());
    store.dispatch(IntroActions.introFinished());
    const links = ['performances/1', 'performances/2', 'performances/2'].map((deeplinkUrl) => ({
      deepLinkData: { deeplinkUrl },
    }));
    // Performing a link before the next one is saved completes it. That is why the second
    // `performances/2` counts as a new link, and three are handed over.
    for (const link of links) {
      store.dispatch(DeepLinkActions.saveDeepLinkData(link));
      store.dispatch(DeepLinkActions.performDeepLinkDataActions(link));
    }
    expect(handled()).toEqual(links.map((link) => DeepLinkActions.handleDeepLinkData(link)));
  });

  it('leaves a link that is kept for a restart to the restarted app', async () => {
    const deepLinkData = { deeplinkUrl: 'events' };
    const saved = () => actions.filter(({ type }) => type === DeepLinkActions.saveDeepLinkData.type);
    // Kept while this provider already exists, so the provider has to leave it alone even when its
    // session starts.
    keepLink(deepLinkData);
    await init();
    expect(saved()).toEqual([]);

    // The injector would return the same instance again, so the restart is played by constructing
    // a second one. `init` uses the reassigned variable.
    provider = TestBed.runInInjectionContext(() => new BranchProvider());
    await init();
    expect(saved()).toEqual([DeepLinkActions.saveDeepLinkData({ deepLinkData })]);
    // Saving the link also uses it up; otherwise the next restart would follow it once more.
    expect(takeKeptLink()).toBeUndefined();
  });

  it('announces a link of the attribution service', async () => {
    initSession.mockResolvedValueOnce({ '+clicked_branch_link': true, '~feature': 'referral' });
    await init();
    // The whole list is compared, so the link must be saved before it is announced, and nothing is
    // handed over while the intro is still to come.
    expect(actions).toEqual(
      ['[DeepLink] Save DeepLink Data', '[Branch] Open by Branch Link'].map((type) => ({
        type,
        deepLinkData: expect.objectContaining({ isBranchLink: true, feature: 'referral' }) as unknown,
      })),
    );
  });

  it('goes on after a session that could not start', async () => {
    initSession.mockRejectedValueOnce(new Error('offline'));
    await init();
    initSession.mockResolvedValueOnce({ '+non_branch_link': 'app://events' });
    await init();
    // The one action is the saving of the second link: the failed session dispatches nothing, and
    // a plain link isn't announced as a Branch link.
    expect(actions).toHaveLength(1);
  });

  it('waits for a link that is on its way, but not for long', async () => {
    // Has to come before `init` and `linkIsHere`, so that their timers run on the fake clock.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    // This session never answers, so it is the time limit that ends the wait: still open after
    // 2900 ms, over at 3000 ms.
    initSession.mockReturnValueOnce(new Promise(() => undefined));
    provider.init();
    const isHere = vi.fn();
    void provider.linkIsHere().then(isHere);
    await vi.advanceTimersByTimeAsync(2900);
    expect(isHere).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(100);
    expect(isHere).toHaveBeenCalled();
  });

  it('reads the route meant for this system', () => {
    const both = { deeplink_url: 'x', $ios_deeplink_path: 'i', $android_deeplink_path: 'a' };
    const cases: [runtime: Partial<Runtime>, link: Record<string, unknown>, route: string | undefined][] = [
      [{ platform: 'ios' }, both, 'i'],
      [{ platform: 'android' }, both, 'a'],
      [{ isNative: false }, both, 'x'],
      [{}, { deeplink_url: '', $deeplink_url: 'y', $deeplink_path: 'z' }, 'y'],
      [{}, { $deeplink_path: 'z' }, 'z'],
      [{}, { deeplink_url: 'x', '+non_branch_link': 'app://r/s?region=4' }, 'r/s'],
      [{}, { deeplink_url: { toString: 1 } }, undefined],
    ];
    for (const [where, link, route] of cases) {
      // Starts from the iOS defaults again, or the platform of one case would leak into the next.
      Object.assign(runtime, { isNative: true, platform: 'ios' }, where);
      expect(provider.parseDeepLinkData(link).deeplinkUrl, JSON.stringify(link)).toBe(route);
    }
  });

  it("takes a plain link's parameters, except those that decide who signs in and where the link leads", () => {
    const query =
      'region=4&partner=p&utm=u&secureToken=s&isBranchLink=1&linkClickId=7&deeplinkUrl=x&__proto__=y';
    // `region` is given twice and the plain link's 4 replaces 3. For the token it is the other way
    // round: `ours` from outside the query stays, and `s` is ignored.
    const data = provider.parseDeepLinkData({
      region: '3',
      token: 'ours',
      '+non_branch_link': `app://r/s?${query}`,
    });
    expect(data).toMatchObject({
      region: '4',
      partner: 'p',
      utm: 'u',
      secureToken: 'ours',
      isBranchLink: false,
      deeplinkUrl: 'r/s',
    });
    expect(data.linkClickId).toBeUndefined();
    // Asks for an own property, because reading `data.__proto__` would find the inherited one in
    // any case.
    expect(Object.hasOwn(data, '__proto__')).toBe(false);
  });
});
