/** What arrays and the store's lists and maps have in common. */
export interface Collection<T> {
  values(): Iterable<T>;
}

export function valuesOf<T>(collection: Collection<T> | null | undefined): T[] {
  return [...(collection?.values() ?? [])];
}
