/**
 * Lays later records over earlier ones, at every depth. A list counts as one value and is replaced whole.
 * Collecting in a Map keeps a key such as "__proto__" an ordinary key.
 */
export function deepMerge<T extends object>(...layers: readonly T[]): T {
  const merged = new Map<string, unknown>();
  for (const layer of layers) {
    for (const [key, value] of Object.entries(layer)) {
      const below = merged.get(key);
      merged.set(key, isRecord(below) && isRecord(value) ? deepMerge(below, value) : value);
    }
  }
  return Object.fromEntries(merged) as T;
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
