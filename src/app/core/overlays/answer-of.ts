import type { OverlayEventDetail } from '@ionic/core';

type Dismissal = <Data>() => Promise<OverlayEventDetail<Data>>;

interface Overlay {
  present(): Promise<void>;
  onWillDismiss: Dismissal;
  onDidDismiss: Dismissal;
}

/**
 * Opens an overlay, and waits for what it closes with: until it has gone, or only until it begins to go. A quick user may
 * close it before it has fully opened.
 */
export async function answerOf<Data>(
  overlay: Overlay,
  until: 'onDidDismiss' | 'onWillDismiss' = 'onDidDismiss',
): Promise<OverlayEventDetail<Data>> {
  const dismissal = overlay[until]<Data>();
  await overlay.present();
  return dismissal;
}
