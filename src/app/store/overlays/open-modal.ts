import { inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { Store } from '@ngrx/store';
import { injectStillHere } from '@app/core/routing/still-here';
import { ModalActions } from './modal.actions';

/** Opens a modal whose code is downloaded on demand, unless the user has gone to another page before it is there. */
export function injectOpenModal(): (load: () => Promise<ModalOptions>) => Promise<void> {
  const store = inject(Store);
  const rememberPage = injectStillHere();
  return async (load) => {
    const isStillHere = rememberPage();
    const options = await load();
    if (isStillHere()) store.dispatch(ModalActions.create({ options }));
  };
}
