/*
 * Runs SocialSharingService against fake ports, with a recorded store and a test HTTP backend.
 * `start` builds the injector and may be called again within a test to change the configuration.
 * `share` then plays a tap, and the tests look at what reached the fakes, how many alerts were
 * dispatched and what was tracked. The fakes are shared by the whole suite, so they are reset
 * before each test, and a fault has to be set after that reset.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { StorySharingConfig } from '@app/core/config/saleschannel-config';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { FilesystemPort } from '@app/core/platform/filesystem.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { SocialSharingPort } from '@app/core/platform/social-sharing.port';
import type { EventItem, Friend } from '@app/core/records';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { BranchProvider } from './branch.provider';
import type { ShareTarget } from './share-target';
import { SocialSharingService } from './social-sharing.service';

/**
 * It has a large picture but no subtitle, so a drawing request carries `image: 'large.jpg'` and an
 * undefined subtitle.
 */
const tosca = {
  id: 5,
  externalId: 'x5',
  basicEventInfo: { name: 'Tosca', hostName: 'Oper', largeFull: { src: 'large.jpg' } },
} as EventItem;
const branchUniversalObject = {} as BranchUniversalObject;
/**
 * The template set in `start`, filled with the app name, the host, the event and the short link
 * that the `branch` fake returns.
 */
const MESSAGE = 'Ours, Oper, Tosca, https://l.test/1';
const ASSETS = 'https://assets.test/draw';

/**
 * Stands for a plugin that never answers: the promise neither resolves nor rejects, so only a time
 * limit can end the wait.
 */
const never = () => new Promise<never>(() => undefined);
/** As Capacitor reports a plugin's rejection. */
const cancelled = () => Promise.reject(new Error('cancelled'));
/**
 * Differs from `cancelled` in its message alone. This one has to lead to an alert, the other one
 * has to stay silent.
 */
const failed = () => Promise.reject(new Error('failed'));

describe('SocialSharingService', () => {
  // Both calls are counted, so that `expectClosed` can compare them.
  const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };
  const branch = {
    createDesktopUrl: vi.fn(() => Promise.resolve('https://web.test')),
    generateShortUrl: vi.fn(() => Promise.resolve({ url: 'https://l.test/1' })),
  };
  const sharing = {
    isAppAvailable: vi.fn(() => Promise.resolve(true)),
    openApp: vi.fn(() => Promise.resolve()),
    openShareSheet: vi.fn(() => Promise.resolve()),
    isEmailAvailable: vi.fn(() => Promise.resolve(true)),
    composeEmail: vi.fn(() => Promise.resolve()),
    shareStory: vi.fn(() => Promise.resolve()),
  };
  const filesystem = { writeCacheFile: vi.fn((path: string) => Promise.resolve(`file:///cache/${path}`)) };
  let service: SocialSharingService;
  let actions: Action[];

  // A test that calls this again gets a new service with an empty picture cache. `others` come
  // last in the list, because the later provider of a token wins over the earlier one.
  function start(META?: StorySharingConfig, others: Provider[] = []): void {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ lang: 'en', config: { AppName: 'Ours', META } }),
        { provide: RUNTIME, useValue: { isNative: true, platform: 'android', isTablet: false } },
        { provide: LoadingProvider, useValue: loading },
        { provide: BranchProvider, useValue: branch },
        { provide: SocialSharingPort, useValue: sharing },
        { provide: FilesystemPort, useValue: filesystem },
        ...others,
      ],
    });
    // The text holds just the four placeholders, so a missing parameter shows up in MESSAGE.
    TestBed.inject(TranslateService).setTranslation('en', {
      share: { performance: { message: '{{appName}}, {{hostName}}, {{eventName}}, {{link}}' } },
    });
    service = TestBed.inject(SocialSharingService);
    actions = recordActions();
  }

  beforeEach(() => {
    // The reset also puts back the implementations passed to `vi.fn`, so a fault from one test
    // does not reach the next.
    vi.resetAllMocks();
    start();
  });

  // With event 5 and the template type EVENT, the cache key of a story is `5_EVENT`, which the
  // file names below repeat.
  const share = (target?: ShareTarget) =>
    service.share({ eventItem: tosca, target, templateType: 'EVENT', branchUniversalObject });
  const alerts = () => actions.filter(({ type }) => type === AlertActions.create.type).length;
  const tracked = () => actions.filter(({ type }) => type === EventTrackingActions.eventSocialSharing.type);
  // Compares the two counts instead of expecting a fixed number, so it holds for tests that share
  // once and for those that share repeatedly.
  const expectClosed = () => expect(loading.dismiss).toHaveBeenCalledTimes(loading.present.mock.calls.length);

  // Without META there are no drawn stories, so `facebook-stories` ends up as a plain post to
  // `facebook`, and likewise for Instagram. The event has a picture in all four rows, but only
  // Instagram is handed it.
  it.each([
    ['twitter', 'twitter', undefined],
    ['whatsapp', 'whatsapp', undefined],
    ['facebook-stories', 'facebook', undefined],
    ['instagram-stories', 'instagram', 'large.jpg'],
  ] as const)('posts the link to %s', async (target, app, image) => {
    await share(target);
    expect(branch.generateShortUrl).toHaveBeenCalledWith(
      branchUniversalObject,
      'share-performance',
      'https://web.test',
    );
    expect(sharing.openApp).toHaveBeenCalledExactlyOnceWith(app, { message: MESSAGE, image });
    expect(sharing.openShareSheet).not.toHaveBeenCalled();
    // What is tracked is the target that was tapped, not the app it was mapped to.
    expect(tracked()).toEqual([
      EventTrackingActions.eventSocialSharing({ target, eventItem: tosca, advancedSocialSharing: false }),
    ]);
    expectClosed();
  });

  it.each([
    {
      what: 'no such app',
      // An app that is not there leads to the share sheet, without an alert.
      fault: () => sharing.isAppAvailable.mockResolvedValue(false),
      sheets: 1,
      alerted: 0,
    },
    {
      what: 'no plugin',
      // A check that rejects counts the same as an app that is not installed.
      fault: () => sharing.isAppAvailable.mockImplementation(failed),
      sheets: 1,
      alerted: 0,
    },
    {
      what: 'a change of mind',
      fault: () => sharing.openApp.mockImplementation(cancelled),
      sheets: 0,
      alerted: 0,
    },
    { what: 'a failing app', fault: () => sharing.openApp.mockImplementation(failed), sheets: 0, alerted: 1 },
    {
      what: 'an app that never answers',
      // The service does not wait for `openApp`, so `share` resolves here without any timer being
      // moved.
      fault: () => sharing.openApp.mockImplementation(never),
      sheets: 0,
      alerted: 0,
    },
  ])('gets over $what', async ({ fault, sheets, alerted }) => {
    fault();
    await share('whatsapp');
    // The alert for a failing app may come after `share` has resolved, because the service
    // attaches its handler to `openApp` without awaiting it. Hence the polling.
    await expect.poll(alerts).toBe(alerted);
    expect(sharing.openShareSheet).toHaveBeenCalledTimes(sheets);
    // Tracked once in every row, since neither a fallback nor a failing app makes `shareWithApp`
    // reject.
    expect(tracked()).toHaveLength(1);
    expectClosed();
  });

  it('says so when the share sheet fails, and when there is no link', async () => {
    sharing.openShareSheet.mockImplementationOnce(failed);
    await share();
    expect(sharing.openShareSheet).toHaveBeenCalledExactlyOnceWith('Ours', MESSAGE);
    // The failing sheet is alerted and still tracked: `shareWithOptions` deals with the failure
    // itself, and `share` goes on to `track`.
    expect([alerts(), tracked().length]).toEqual([1, 1]);

    // Without a link the work stops before the sheet and before tracking. The alerts rise from 1
    // to 2, while the sheet and tracking counts stay at 1.
    branch.generateShortUrl.mockImplementationOnce(failed);
    await share();
    expect(sharing.openShareSheet).toHaveBeenCalledOnce();
    expect([alerts(), tracked().length]).toEqual([2, 1]);
    expectClosed();
  });

  it('says nothing to whoever closes the share sheet again', async () => {
    sharing.openShareSheet.mockImplementationOnce(cancelled);
    await share();
    expect(alerts()).toBe(0);
  });

  it.each([
    { canLink: true, sheets: 1, notices: 0 },
    { canLink: false, sheets: 0, notices: 1 },
  ])('shares from a browser only if that can make links: $canLink', async ({ canLink, sheets, notices }) => {
    const ask = vi.fn();
    // Replaces the native runtime from `start` with a browser. Then the service asks
    // AttributionLinksPort first, and if that has no links, the user gets a notice instead of the
    // sheet.
    start(undefined, [
      { provide: RUNTIME, useValue: { isNative: false, platform: 'android', isTablet: false } },
      { provide: AttributionLinksPort, useValue: { isAvailable: () => canLink } },
      { provide: AlertService, useValue: { ask } },
    ]);
    await share();
    expect(sharing.openShareSheet).toHaveBeenCalledTimes(sheets);
    expect(ask).toHaveBeenCalledTimes(notices);
  });

  it('shares once, however often it is tapped', async () => {
    // The second and third tap arrive while the first is still at work, and add nothing. Once it
    // has ended, the next tap counts again, which makes two calls.
    await Promise.all([share('whatsapp'), share('whatsapp'), share()]);
    expect(sharing.openApp).toHaveBeenCalledOnce();
    await share('whatsapp');
    expect(sharing.openApp).toHaveBeenCalledTimes(2);
  });

  it.each([
    { silent: 'the link', alerted: 1, fault: () => branch.generateShortUrl.mockImplementation(never) },
    { silent: 'the share sheet', alerted: 0, fault: () => sharing.openShareSheet.mockImplementation(never) },
  ])('does not wait for ever for $silent', async ({ fault, alerted }) => {
    // The clock has to be faked before sharing starts, or the service would set its time limits on
    // the real one.
    vi.useFakeTimers();
    fault();
    const shared = share();
    // Nothing may be given up after 14 seconds, and everything has to be over after 15. A missing
    // link ends with an alert, as there is nothing to share. A silent share sheet ends without
    // one.
    await vi.advanceTimersByTimeAsync(14_000);
    expect(loading.dismiss).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1_000);
    await shared;
    expectClosed();
    expect(alerts()).toBe(alerted);
  });

  // Cancelling is no failure, so it stays silent. Without an e-mail account the same message goes
  // to the share sheet.
  it.each([
    { email: 'sent', mails: 1, sheets: 0, alerted: 0, fault: () => undefined },
    {
      email: 'cancelled',
      mails: 1,
      sheets: 0,
      alerted: 0,
      fault: () => sharing.composeEmail.mockImplementation(cancelled),
    },
    {
      email: 'failed',
      mails: 1,
      sheets: 0,
      alerted: 1,
      fault: () => sharing.composeEmail.mockImplementation(failed),
    },
    {
      email: 'not set up',
      mails: 0,
      sheets: 1,
      alerted: 0,
      fault: () => sharing.isEmailAvailable.mockResolvedValue(false),
    },
  ])('tells a friend, with the e-mail $email', async ({ fault, mails, sheets, alerted }) => {
    fault();
    await service.shareWithFriend({ email: 'mika@test' } as Friend, tosca, branchUniversalObject);
    // With `mails: 0` the expected list is empty, so the line also proves that no e-mail was
    // written.
    expect(sharing.composeEmail.mock.calls).toEqual(
      Array(mails).fill([{ recipients: ['mika@test'], subject: 'Ours', body: MESSAGE }]),
    );
    expect(sharing.openShareSheet).toHaveBeenCalledTimes(sheets);
    expect(alerts()).toBe(alerted);
    // Telling a friend is not tracked, unlike `share`.
    expect(tracked()).toEqual([]);
    expectClosed();
  });

  describe('with drawn pictures', () => {
    // With these settings `instagram-stories` stays a story and is no longer turned into a plain
    // post to the app.
    const META = { lambdaEndpoint: ASSETS, facebookAppId: '7', advancedInstagramStoriesSharing: true };
    // What `shareStory` receives when the answer brings no pictures. With pictures, their files
    // are added to it.
    const story = { target: 'instagram-stories', facebookAppId: '7' };
    let http: HttpTestingController;

    beforeEach(() => {
      // Takes the place of the injector from the outer `beforeEach`. The HTTP controller has to be
      // fetched afterwards, since it belongs to the new one.
      start(META);
      http = TestBed.inject(HttpTestingController);
    });

    it('has them drawn and saved once, and hands over their files', async () => {
      const cookies = { MARVAL_COOKIE: 'session', SECURITY_REMEMBER_ME_COOKIE: 'token' };
      TestBed.inject<Store>(Store).dispatch(CookiesActions.setCookies({ cookies }));
      // Not awaited yet: sharing cannot end before the request is answered below. The request is
      // already out when the call returns, so `expectOne` finds it at once.
      const shared = share('instagram-stories');
      const drawing = http.expectOne(ASSETS);
      expect(drawing.request.body).toEqual({
        body: {
          eventId: 5,
          saleschannel: 'lk',
          templateType: 'EVENT',
          templateData: {
            externalId: 'x5',
            eventTitle: 'Tosca',
            eventSubtitle: undefined,
            image: 'large.jpg',
          },
        },
      });
      // Each cookie in the store travels in a header of its own.
      expect(drawing.request.headers.get('MVAUTHSI')).toBe('session');
      expect(drawing.request.headers.get('MVAUTHSE')).toBe('token');
      drawing.flush({ stickerAsset: 'c3Q=', backgroundAsset: 'Ymc=', linkUrl: 'https://l.test' });
      await shared;
      // No request is answered for this second share, so it can only finish if the pictures come
      // from the cache.
      await share('instagram-stories');

      expect(filesystem.writeCacheFile.mock.calls).toEqual([
        ['sticker-asset-5_EVENT.jpg', 'c3Q='],
        ['share-image-5_EVENT.jpg', 'Ymc='],
      ]);
      const handedOver = {
        ...story,
        stickerAsset: 'cache/sticker-asset-5_EVENT.jpg',
        backgroundAsset: 'cache/share-image-5_EVENT.jpg',
        linkUrl: 'https://l.test',
      };
      // Two shares, two handovers of the same files, though each file was written once.
      expect(sharing.shareStory.mock.calls).toEqual([[handedOver], [handedOver]]);
      expect(alerts()).toBe(0);
      expect(tracked()[1]).toMatchObject({ target: 'instagram-stories', advancedSocialSharing: true });
      expectClosed();
    });

    // The three rows fail at different steps: the answer as a whole, the type of one picture, and
    // the writing of the file.
    it.each([
      ['the answer is no record', () => undefined, 'gone'],
      ['a picture is no text', () => undefined, { stickerAsset: 7 }],
      [
        'the device is full',
        () => filesystem.writeCacheFile.mockImplementationOnce(failed),
        { stickerAsset: '' },
      ],
    ])('says so when %s, and asks again the next time', async (_, fault, answer) => {
      fault();
      const shared = share('instagram-stories');
      http.expectOne(ASSETS).flush(answer);
      await shared;
      expect(sharing.shareStory).not.toHaveBeenCalled();
      // A story is tracked even if it fails, other than a link that could not be made.
      expect([alerts(), tracked().length]).toEqual([1, 1]);

      const again = share('instagram-stories');
      // Finding a request proves that the failed attempt was dropped from the cache. An empty
      // record is a valid answer: no picture is saved, and the story goes out with target and app
      // id alone.
      http.expectOne(ASSETS).flush({});
      await again;
      expect(sharing.shareStory).toHaveBeenCalledExactlyOnceWith(story);
      expectClosed();
    });

    it('sends the session nowhere without encryption', async () => {
      start({ ...META, lambdaEndpoint: 'http://assets.test/draw' });
      await share('instagram-stories');
      // `verify` fails on any open request. The controller is fetched anew, because `start` has
      // replaced the injector that `http` came from.
      TestBed.inject(HttpTestingController).verify();
      expect(alerts()).toBe(1);
    });
  });
});
