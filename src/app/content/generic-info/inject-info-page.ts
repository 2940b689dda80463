import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { QueryItemId } from '@app/core/records';
import { ModalActions } from '@app/store/overlays/modal.actions';

/** Opens a tile as a page of text, over the page that the user is on. */
export function injectInfoPage(): (queryItemId: QueryItemId) => Promise<void> {
  const store = inject(Store);
  return async (queryItemId) => {
    const { GenericInfoPage: component } = await import('./generic-info.page');
    const componentProps = { queryItemId, isModal: true };
    store.dispatch(ModalActions.create({ options: { component, componentProps } }));
  };
}
