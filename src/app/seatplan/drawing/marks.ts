import type { Attributes } from './plan-elements';
import { svgElement, ZOOM_LAYER } from './plan-elements';

/**
 * What comes and goes above the seats lies in a drawing of its own. Within the plan, each marker and each turn of a loading
 * indicator would have thousands of seats painted again.
 */
const marksOf = (plan: SVGSVGElement) => plan.nextElementSibling as SVGSVGElement | null;

export function addMark(plan: SVGSVGElement, attributes: Attributes & { id: string }): void {
  const marks = marksOf(plan) ?? layMarksOver(plan);
  marks.getElementById(attributes.id)?.remove();
  marks.firstElementChild?.append(svgElement('image', attributes));
}

export function removeMark(plan: SVGSVGElement, id: string): void {
  marksOf(plan)?.getElementById(id)?.remove();
}

export function zoomTo(plan: SVGSVGElement, transform: string): void {
  for (const layer of [plan.getElementById(ZOOM_LAYER), marksOf(plan)?.firstElementChild]) {
    layer?.setAttribute('transform', transform);
  }
}

function layMarksOver(plan: SVGSVGElement): SVGSVGElement {
  const attributeOf = (element: Element | null, name: string) => element?.getAttribute(name) ?? undefined;
  const marks = svgElement('svg', {
    viewBox: attributeOf(plan, 'viewBox'),
    preserveAspectRatio: attributeOf(plan, 'preserveAspectRatio'),
    'pointer-events': 'none',
  });
  marks.append(svgElement('g', { transform: attributeOf(plan.getElementById(ZOOM_LAYER), 'transform') }));
  plan.after(marks);
  return marks;
}
