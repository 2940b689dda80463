/*
 * Checks `LocationService` together with the geolocation port that Angular injects by default,
 * down to the browser's own `navigator.geolocation`, whose methods are spied on. The tests play
 * the browser: they call the success and failure callbacks themselves and look at what reaches the
 * caller.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { LocationService } from './location.service';

/**
 * Matches loosely, so further options may be passed along, but the timeout and the maximum age
 * must arrive unchanged.
 */
const OPTIONS = expect.objectContaining({ timeout: 15_000, maximumAge: 4500 }) as PositionOptions;
const coords = { latitude: 47.9, longitude: 16.8 };
const TIMEOUT = { code: 3, message: 'Timeout expired' } as GeolocationPositionError;

it('gives the position, or the reason why there is none', async () => {
  const locate = vi.spyOn(navigator.geolocation, 'getCurrentPosition');
  const locationService = TestBed.inject(LocationService);

  locate.mockImplementationOnce((found) => found({ coords } as GeolocationPosition));
  expect(await locationService.getCurrentPosition()).toMatchObject({ coords });
  expect(locate.mock.lastCall?.[2]).toEqual(OPTIONS);

  locate.mockImplementationOnce((_, fail) => fail?.(TIMEOUT));
  // The promise resolves even on failure. `toEqual` also shows that the browser's message is left
  // out and the code alone is handed on.
  expect(await locationService.getCurrentPosition()).toEqual({ code: 3 });
});

it('follows the position until told to stop', async () => {
  const watch = vi.spyOn(navigator.geolocation, 'watchPosition').mockReturnValue(7);
  const clearWatch = vi.spyOn(navigator.geolocation, 'clearWatch').mockReturnValue();
  const locationService = TestBed.inject(LocationService);
  const onPosition = vi.fn();

  const id = await locationService.watchPosition(onPosition);
  // The spy never calls back by itself, so the callbacks are taken from its recorded call and run
  // by hand.
  const [found, fail, options] = watch.mock.lastCall!;
  expect(options).toEqual(OPTIONS);
  found({ coords } as GeolocationPosition);
  // A failure doesn't end the watch: it reaches the same callback as the position before it, as a
  // second call.
  fail?.(TIMEOUT);
  expect(onPosition.mock.calls).toMatchObject([[{ coords }], [{ code: 3 }]]);

  await locationService.clearWatch(id);
  // The browser's id is the number 7, while the service deals in strings. `clearWatch` must get
  // the number back, as '7' would not match.
  expect(clearWatch).toHaveBeenCalledExactlyOnceWith(7);
});
