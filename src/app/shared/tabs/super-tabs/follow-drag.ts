import { isDrag } from './geometry';
import type { SuperTabsSettings } from './super-tabs-config';

/** A touch that went so many pixels up or down will not become a drag any more. */
const MAX_VERTICAL_DISTANCE = 100;

interface DragHandlers {
  start(): void;
  /** Says how far the finger is to the right of where it came down. */
  move(distance: number): void;
  /** `duration` is in milliseconds, and infinite when the system took the touch away. */
  end(distance: number, duration: number): void;
}

/** Follows a touch on an element, and calls the handlers once it has become a drag to the side. */
export function followDrag(
  element: HTMLElement,
  { target, touches: [touch], timeStamp }: TouchEvent,
  config: SuperTabsSettings,
  handlers: DragHandlers,
): AbortController {
  const gesture = new AbortController();
  const options = { passive: true, signal: gesture.signal };
  const { clientX, clientY } = touch;
  let isDragging = false;
  let distance = 0;

  const follow = (event: TouchEvent) => {
    const [finger] = event.touches;
    if (!isDragging) {
      isDragging = isDrag({ clientX, clientY }, finger, config);
      if (isDragging) handlers.start();
      else if (Math.abs(finger.clientY - clientY) > MAX_VERTICAL_DISTANCE) gesture.abort();
    }
    if (!isDragging) return;
    if (!config.allowElementScroll) event.stopImmediatePropagation();
    distance = finger.clientX - clientX;
    handlers.move(distance);
  };
  const finish = (event: Event) => {
    gesture.abort();
    const duration = event.type === 'touchend' ? event.timeStamp - timeStamp : Infinity;
    if (isDragging) handlers.end(distance, duration);
  };

  element.addEventListener('touchmove', follow, options);
  // On the touched element itself: it reports the end even when a repaint has taken it off the page. The browser
  // cancels the pointer, and not the touch, when it begins to scroll by itself.
  for (const end of ['touchend', 'touchcancel', 'pointercancel']) {
    target!.addEventListener(end, finish, options);
  }
  return gesture;
}
