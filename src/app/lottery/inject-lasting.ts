import type { Signal, WritableSignal } from '@angular/core';
import { linkedSignal } from '@angular/core';

/** Keeps the last value. The store drops an entry that was sent or left, while its page still slides away. */
export function injectLasting<T>(current: Signal<T | undefined>): WritableSignal<T | undefined> {
  return linkedSignal<T | undefined, T | undefined>({
    source: current,
    computation: (value, previous) => value ?? previous?.value,
  });
}
