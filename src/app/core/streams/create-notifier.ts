import type { Signal } from '@angular/core';
import { signal } from '@angular/core';

/** Lets one part of a page say that something happened; whatever reads `listen` then runs again. */
export interface Notifier {
  notify: () => void;
  /** The number changes with each `notify`, and means nothing else. */
  listen: Signal<number>;
}

export function createNotifier(): Notifier {
  const count = signal(0);
  return {
    notify: () => count.update((last) => (last % 2 ** 32) + 1),
    listen: count.asReadonly(),
  };
}
