/*
 * Checks how the service asks for videos, starts a player and handles full screen, without a
 * network, a device or a real player. The fakes for orientation, player and leaving full screen
 * push a word into one shared list, so a test can compare the order of effects across them. Each
 * test calls start() to get a service wired to these fakes, after setting up the stubs that it
 * needs. Console errors are caught in a mock, which makes the difference between silent and logged
 * failures countable.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { RUNTIME } from '@app/core/platform/runtime';
import { ScreenOrientationPort } from '@app/core/platform/screen-orientation.port';
import { VideoPlayerPort } from '@app/core/platform/video-player.port';
import type { EventVideo } from '@app/core/records';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitFor } from '@testing/wait';
import { BrightcoveService } from './brightcove.service';

const ACCOUNT = { accountId: '42', policyKey: 'secret' };
const video = (videoId: string, videoType: EventVideo['videoType'] = 'BRIGHTCOVE') => ({
  videoId,
  videoType,
});

describe('BrightcoveService', () => {
  // Shared by all fakes, whose closures hold this very array. It is therefore emptied by its
  // length before a test and not replaced.
  const steps: string[] = [];
  // Makes a fake method that notes its name when it is called, not when it is made. It returns a
  // resolved promise because the service chains catch or await on most of these calls.
  const step = (name: string) => () => {
    steps.push(name);
    return Promise.resolve();
  };
  const errors = vi.fn();
  const load = vi.fn();
  // The handler that currently owns the back button, or undefined while nobody is subscribed.
  let pressBack: (() => unknown) | undefined;

  beforeEach(() => {
    steps.length = 0;
    pressBack = undefined;
    errors.mockReset();
    // Set anew for each test, since afterEach restores the spied methods.
    vi.spyOn(console, 'error').mockImplementation(errors);
    load.mockReset();
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  // Call it once per test: TestBed refuses further configuration after the first inject. The
  // defaults describe an Android phone, and a test names just what differs.
  function start({ platform = 'android', isTablet = false } = {}) {
    const subscribeWithPriority = (priority: number, handler: () => unknown) => {
      // Runs when the service subscribes, that is on entering full screen. A lower number could
      // let a page's own handler win the back button.
      expect(priority).toBe(15);
      pressBack = handler;
      // Clearing the handler lets a test see that the service has really unsubscribed.
      return { unsubscribe: () => (pressBack = undefined) };
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestConfig({ services: { brightcoveApiUrl: 'https://videos.example.test' } }),
        { provide: RUNTIME, useValue: { isNative: true, platform, isTablet } },
        { provide: Platform, useValue: { backButton: { subscribeWithPriority } } },
        {
          provide: ScreenOrientationPort,
          useValue: { lockToPortrait: step('portrait'), unlock: step('any side up') },
        },
        { provide: VideoPlayerPort, useValue: { load } },
      ],
    });
    return TestBed.inject(BrightcoveService);
  }

  describe('fetchVideos', () => {
    it('asks for the videos of the partner, and for nothing else', async () => {
      const fetch = vi.fn(() => Promise.resolve(Response.json({ videos: [{ id: 'a' }] })));
      vi.stubGlobal('fetch', fetch);
      const callback = vi.fn();
      const service = start();

      // A list without a Brightcove video leaves no search terms, so the service returns before it
      // sends a request.
      await service.fetchVideos([video('y', 'YOUTUBE')], ACCOUNT, callback);
      expect(fetch).not.toHaveBeenCalled();

      await service.fetchVideos([video('a'), video('y', 'YOUTUBE'), video('b')], ACCOUNT, callback);
      // Of a, y and b the YouTube video y drops out. The rest become "id:a" and "id:b", joined by
      // an encoded space, and the policy key travels in a header and not in the address.
      expect(fetch).toHaveBeenCalledExactlyOnceWith(
        'https://videos.example.test/playback/v1/accounts/42/videos?q=id:a%20id:b',
        { headers: { 'BCOV-Policy': 'secret' } },
      );
      expect(callback).toHaveBeenCalledExactlyOnceWith([{ id: 'a' }]);
    });

    // The first two failures end before the try block and log nothing. In the third the status is
    // 200, so the body gets parsed, and the parse error is logged once. The callback stays unused
    // in all three, which leaves the caller's list untouched.
    it.each([
      { name: 'no connection', fetch: () => Promise.reject(new Error('secret')), logged: 0 },
      { name: 'another status', fetch: () => Promise.resolve(Response.json({}, { status: 403 })), logged: 0 },
      { name: 'no JSON', fetch: () => Promise.resolve(new Response('<html>')), logged: 1 },
    ])('leaves the list as it was with $name', async ({ fetch, logged }) => {
      vi.stubGlobal('fetch', fetch);
      const callback = vi.fn();

      await start().fetchVideos([video('a')], ACCOUNT, callback);

      expect(callback).not.toHaveBeenCalled();
      expect(errors).toHaveBeenCalledTimes(logged);
    });
  });

  describe('loadPlayer', () => {
    it.each([
      { platform: 'android', expected: ['sound', 'play', 'full screen'] },
      { platform: 'ios', expected: ['sound', 'play'] },
    ])('on $platform does $expected once the video is there', async ({ platform, expected }) => {
      let videoIsThere!: () => void;
      load.mockResolvedValue({
        // Keeps the listener instead of firing it, so that the test decides when the metadata has
        // arrived.
        on: (_: string, listener: () => void) => (videoIsThere = listener),
        muted: step('sound'),
        play: step('play'),
        requestFullscreen: step('full screen'),
      });

      await start({ platform }).loadPlayer('a', { accountId: '42', playerId: 'p' }, document.body);
      // Loading alone must not start anything: sound, playback and full screen wait for the
      // metadata.
      expect(steps).toEqual([]);

      videoIsThere();
      // The service awaits play() before it asks for full screen, so the last step comes after the
      // listener has returned.
      await waitFor(() => expect(steps).toEqual(expected));
    });

    it('logs that there is no player', async () => {
      const error = new Error('offline');
      load.mockRejectedValue(error);

      await start().loadPlayer('a', { accountId: '42', playerId: 'p' }, document.body);

      expect(errors).toHaveBeenCalledExactlyOnceWith('error', error);
    });
  });

  it.each([
    { isTablet: false, expected: ['any side up', 'left', 'portrait'] },
    { isTablet: true, expected: ['any side up', 'left'] },
  ])('in full screen keeps the back button to itself (tablet: $isTablet)', ({ isTablet, expected }) => {
    // The test page never really enters full screen, so the getter is faked. It answers with an
    // element now and with null further down, which are the two cases the handler tells apart.
    const fullscreen = vi.spyOn(document, 'fullscreenElement', 'get').mockReturnValue(document.body);
    vi.spyOn(document, 'exitFullscreen').mockImplementation(step('left'));
    const service = start({ isTablet });

    // Called by hand, as the faked exit raises no fullscreenchange event. This first call unlocks
    // the rotation and subscribes to the back button.
    service.fullScreenChangeHandler();
    pressBack?.();
    fullscreen.mockReturnValue(null);
    // The second call finds no full-screen element. It gives the back button up on any device, but
    // turns only a phone back to portrait, hence the missing last step for tablets.
    service.fullScreenChangeHandler();

    expect(steps).toEqual(expected);
    expect(pressBack).toBeUndefined();
  });
});
