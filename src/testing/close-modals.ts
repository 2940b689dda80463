/** For `afterEach`. A modal that is still on its way would otherwise arrive in the next spec. */
export async function closeModals(): Promise<void> {
  for (const modal of document.querySelectorAll('ion-modal')) {
    await modal.dismiss();
    modal.remove();
  }
}
