/*
 * Drives `InAppReviewService` with a store, a storage and a clock that the tests control.
 * `showRating` builds the service and calls it; afterwards a test plays the store by sending
 * events through the subject `store`, and reads from `stored` and the spies what the service did.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { rollbar } from '../errors/rollbar';
import { RUNTIME } from '../platform/runtime';
import type { StoreReviewEvent } from '../platform/store-review.port';
import { StoreReviewPort } from '../platform/store-review.port';
import { StorageService } from '../storage/storage.service';
import { InAppReviewService } from './in-app-review.service';

/**
 * Serves both as the record of an earlier dialog and as the expected result; '2024' is the major
 * part of the default VERSION below.
 */
const SHOWN = { majorAppVersion: '2024', dialogShown: true };

describe('InAppReviewService', () => {
  const error = vi.fn();
  let stored: unknown;
  // `observed` tells whether the service asked for the dialog, because it subscribes only then.
  let store: Subject<StoreReviewEvent>;

  beforeEach(() => {
    // Only timers are faked; promises still settle by themselves, so awaiting the service works
    // without advancing the clock.
    vi.useFakeTimers();
    vi.clearAllMocks();
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(console, 'info').mockReturnValue();
    stored = undefined;
    store = new Subject();
  });
  afterEach(() => vi.useRealTimers());

  // The defaults describe a device on which the service asks, so a test names only what differs.
  // `isSupported` is a promise so that a case can also pass a rejected one.
  async function showRating({
    platform = 'ios',
    isOn = true,
    isSupported = Promise.resolve(true),
    VERSION = '2024.12.3.4',
  }) {
    TestBed.configureTestingModule({
      providers: [
        provideTestConfig({ VERSION, APP_CONFIG: { launchAppStoreReview: isOn } }),
        { provide: RUNTIME, useValue: { isNative: true, platform, isTablet: false } },
        { provide: rollbar, useValue: { error } },
        {
          provide: StoreReviewPort,
          useValue: { isSupported: () => isSupported, requestRating$: () => store },
        },
        {
          provide: StorageService,
          useValue: {
            // Reads `stored` at the time of the call, so a test can fill it before `showRating`.
            get: () => Promise.resolve(stored),
            // Assigns at once, not in a later task, so the tests can check `stored` right after
            // sending an event.
            set: (_: string, value: unknown) => Promise.resolve((stored = value)),
          },
        },
      ],
    });
    await TestBed.inject(InAppReviewService).showRating();
  }

  it.each([
    { what: 'asks', options: {}, asks: true },
    { what: 'does not ask when the edition has it off', options: { isOn: false }, asks: false },
    {
      what: 'does not ask where the store has no dialog',
      options: { isSupported: Promise.resolve(false) },
      asks: false,
    },
    { what: 'asks once in a major version', options: {}, before: SHOWN, asks: false },
    { what: 'asks again in the next', options: { VERSION: '2025.1.0.0' }, before: SHOWN, asks: true },
  ])('$what', async ({ options, before, asks }) => {
    // Cases without `before` start with empty storage.
    stored = before;
    await showRating(options);
    expect(store.observed).toBe(asks);
  });

  it('remembers the dialog on Android as soon as it was asked for', async () => {
    await showRating({ platform: 'android' });
    store.next('requested');
    // No time passes here: on Android the service does not wait for 'shown'.
    expect(stored).toEqual(SHOWN);
  });

  it('remembers the dialog on iOS once it is there', async () => {
    await showRating({});
    store.next('requested');
    // One millisecond before the limit. The 5000 ms after 'shown' then run past the original
    // deadline, which proves that the timer was cleared and not merely still pending.
    vi.advanceTimersByTime(4999);
    store.next('shown');
    vi.advanceTimersByTime(5000);
    expect(stored).toEqual(SHOWN);
    expect(console.warn).not.toHaveBeenCalled();
  });

  it('notes when iOS shows none, and asks again next time', async () => {
    await showRating({});
    store.next('requested');
    vi.advanceTimersByTime(5000);
    expect(console.warn).toHaveBeenCalledExactlyOnceWith('Rating dialog was not shown (after 5000ms)');
    // With nothing stored, the next call finds no earlier dialog and asks again.
    expect(stored).toBeUndefined();
  });

  it('reports a store that gives no answer', async () => {
    const failure = new Error('No store');
    await showRating({ isSupported: Promise.reject(failure) });
    expect(error).toHaveBeenCalledExactlyOnceWith(failure);
    // The failure comes before the request, so the service must not have subscribed.
    expect(store.observed).toBe(false);
  });

  it('reports a failed request', async () => {
    await showRating({});
    const failure = new Error('No store');
    store.error(failure);
    expect(error).toHaveBeenCalledExactlyOnceWith(failure);
    expect(stored).toBeUndefined();
  });
});
