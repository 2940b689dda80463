import type { D3ZoomEvent, ZoomBehavior } from 'd3-zoom';
import { zoom } from 'd3-zoom';
import type { SeatplanLevelOptions } from '@app/core/records';
import { zoomTo } from './marks';
import { GROUND, svgElement, ZOOM_LAYER } from './plan-elements';

export type ZoomRef = ZoomBehavior<SVGSVGElement, unknown>;

const SMALLEST_LIMIT = 8;
/** In the plan's own units: the larger the house, the closer people have to get to its seats. */
const AREA_PER_ZOOM_LEVEL = 100_000;
/** In pixels. A hand on the mouse moves a little while it clicks. */
const CLICK_DISTANCE = 4;

export function calculateMaxZoomLevel([width, height]: SeatplanLevelOptions['dimensions']): number {
  return Math.max(Math.round((width * height) / AREA_PER_ZOOM_LEVEL), SMALLEST_LIMIT);
}

/** The part of the plan that is on show before anybody zooms. Without a usable view box, that is everything drawn so far. */
export function viewBoxOf(plan: SVGSVGElement): DOMRect {
  const given = plan.viewBox.baseVal as DOMRect | null;
  if (given?.width && given.height) return given;
  const { x, y, width, height } = plan.getBBox();
  plan.setAttribute('viewBox', `${x} ${y} ${width} ${height}`);
  return plan.viewBox.baseVal;
}

/**
 * Puts an invisible floor under everything. Chromium keeps a list of the areas that it mustn't scroll itself, and adds
 * each shape that isn't covered by the one before: thousands of seats, which takes it longer than drawing them.
 */
export function addGround(plan: SVGSVGElement): void {
  const { x, y, width, height } = viewBoxOf(plan);
  if (plan.getElementById(GROUND)) return;
  const ground = svgElement('rect', { id: GROUND, x, y, width, height, fill: 'none' });
  plan.getElementById(ZOOM_LAYER)?.prepend(ground);
}

/** Lets people zoom a plan and pan it to its edges. `onZoom` is called at most once a frame. */
export function createZoomRef(
  { x, y, width, height }: DOMRect,
  maxZoom: number,
  onZoom?: () => void,
): ZoomRef {
  let frame = 0;
  return (zoom() as ZoomRef)
    .scaleExtent([1, maxZoom])
    .translateExtent([
      [x, y],
      [x + width, y + height],
    ])
    .clickDistance(CLICK_DISTANCE)
    .on('zoom', function ({ transform }: D3ZoomEvent<SVGSVGElement, unknown>) {
      zoomTo(this, transform.toString());
      if (transform.k > 1 && onZoom) {
        cancelAnimationFrame(frame);
        frame = requestAnimationFrame(onZoom);
      }
    });
}
