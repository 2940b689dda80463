/** Gives the drawing of a house the group that the zoom moves, and one light grey in place of three. */
export function prepareSeatplanSvg(svg: string | null | undefined): string {
  const drawing = svg ?? '';
  const zoomable = /\sid=["']zoomLayer["']/.test(drawing)
    ? drawing
    : drawing.replace(/<svg\s+[^>]+>/g, '$&<g id="zoomLayer">').replace(/<\/svg>/g, '</g></svg>');
  return zoomable.replace(/c8c8c8|c8c8cf|c0c0c0/g, 'e0e0e0');
}
