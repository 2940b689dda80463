export type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/** How much of the view may stay free on each side of a sector that spans it. */
const MARGIN = 0.2;

/**
 * Whether a sector fills most of the view in at least one direction, so that people look at it and want its seats. One
 * that is cut off on one, three or two adjacent sides is only being passed.
 */
export function fillsView(sector: Box, view: Box): boolean {
  const width = view.right - view.left;
  const height = view.bottom - view.top;
  const left = sector.left - view.left;
  const right = view.right - sector.right;
  const top = sector.top - view.top;
  const bottom = view.bottom - sector.bottom;

  const isInsideAcross = left >= 0 && right >= 0;
  const isInsideUpright = top >= 0 && bottom >= 0;
  const spansWidth = left < 0 && right < 0;
  const spansHeight = top < 0 && bottom < 0;
  if (isInsideAcross && isInsideUpright) {
    return (
      (left < MARGIN * width && right < MARGIN * width) || (top < MARGIN * height && bottom < MARGIN * height)
    );
  }
  return (spansWidth || isInsideAcross) && (spansHeight || isInsideUpright);
}
