/** Two taps within this time are meant as one. */
export const DOUBLE_TAP_MS = 400;
/** Two taps that are closer to each other than this count as taps on the same place. */
const FINGER_PX = 44;

/** Clicks by key or screen reader have no place on the screen, and count as the same. */
export const haveSamePlace = (first: MouseEvent, second: MouseEvent): boolean =>
  Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY) < FINGER_PX;
