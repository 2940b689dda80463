import type { OverlayEventDetail } from '@ionic/core';

interface Overlay {
  present(): Promise<void>;
  onDidDismiss<Data>(): Promise<OverlayEventDetail<Data>>;
}

/** Opens an overlay, and waits for what it closes with. A quick user may close it before it has fully opened. */
export async function answerOf<Data>(overlay: Overlay): Promise<OverlayEventDetail<Data>> {
  const dismissal = overlay.onDidDismiss<Data>();
  await overlay.present();
  return dismissal;
}
