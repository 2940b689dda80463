/** The element whose content is the drawing of the house. */
export const PLAN_CONTAINER = 'seatplanSvgContainer';
/** The group with everything that zooms. */
export const ZOOM_LAYER = 'zoomLayer';

/* What the app draws bears the id of its seat or sector behind one of these. */
export const SEAT = 'seat_';
export const TAKEN_SEAT = 'occupied_seat_';
export const MARKER = 'miniticket_seat_';
export const SEAT_GROUP = 'seatGroup';
export const LOADING_INDICATOR = 'loading_';

export function svgElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
  attributes: Record<string, string | number | undefined>,
): SVGElementTagNameMap[Tag] {
  const element = document.createElementNS('http://www.w3.org/2000/svg', tag);
  for (const [name, value] of Object.entries(attributes)) {
    if (value !== undefined) element.setAttribute(name, `${value}`);
  }
  return element;
}
