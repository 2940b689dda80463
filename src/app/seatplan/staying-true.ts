import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';

/** From the first time on that the condition is true. */
export function stayingTrue(condition: () => boolean): Signal<boolean> {
  return linkedSignal<boolean, boolean>({
    source: condition,
    computation: (isTrue, previous) => isTrue || !!previous?.value,
  });
}
