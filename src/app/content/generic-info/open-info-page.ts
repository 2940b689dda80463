import type { QueryItemId } from '@app/core/records';
import { injectOpenModal } from '@app/store/overlays/open-modal';

/** Opens a tile as a page of text, over the page that the user is on. */
export function injectOpenInfoPage(): (queryItemId: QueryItemId) => Promise<void> {
  const openModal = injectOpenModal();
  return (queryItemId) =>
    openModal(async () => ({
      component: (await import('./generic-info.page')).GenericInfoPage,
      componentProps: { queryItemId, isModal: true },
    }));
}
