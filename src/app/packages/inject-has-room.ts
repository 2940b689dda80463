import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Package } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';

/** Whether one more person can come along. Tells the user how many can if not. */
export function injectHasRoom(): (pkg: Package, people: number) => boolean {
  const store = inject(Store);
  const translate = inject(TranslateService);
  return ({ maxAmountOfPersons: number }, people) => {
    if (!number || people < number) return true;
    store.dispatch(showToast(String(translate.instant('package.select-people.toast.toomany', { number }))));
    return false;
  };
}
