import type { Signal, WritableSignal } from '@angular/core';
import { inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthSelectors } from '@app/store/auth/auth.selectors';

/**
 * What has been sent or left is gone from the store, but not from the page that still slides away. Somebody else who signs
 * in sees nothing of it.
 */
export function injectLasting<T>(current: Signal<T | undefined>): WritableSignal<T | undefined> {
  const userId = inject(Store).selectSignal(AuthSelectors.selectUserId);
  return linkedSignal<{ value?: T; owner?: number }, T | undefined>({
    source: () => ({ value: current(), owner: userId() }),
    computation: ({ value, owner }, previous) =>
      value ?? (previous?.source.owner === owner ? previous?.value : undefined),
  });
}
