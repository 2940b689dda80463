/*
 * Runs NetworkPort's backOnline$ against real window events and a partly faked clock. The first
 * status must have passed before the loop, since the stream skips its first value.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { settled } from '@testing/session';
import { NetworkPort } from './network.port';

afterEach(() => vi.useRealTimers());

it('says when the device is back online, and not whenever the system reports that it still is', async () => {
  const network = TestBed.inject(NetworkPort);
  const tell = vi.fn();
  // RxJS times debounceTime with these three.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const subscription = network.backOnline$.subscribe(tell);
  await network.getStatus();
  await settled();

  // The spy is never reset, so "told" is a running total.
  for (const { reports, told } of [
    { reports: ['online', 'online'], told: 0 },
    { reports: ['offline'], told: 0 },
    { reports: ['online', 'online'], told: 1 },
    { reports: ['offline', 'online'], told: 2 },
  ]) {
    reports.forEach((report) => dispatchEvent(new Event(report)));
    vi.advanceTimersByTime(1000);
    expect(tell).toHaveBeenCalledTimes(told);
  }
  subscription.unsubscribe();
});
