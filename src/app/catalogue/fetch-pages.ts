import type { Observable } from 'rxjs';
import { defer, EMPTY, expand } from 'rxjs';
import type { QueryResult } from '@app/core/records';

/**
 * Fetches a whole list, page after page: the back end may answer less than it was asked for. The count may go beyond the
 * list, so a page that brings nothing new is the last.
 */
export const fetchPages$ = <Item>(
  fetch$: (offset: number) => Observable<QueryResult<Item>>,
  toId: (item: Item) => unknown,
): Observable<QueryResult<Item>> =>
  defer(() => {
    const ids = new Set<unknown>();
    let offset = 0;
    return fetch$(offset).pipe(
      expand(({ items, totalCount }) => {
        const known = ids.size;
        for (const item of items) ids.add(toId(item));
        offset += items.length;
        return ids.size > known && offset < totalCount ? fetch$(offset) : EMPTY;
      }),
    );
  });
