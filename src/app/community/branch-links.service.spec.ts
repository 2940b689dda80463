/*
 * Checks the making of links through `BranchProvider`, from the description of an event to the
 * short URL that is reported to the back end. The attribution port is a mock that hands out one
 * shared `object`, whose calls the tests count. Its registration and Spotlight calls always
 * reject, so each test that gets a link object also shows that these failures stay unnoticed.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import type { Runtime } from '@app/core/platform/runtime';
import { RUNTIME } from '@app/core/platform/runtime';
import type { DeepLink, EventItem } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { provideTestApp } from '@testing/app';
import { BranchProvider } from './branch.provider';

/**
 * The name carries an entity and tags on purpose: the link's title has to come out as plain "Tosca
 * & Co".
 */
const tosca = {
  id: 5,
  basicEventInfo: { name: 'Tosca &amp; <i>Co</i>', hostName: 'Oper', full: { src: 'full.jpg' } },
  selectedPerformance: { id: '51' },
} as EventItem;

describe('links made by BranchProvider', () => {
  const runtime: Runtime = { isNative: true, platform: 'ios', isTablet: false };
  const object = {
    registerView: vi.fn(() => Promise.reject(new Error('offline'))),
    listOnSpotlight: vi.fn(() => Promise.reject(new Error('offline'))),
    generateShortUrl: vi.fn(() => Promise.resolve<DeepLink>({ url: 'https://l.test/1' })),
  };
  const createBranchUniversalObject = vi.fn(() => Promise.resolve(object));
  let provider: BranchProvider;

  beforeEach(() => {
    // Clears the recorded calls but keeps the implementations, which are set up once for all
    // tests. The platform is put back too, since one test changes the shared `runtime`.
    vi.clearAllMocks();
    runtime.platform = 'ios';
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: RUNTIME, useValue: runtime },
        { provide: AttributionLinksPort, useValue: { createBranchUniversalObject } },
      ],
    });
    provider = TestBed.inject(BranchProvider);
  });

  it('describe an event once there is a user', async () => {
    // Not awaited here, because the promise can't settle before a user id is in the store.
    const created = provider.createBranchUniversalObjectFromEvent(tosca);
    // The first link brings the code for all of them.
    await provider.createDesktopUrl(tosca, 'lk');
    // By now the second call has been answered without a user, so what still holds the first one
    // back is the missing id.
    expect(createBranchUniversalObject).not.toHaveBeenCalled();

    TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user: { id: 7 } }));
    expect(await created).toBe(object);
    // Made of the event's id 5 and the performance's id 51. The same route goes into all four
    // fields, so that it is found whichever of them a platform reads.
    const route = 'performances/5/51';
    expect(createBranchUniversalObject).toHaveBeenCalledExactlyOnceWith({
      canonicalIdentifier: 'lk/performance',
      title: 'Tosca & Co',
      contentDescription: 'Oper',
      contentImageUrl: 'full.jpg',
      contentMetadata: {
        userId: 7,
        performanceId: '51',
        deeplink_url: route,
        $deeplink_path: route,
        $android_deeplink_path: route,
        $ios_deeplink_path: route,
      },
    });
  });

  it.each([
    { platform: 'ios', skipRegister: false, views: 1, listed: 1 },
    { platform: 'android', skipRegister: false, views: 1, listed: 0 },
    { platform: 'ios', skipRegister: true, views: 0, listed: 0 },
  ] as const)('are seen on $platform, unless skipped: $skipRegister', async (expected) => {
    runtime.platform = expected.platform;
    // Both calls are started before the promise resolves, so the counts are final here although
    // nobody waits for their outcome.
    await provider.createBranchUniversalObject({ canonicalIdentifier: 'lk/x' }, expected.skipRegister);
    expect(object.registerView).toHaveBeenCalledTimes(expected.views);
    expect(object.listOnSpotlight).toHaveBeenCalledTimes(expected.listed);
  });

  it('reach the back end, whose failure is no concern of the caller', async () => {
    expect(await provider.generateShortUrl(object, 'calendar', 'https://web.test')).toMatchObject({
      url: 'https://l.test/1',
    });
    expect(object.generateShortUrl).toHaveBeenCalledWith(
      { feature: 'calendar', channel: 'lk' },
      { $desktop_url: 'https://web.test' },
    );
    // The short URL has been returned before this request gets any answer, which shows that the
    // caller doesn't wait for the back end.
    const { request } = TestBed.inject(HttpTestingController).expectOne(
      'https://api.example.test/rest/deeplinking/link/add',
    );
    expect(request.body).toEqual({ url: 'https://l.test/1', currentSalesChannelKey: 'lk' });
    expect(request.headers.get('Content-Type')).toBe('application/vnd.zbq.deeplink.v1+json');
  });

  it('fail without Branch, and nothing is posted', async () => {
    // The rejection is turned into `undefined`, and the error surfaces later, when a URL is wanted
    // for the missing object.
    createBranchUniversalObject.mockRejectedValueOnce(new Error('no plugin'));
    const missing = await provider.createBranchUniversalObject({ canonicalIdentifier: 'lk/x' });
    await expect(provider.generateShortUrl(missing, 'calendar', '')).rejects.toThrow(
      new ReferenceError('No Branch Universal Object found'),
    );
    // Fails if a request is still open, and so proves that no link was reported.
    TestBed.inject(HttpTestingController).verify();
  });
});
