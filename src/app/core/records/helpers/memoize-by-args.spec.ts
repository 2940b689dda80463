/*
 * Checks when memoized calls share a result: with the default key, which is the JSON text of the
 * arguments, and with a key function.
 */
import { describe, expect, it, vi } from 'vitest';
import { memoizeByArgs } from './memoize-by-args';

describe('memoizeByArgs', () => {
  it('computes once for equal arguments, also when the result is undefined', () => {
    const compute = vi.fn((eventId: number, filter?: { tags: string[] }) =>
      filter ? { eventId } : undefined,
    );
    const memoized = memoizeByArgs(compute);

    // The two filters are separate objects, so identical results show that content decides, not
    // identity.
    expect(memoized(1, { tags: ['opera'] })).toBe(memoized(1, { tags: ['opera'] }));
    expect([memoized(1), memoized(1)]).toEqual([undefined, undefined]);
    expect(compute).toHaveBeenCalledTimes(2);
  });

  it('keeps apart a number, its text and a list of it', () => {
    const memoized = memoizeByArgs((arg: unknown) => ({ arg }));

    // The keys are [1], ["1"] and [[1]].
    expect([memoized(1), memoized('1'), memoized([1])]).toEqual([{ arg: 1 }, { arg: '1' }, { arg: [1] }]);
  });

  it('takes the key of a key function', () => {
    const memoized = memoizeByArgs(
      (user: { id: number; name: string }) => user.name,
      ([user]) => user.id,
    );

    // Ben has Anna's id, and the name isn't part of the key, so the first result is returned.
    expect([memoized({ id: 1, name: 'Anna' }), memoized({ id: 1, name: 'Ben' })]).toEqual(['Anna', 'Anna']);
  });
});
