import type { Map } from 'immutable';
import { OrderedMap } from 'immutable';

/** The records of a paged list: those that the map holds for the given ids, in the order of the ids. */
export function entriesInOrder<K, V>(records: Map<K, V>, ids: Iterable<K>): OrderedMap<K, V> {
  return OrderedMap<K, V>().withMutations((found) => {
    for (const id of ids) {
      const record = records.get(id);
      if (record !== undefined) {
        found.set(id, record);
      }
    }
  });
}
