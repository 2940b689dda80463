const OVERLAYS_OF_A_PAGE = 'ion-action-sheet, ion-popover, ion-modal';

/**
 * Ionic's overlays lie outside the router's outlet, and would stay over the page that the user goes to. Use
 * `keepAlerts` where the user hasn't chosen to leave: an alert may hold news, such as how the last order has ended.
 */
export function closeOverlays({ keepAlerts = false } = {}): void {
  const overlays = keepAlerts ? OVERLAYS_OF_A_PAGE : `ion-alert, ${OVERLAYS_OF_A_PAGE}`;
  for (const overlay of document.querySelectorAll<HTMLIonModalElement>(overlays)) {
    void overlay.dismiss(undefined, 'cancel');
  }
}
