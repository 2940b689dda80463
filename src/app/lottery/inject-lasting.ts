import type { Signal, WritableSignal } from '@angular/core';
import { linkedSignal } from '@angular/core';

/** What has been sent or left is gone from the store, but not from the page that still slides away. */
export function injectLasting<T>(current: Signal<T | undefined>): WritableSignal<T | undefined> {
  return linkedSignal<T | undefined, T | undefined>({
    source: current,
    computation: (value, previous) => value ?? previous?.value,
  });
}
