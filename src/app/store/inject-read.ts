import { inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';

/** Reads what the store holds right now. A signal's `computed` or `effect` that causes it doesn't run again for it. */
export function injectRead(): <T>(selector: (state: object) => T) => T {
  const store = inject(Store);
  return (selector) => untracked(store.selectSignal(selector));
}
