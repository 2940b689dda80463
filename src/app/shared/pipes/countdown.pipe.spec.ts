/*
 * Checks the countdown against a clock that stands at 19:00:00 UTC and moves only when a test
 * advances it. `valuesWithin` also collects the value sent on subscription, so 2 seconds give 3
 * values.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Countdown, CountdownUnit } from './countdown.pipe';
import { CountdownPipe } from './countdown.pipe';

describe('CountdownPipe', () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2025-06-07T19:00:00Z') });
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  function valuesWithin(seconds: number, isoDate: string | undefined, units?: CountdownUnit[]) {
    const values: (Countdown | null)[] = [];
    const subscription = new CountdownPipe()
      .transform(isoDate, units)
      .subscribe((value) => values.push(value));
    vi.advanceTimersByTime(seconds * 1000);
    // The interval has no end of its own.
    subscription.unsubscribe();
    return values;
  }

  it('counts every second', () => {
    // The target is 60.5 seconds ahead: 1 minute, 0 seconds and the rest of 500 milliseconds,
    // which the pipe adds unasked.
    expect(valuesWithin(2, '2025-06-07T19:01:00.500Z', ['minutes', 'seconds'])).toEqual([
      { minutes: 1, seconds: 0, milliseconds: 500 },
      { minutes: 0, seconds: 59, milliseconds: 500 },
      { minutes: 0, seconds: 58, milliseconds: 500 },
    ]);
  });

  it('counts on below zero', () => {
    const values = valuesWithin(2, '2025-06-07T19:00:01Z', ['seconds']);

    expect(values.map((value) => value?.seconds)).toEqual([1, 0, -1]);
  });

  it('gives the largest unit all the time above it', () => {
    // 62 minutes stay 62, as no hours were asked for.
    expect(valuesWithin(0, '2025-06-07T20:02:00Z', ['minutes'])).toEqual([{ minutes: 62, milliseconds: 0 }]);
  });

  // A single null, and no further one as time passes.
  it.each([undefined, '2025-06-07T18:59:59Z'])('has nothing to count towards %s', (isoDate) => {
    expect(valuesWithin(2, isoDate)).toEqual([null]);
  });
});
