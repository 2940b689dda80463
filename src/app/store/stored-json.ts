/** The value behind a JSON text of the device storage; undefined when it is missing, empty or damaged. */
export function parseStored<T>(text: unknown): T | undefined {
  if (typeof text !== 'string') {
    return undefined;
  }
  try {
    return (JSON.parse(text) as T | null) ?? undefined;
  } catch {
    return undefined;
  }
}

/** The list behind a JSON text of the device storage; undefined when it is missing, damaged or no list. */
export function parseStoredList<T>(text: unknown): T[] | undefined {
  const stored = parseStored<unknown>(text);
  return Array.isArray(stored) ? (stored as T[]) : undefined;
}
