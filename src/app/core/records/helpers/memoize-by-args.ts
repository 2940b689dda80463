/**
 * Gives equal arguments the result of their first call. Made for selector factories: a component that asks twice for
 * the selector of one event gets the same selector, and with it that selector's own cache.
 */
export function memoizeByArgs<Args extends unknown[], Result>(
  compute: (...args: Args) => Result,
  keyOf: (args: Args) => unknown = (args) => JSON.stringify(args),
): (...args: Args) => Result {
  const results = new Map<unknown, Result>();

  return (...args) => {
    const key = keyOf(args);
    if (!results.has(key)) {
      results.set(key, compute(...args));
    }
    return results.get(key) as Result;
  };
}
