import type { Map } from 'immutable';
import type { PriceGroupId, SeatId, SectorId, TicketCategoryId } from './ids';

export const SeatplanType = { SIMPLE: 'SIMPLE', COMPLEX: 'LAYERED' } as const;
export type SeatplanType = (typeof SeatplanType)[keyof typeof SeatplanType];

export interface Seatplan {
  /** The house without its seats: rows, sector outlines, stage. */
  backgroundSVG: string;
  radius: number;
  xOffset: number;
  yOffset: number;
  seatPlanType: SeatplanType;
  /** Missing in a layered plan, which sends its seats by sector. */
  seats?: Seat[];
  seatPlanLevelsByExternalIds?: Record<string, SeatplanLevel>;
}

/** A tier of the house. */
export interface SeatplanLevel {
  id: number;
  externalId: string;
  name: string;
  zlevel: number;
  backgroundSVG: string;
}

export const SeatStatus = {
  FREE: 'FREE',
  RESERVED: 'RESERVED',
  OCCUPIED: 'OCCUPIED',
  BLOCKED: 'BLOCKED',
  UNDEFINED: 'UNDEFINED',
} as const;
export type SeatStatus = (typeof SeatStatus)[keyof typeof SeatStatus];

export const SpecialSeatType = {
  Wheelchair: 'WHEELCHAIR',
  WheelchairCompanion: 'WHEELCHAIRCOMP',
  WheelchairOrCompanion: 'WHEELCHAIRORCOMP',
  PartialView: 'PARTIAL',
  Armrest: 'ARMREST',
} as const;
export type SpecialSeatType = (typeof SpecialSeatType)[keyof typeof SpecialSeatType];

export interface Seat {
  id: SeatId;
  /** The seat's id for the gap-seat algorithm. */
  trueExternalId: string;
  sectorId: SectorId;
  sectorName?: string;
  seatNumber: string | number;
  /** "-" stands for no row. */
  row?: string | number;
  rowTicketLabelType?: RowTicketLabelType;
  comment?: string;
  ticketCategoryId: TicketCategoryId;
  ticketCategoryName?: string;
  priceGroupId: PriceGroupId;
  status: SeatStatus;
  specialSeatType?: SpecialSeatType;
  color: string;
  /** The seat's centre in the plan's units, before the offsets. */
  posX: number;
  posY: number;
  seatAllocationIds?: number[];
  seatplanLevelExternalId?: string;
}

/** How tickets call the row. */
export type RowTicketLabelType = 'ROW' | 'BOX';

/** A requested sector of a layered plan. */
export interface SeatplanSector {
  fetching: boolean;
  seats: Map<SeatId, Seat>;
  visible: boolean;
  loaded: boolean;
  /** The sector's seats in the user's reservation. */
  reservations: SeatId[];
}

/** How one level is drawn and zoomed; `Zoom` is the drawing service's own zoom behaviour. */
export interface SeatplanLevelOptions<Zoom = unknown> {
  /** Absent for a plan without levels. */
  levelId?: SeatplanLevel['id'];
  zoomRef?: Zoom;
  maxZoom: number;
  dimensions: [width: number, height: number];
}

export type SeatDrawOptions = Pick<Seatplan, 'radius' | 'xOffset' | 'yOffset'>;
