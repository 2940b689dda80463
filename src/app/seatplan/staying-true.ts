import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';

/** Becomes true with the condition, and then stays true. */
export function stayingTrue(condition: () => boolean): Signal<boolean> {
  return linkedSignal<boolean, boolean>({
    source: condition,
    computation: (isTrue, previous) => isTrue || !!previous?.value,
  });
}
