/** The element whose content is the drawing of the house. */
export const PLAN_CONTAINER = 'seatplanSvgContainer';
/** The group with everything that zooms. */
export const ZOOM_LAYER = 'zoomLayer';
export const GROUND = 'ground';

/* What the app draws bears the id of its seat or sector behind one of these. */
export const SEAT = 'seat_';
export const TAKEN_SEAT = 'occupied_seat_';
export const MARKER = 'miniticket_seat_';
export const SEAT_GROUP = 'seatGroup';
export const LOADING_INDICATOR = 'loading_';

export type Attributes = Record<string, string | number | undefined>;

export function svgElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
  attributes: Attributes,
): SVGElementTagNameMap[Tag] {
  return setAttributes(document.createElementNS('http://www.w3.org/2000/svg', tag), attributes);
}

export function copy(element: SVGElement, attributes: Attributes): SVGElement {
  return setAttributes(element.cloneNode() as SVGElement, attributes);
}

function setAttributes<Target extends Element>(element: Target, attributes: Attributes): Target {
  for (const name in attributes) {
    if (attributes[name] !== undefined) element.setAttribute(name, `${attributes[name]}`);
  }
  return element;
}
