import { OrderedSet } from 'immutable';
import type { PagedList, QueryResult } from '@app/core/records';

/** A list after the answer for one of its pages, of which `keys` are the entries. With `reset` it begins anew. */
export function withPage<K>(
  held: PagedList<K>,
  { resultsCount, totalCount }: Pick<QueryResult<unknown>, 'resultsCount' | 'totalCount'>,
  keys: K[],
  reset = false,
): PagedList<K> {
  return {
    fetching: false,
    list: reset ? OrderedSet(keys) : held.list.union(keys),
    loadedItems: (reset ? 0 : held.loadedItems) + resultsCount,
    totalCount,
  };
}
