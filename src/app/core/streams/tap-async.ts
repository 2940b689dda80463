import type { MonoTypeOperatorFunction } from 'rxjs';
import { switchMap } from 'rxjs';

/** Holds a value back until its side effect has finished; a newer value takes the place of one that still waits. */
export function tapAsync<T>(sideEffect: (value: T) => Promise<unknown>): MonoTypeOperatorFunction<T> {
  return switchMap(async (value) => {
    await sideEffect(value);
    return value;
  });
}
