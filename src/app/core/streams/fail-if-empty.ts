import type { Observable } from 'rxjs';
import { throwIfEmpty } from 'rxjs';
import { filterNotNull } from './filter-not-null';

/** Where a record is wanted, an empty body counts as a failed call. */
export const failIfEmpty =
  () =>
  <T>(answer$: Observable<T>): Observable<NonNullable<T>> =>
    answer$.pipe(filterNotNull(), throwIfEmpty());
