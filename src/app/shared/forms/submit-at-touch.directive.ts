import { Directive } from '@angular/core';

/** How many pixels a finger may move and still tap. */
const TAP_RADIUS = 10;

interface Point {
  x: number;
  y: number;
}

/**
 * For submit buttons. A touch closes the keyboard, which moves the button away from under the finger, so that a click might
 * never come. The end of the touch always does. If a click comes as well, it must not count a second time.
 */
@Directive({
  selector: '[qzSubmitAtTouch]',
  host: { '(touchstart)': 'remember($event)', '(touchend)': 'submit($event)' },
})
export class SubmitAtTouchDirective {
  private start?: Point;

  /** Notes where a tap may begin. A touch that stops or scrolls a page is none: its start or end can't be cancelled. */
  protected remember(touch: TouchEvent): void {
    this.start = touch.cancelable && touch.touches.length === 1 ? pointOf(touch) : undefined;
  }

  protected submit(touch: TouchEvent): void {
    const { start } = this;
    const { x, y } = pointOf(touch);
    if (!start || !touch.cancelable || Math.hypot(x - start.x, y - start.y) > TAP_RADIUS) return;
    touch.preventDefault();
    (touch.currentTarget as HTMLElement).click();
  }
}

/** The place of a touch on the screen, since the page may move under the finger. */
function pointOf({ changedTouches: [{ screenX, screenY }] }: TouchEvent): Point {
  return { x: screenX, y: screenY };
}
