import type { SuperTabsSettings } from './super-tabs-config';

export type Point = Pick<Touch, 'clientX' | 'clientY'>;

/** The room that a button takes in its row. */
export interface Span {
  left: number;
  width: number;
}

export function clampIndex(index: number, count: number): number {
  return Math.max(0, Math.min(index, count - 1));
}

/** Whether a touch has gone far enough, and sideways enough, to mean the tabs. */
export function isDrag(
  from: Point,
  to: Point,
  { dragThreshold, maxDragAngle }: Pick<SuperTabsSettings, 'dragThreshold' | 'maxDragAngle'>,
): boolean {
  const width = Math.abs(to.clientX - from.clientX);
  const distance = Math.hypot(width, to.clientY - from.clientY);
  return distance >= dragThreshold && width / distance > Math.cos((maxDragAngle * Math.PI) / 180);
}

/** A touch that starts at the edge with a side menu is meant for the menu. */
export function isInSideMenuZone(
  x: number,
  width: number,
  { sideMenu, sideMenuThreshold }: Pick<SuperTabsSettings, 'sideMenu' | 'sideMenuThreshold'>,
): boolean {
  const isLeft = x < sideMenuThreshold;
  const isRight = x > width - sideMenuThreshold;
  return { left: isLeft, right: isRight, both: isLeft || isRight, none: false }[sideMenu ?? 'none'];
}

interface SwipeEnd {
  activeIndex: number;
  /** Where the pages are, as a fraction of tabs. */
  position: number;
  /** How far the finger went to the right. */
  distance: number;
  isShort: boolean;
}

/** A swipe leads to the nearest tab, a short one at least to the next in its direction. */
export function findNextTab({ activeIndex, position, distance, isShort }: SwipeEnd, count: number): number {
  const nearest = Math.round(position);
  const index = isShort && nearest === activeIndex ? activeIndex - Math.sign(distance) : nearest;
  return clampIndex(index, count);
}

/** Between two tabs the indicator lies between their buttons, and is as wide as a bit of both. */
export function findIndicatorSpan(buttons: readonly Span[], index: number): Span | undefined {
  const from = buttons[Math.floor(index)];
  const to = buttons[Math.ceil(index)];
  if (!from || !to) return undefined;
  const share = index % 1;
  return {
    left: from.left + share * (to.left - from.left),
    width: from.width + share * (to.width - from.width),
  };
}
