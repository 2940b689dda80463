import { createReducer } from '@ngrx/store';
import { List, Map, OrderedMap } from 'immutable';
import type {
  EventId,
  PerformanceId,
  QuotaId,
  Seat,
  SeatDrawOptions,
  SeatId,
  SeatplanLevel,
  SeatplanLevelOptions,
  SeatplanSector,
  SeatplanType,
  SectorId,
} from '@app/core/records';

export interface SeatplanState extends Partial<SeatDrawOptions> {
  /** A plan has arrived since the last reset. */
  initialized: boolean;
  fetching: boolean;
  /** All seats of a simple plan, those of the loaded sectors of a layered one. */
  seats: Map<SeatId, Seat>;
  eventId?: EventId;
  performanceId?: PerformanceId;
  quotaId?: QuotaId;
  svg?: string;
  seatPlanType?: SeatplanType;
  levels: OrderedMap<SeatplanLevel['id'], SeatplanLevel>;
  selectedLevel?: SeatplanLevel;
  /** In the order in which they were first asked for. */
  sectors: OrderedMap<SectorId, SeatplanSector>;
  /** The longest on show comes first. */
  visibleSectors: List<SectorId>;
  /** A plan without levels has one entry, under undefined. */
  seatplanLevelOptions: Map<SeatplanLevel['id'] | undefined, SeatplanLevelOptions>;
}

export const initialSeatplanState: SeatplanState = {
  initialized: false,
  fetching: false,
  seats: Map(),
  levels: OrderedMap(),
  sectors: OrderedMap(),
  visibleSectors: List(),
  seatplanLevelOptions: Map(),
};

export const seatplanReducer = createReducer(initialSeatplanState);
