import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { atMoment$ } from './at-moment';

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

it.each([1, 999, 10_000, 3_599_999])('comes at %i, once', (moment) => {
  const tell = vi.fn();
  atMoment$(moment).subscribe(tell);
  vi.advanceTimersByTime(moment - 1);
  expect(tell).toHaveBeenCalledTimes(0);
  vi.advanceTimersByTime(3_600_000);
  expect(tell).toHaveBeenCalledTimes(1);
});

it('is a second late at most after the phone has slept', () => {
  const tell = vi.fn();
  atMoment$(3_600_000).subscribe(tell);
  vi.advanceTimersByTime(60_000);
  vi.setSystemTime(3_700_000);
  vi.advanceTimersByTime(1000);
  expect(tell).toHaveBeenCalledTimes(1);
});
