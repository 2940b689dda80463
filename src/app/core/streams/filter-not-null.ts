import type { OperatorFunction } from 'rxjs';
import { filter } from 'rxjs';

export function filterNotNull<T>(): OperatorFunction<T, NonNullable<T>> {
  return filter((value): value is NonNullable<T> => value !== null && value !== undefined);
}
