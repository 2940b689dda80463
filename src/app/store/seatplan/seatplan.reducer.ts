import { createReducer, on } from '@ngrx/store';
import { List, Map, OrderedMap } from 'immutable';
import type {
  EventId,
  PackageId,
  PerformanceId,
  QuotaId,
  Seat,
  SeatDrawOptions,
  SeatId,
  Seatplan,
  SeatplanLevel,
  SeatplanLevelOptions,
  SeatplanSector,
  SeatplanType,
  SectorId,
} from '@app/core/records';
import { sectorsToHide } from './hide-sectors';
import { prepareSeatplanSvg } from './prepare-seatplan-svg';
import { SeatplanActions } from './seatplan.actions';

export interface SeatplanState extends Partial<SeatDrawOptions> {
  /** A plan has arrived since the last reset. */
  initialized: boolean;
  fetching: boolean;
  /** All seats of a simple plan, those of the loaded sectors of a layered one. */
  seats: Map<SeatId, Seat>;
  eventId?: EventId;
  performanceId?: PerformanceId;
  /** Packages have seats and prices of their own. */
  packageId?: PackageId;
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

export const seatplanReducer = createReducer(
  initialSeatplanState,
  // The plan on show stays until the new one has arrived, unless it is that of another performance.
  on(SeatplanActions.fetch, (state, { queryData: { eventId, performanceId, packageId, quotaId } }) => ({
    ...(performanceId === state.performanceId && packageId === state.packageId
      ? state
      : initialSeatplanState),
    fetching: true,
    eventId,
    performanceId,
    packageId,
    quotaId,
  })),
  on(SeatplanActions.fetchSuccess, (state, { seatplan }) => ({
    ...withPlan(state, seatplan),
    fetching: false,
    initialized: true,
  })),
  on(SeatplanActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(SeatplanActions.refreshSeats, (state, { seats }) => ({
    ...state,
    seats: state.seats.merge(bySeatId(seats)),
  })),
  on(SeatplanActions.selectLevel, (state, { level }) => ({ ...state, selectedLevel: level })),
  on(SeatplanActions.setupSVGSuccess, (state, { seatplanLevelOptions }) => ({
    ...state,
    seatplanLevelOptions: state.seatplanLevelOptions.set(seatplanLevelOptions.levelId, seatplanLevelOptions),
  })),

  on(SeatplanActions.fetchSector, (state, { sectorId }) => ({
    ...state,
    sectors: state.sectors.update(sectorId, newSector, ({ reservations }) => ({
      ...newSector,
      reservations,
    })),
  })),
  on(SeatplanActions.fetchSectorSuccess, (state, { sectorId, seats }) => {
    const arrived = bySeatId(seats);
    return {
      ...changeSector(state, sectorId, { seats: arrived, fetching: false, loaded: true }),
      seats: state.seats.merge(arrived),
    };
  }),
  on(SeatplanActions.fetchSectorError, (state, { sectorId }) =>
    changeSector(state, sectorId, { fetching: false }),
  ),
  on(SeatplanActions.showSector, (state, { sectorId }) => showSector(state, sectorId)),
  on(SeatplanActions.addReservationToSector, (state, { sectorId, seatId }) => {
    const { reservations = [] } = state.sectors.get(sectorId) ?? {};
    return changeSector(state, sectorId, { reservations: [...reservations, seatId] });
  }),
  on(SeatplanActions.removeReservationFromSector, (state, { sectorId, seatId }) => {
    const { reservations = [] } = state.sectors.get(sectorId) ?? {};
    return changeSector(state, sectorId, { reservations: reservations.filter((id) => id !== seatId) });
  }),

  on(SeatplanActions.reset, () => initialSeatplanState),
);

const newSector: SeatplanSector = {
  fetching: true,
  seats: Map(),
  visible: false,
  loaded: false,
  reservations: [],
};

const bySeatId = (seats: Seat[] = []) => Map(seats.map((seat) => [seat.id, seat]));

function withPlan(state: SeatplanState, plan: Seatplan): SeatplanState {
  const { backgroundSVG, radius, xOffset, yOffset, seatPlanType, seats, seatPlanLevelsByExternalIds } = plan;
  const levels = Object.values(seatPlanLevelsByExternalIds ?? {}).map((level) => ({
    ...level,
    backgroundSVG: prepareSeatplanSvg(level.backgroundSVG),
  }));
  return {
    ...state,
    svg: prepareSeatplanSvg(backgroundSVG),
    radius,
    xOffset,
    yOffset,
    seatPlanType,
    seats: bySeatId(seats),
    levels: OrderedMap(levels.map((level) => [level.id, level])),
    selectedLevel: List(levels).minBy(({ zlevel }) => zlevel),
    sectors: OrderedMap(),
    visibleSectors: List(),
  };
}

/** Plans without sectors have none to change. */
function changeSector(
  state: SeatplanState,
  sectorId: SectorId,
  changes: Partial<SeatplanSector>,
): SeatplanState {
  const sector = state.sectors.get(sectorId);
  return sector ? { ...state, sectors: state.sectors.set(sectorId, { ...sector, ...changes }) } : state;
}

function showSector(state: SeatplanState, sectorId: SectorId): SeatplanState {
  if (state.visibleSectors.includes(sectorId)) return state;
  const hidden = sectorsToHide(state.visibleSectors, state.sectors);
  const shown = changeSector(state, sectorId, { visible: true });
  return {
    ...hidden.reduce((changed, id) => changeSector(changed, id, { visible: false }), shown),
    visibleSectors: state.visibleSectors.filter((id) => !hidden.includes(id)).push(sectorId),
  };
}
