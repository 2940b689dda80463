/** Removes every element whose value in the field has occurred before. */
export function uniqueBy<T>(items: readonly T[], field: keyof T): T[] {
  const seen = new Set<T[keyof T]>();
  return items.filter((item) => {
    const isNew = !seen.has(item[field]);
    seen.add(item[field]);
    return isNew;
  });
}

/** Sorts higher priorities first; what has none, or the same, comes in random order. */
export function compareByPriorityOrRandom(a: { priority?: number }, b: { priority?: number }): number {
  if (a.priority && b.priority && a.priority !== b.priority) {
    return b.priority - a.priority;
  }
  return Math.random() < 0.5 ? -1 : 1;
}

/** Finds the key of the group that holds a value. An entry that is no group holds its own key. */
export function findKeyOfValue(record: Record<string, unknown>, value: unknown): string | null {
  const entry = Object.entries(record).find(([key, group]) =>
    typeof group === 'object' && group !== null ? Object.values(group).includes(value) : key === value,
  );
  return entry ? entry[0] : null;
}
