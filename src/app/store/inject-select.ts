import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';

type Selector<T> = (state: object) => T;

/** Follows a selector whose arguments are signals: `select(() => selectEventItem(this.eventId()))`. */
export function injectSelect(): <T>(selector: () => Selector<T>) => Signal<T> {
  const state = inject(Store).selectSignal((whole: object) => whole);
  return (selector) => computed(() => selector()(state()));
}
