import { inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';

/** Reads what the store holds right now. A `computed` or `effect` that calls it doesn't follow later changes. */
export function injectRead(): <T>(selector: (state: object) => T) => T {
  const store = inject(Store);
  return (selector) => untracked(store.selectSignal(selector));
}
