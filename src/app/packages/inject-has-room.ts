import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectText } from '@app/core/overlays/inject-text';
import type { Package } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';

/** Whether one more person can come along. Tells the user how many can if not. */
export function injectHasRoom(): (pkg: Package, people: number) => boolean {
  const store = inject(Store);
  const text = injectText();
  return ({ maxAmountOfPersons: number }, people) => {
    if (!number || people < number) return true;
    store.dispatch(showToast(text('package.select-people.toast.toomany', { number })));
    return false;
  };
}
