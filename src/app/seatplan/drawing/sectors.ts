import type { SectorId } from '@app/core/records';
import { fillsView } from './fills-view';
import { addMark } from './marks';
import { LOADING_INDICATOR, SEAT_GROUP } from './plan-elements';

/* What the back end's drawing says about its sectors. */
const SECTOR = 'g > [data-sectionid]';
const OUTLINE = `${SECTOR}[data-type=sectorFull]`;
/** A coloured area for the seats of a price category, until they are on show. */
const CATEGORY_AREA = `${SECTOR}[data-type=category]`;

const idOf = (element: SVGElement): SectorId => Number(element.dataset['sectionid']);

const elementsOf = (plan: SVGSVGElement, selector: string, sectorId: SectorId) =>
  [...plan.querySelectorAll<SVGGraphicsElement>(selector)].filter((element) => idOf(element) === sectorId);

export const seatsOf = (plan: SVGSVGElement, sectorId: SectorId) =>
  plan.getElementById(SEAT_GROUP + sectorId) as SVGGElement | null;

/** The tapped sector, unless its seats are on show. */
export function tappedSector(plan: SVGSVGElement, { target }: MouseEvent): SectorId | undefined {
  const path = (target as Element).closest<SVGPathElement>(`path:is(${SECTOR})`);
  if (!path) return undefined;
  const seats = seatsOf(plan, idOf(path));
  return seats && seats.style.display !== 'none' ? undefined : idOf(path);
}

export function toggleSeats(plan: SVGSVGElement, sectorId: SectorId, areOnShow: boolean): void {
  const areas = elementsOf(plan, CATEGORY_AREA, sectorId);
  const seats = seatsOf(plan, sectorId);
  if (seats) seats.style.display = areOnShow ? 'initial' : 'none';
  for (const area of areas) area.style.display = areOnShow ? 'none' : 'initial';
}

/** The sectors that fill the view, of those that are not on show already. */
export function sectorsInView(plan: SVGSVGElement, isOnShow: (sectorId: SectorId) => boolean): SectorId[] {
  const view = plan.getBoundingClientRect();
  return [...plan.querySelectorAll<SVGElement>(OUTLINE)]
    .filter((outline) => !isOnShow(idOf(outline)) && fillsView(outline.getBoundingClientRect(), view))
    .map(idOf);
}

export function addLoadingIndicator(plan: SVGSVGElement, sectorId: SectorId): void {
  const [outline] = elementsOf(plan, OUTLINE, sectorId);
  if (!outline) return;
  const { x, y, width, height } = outline.getBBox();
  const side = Math.min(width, height) / 3;
  addMark(plan, {
    id: LOADING_INDICATOR + sectorId,
    href: 'assets/images/seatplan/loading.svg',
    x: x + (width - side) / 2,
    y: y + (height - side) / 2,
    width: side,
    height: side,
  });
}
