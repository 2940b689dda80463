import type { Observable } from 'rxjs';
import { take } from 'rxjs';

/** Reads the current value of a stream that has one, such as a selection from the store. */
export function selectSnapshot<T>(stream: Observable<T>): T | undefined {
  let current: T | undefined;
  stream
    .pipe(take(1))
    .subscribe((value) => (current = value))
    .unsubscribe();
  return current;
}
