import type { OperatorFunction } from 'rxjs';
import { throwIfEmpty } from 'rxjs';
import { filterNotNull } from './filter-not-null';

/** For an answer that somebody needs: an empty body counts as a failure. */
export function requireAnswer<T>(): OperatorFunction<T, NonNullable<T>> {
  return (answer$) => answer$.pipe(filterNotNull(), throwIfEmpty());
}
