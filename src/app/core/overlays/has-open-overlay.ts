/** Whether something lies over the page. A closed overlay may stay in the document, to be opened again. */
export const hasOpenOverlay = (): boolean =>
  !!document.querySelector(':is(ion-modal, ion-alert, ion-action-sheet, ion-popover):not(.overlay-hidden)');
