import type { BasicEventInfo } from '@app/core/records';
import { largePicture } from '@app/core/records';

/**
 * Cards show one or the other of an event's two pictures. The one of the card that was tapped has been loaded, so the
 * event's page can show it without a wait.
 */
export function pictureOnScreen(event: BasicEventInfo): string {
  const loaded = [...document.images]
    .filter(({ naturalWidth }) => naturalWidth)
    .map((image) => image.getAttribute('src'));
  const pictures = [event.largeFull?.src, event.full?.src];
  return pictures.find((src) => src && loaded.includes(src)) ?? largePicture(event);
}
