interface Tap {
  /** How far the finger slides to the right. */
  distance?: number;
  /** False for a touch that stops a scrolling page, which a browser lets nobody cancel. */
  cancelable?: boolean;
}

/** Taps as a phone does: a click follows unless the touch has been dealt with. */
export function tap(target: HTMLElement, { distance = 0, cancelable = true }: Tap = {}): void {
  const options = { bubbles: true, composed: true };
  const finger = (screenX: number) => [new Touch({ identifier: 0, target, screenX })];
  const down = { touches: finger(0), targetTouches: finger(0), changedTouches: finger(0) };
  target.dispatchEvent(new TouchEvent('touchstart', { ...options, ...down, cancelable }));
  const end = new TouchEvent('touchend', { ...options, changedTouches: finger(distance), cancelable: true });
  if (target.dispatchEvent(end) && cancelable && !distance) target.click();
}
