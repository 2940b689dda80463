const OVERLAYS_OF_A_PAGE = 'ion-alert, ion-action-sheet, ion-popover, ion-modal';

/** Ionic's overlays lie outside the router's outlet, and would stay over the page that the user goes to. */
export function closeOverlays(): void {
  for (const overlay of document.querySelectorAll<HTMLIonModalElement>(OVERLAYS_OF_A_PAGE)) {
    void overlay.dismiss(undefined, 'cancel');
  }
}
