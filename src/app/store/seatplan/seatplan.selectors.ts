import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { SeatDrawOptions, SeatId, SeatplanLevel, SectorId } from '@app/core/records';
import { memoizeByArgs } from '@app/core/records';
import type { SeatplanState } from './seatplan.reducer';

type LevelId = SeatplanLevel['id'];

const selectSeatplanState = createFeatureSelector<SeatplanState>('seatplan');
const selectSeats = createSelector(selectSeatplanState, ({ seats }) => seats);
const selectSectors = createSelector(selectSeatplanState, ({ sectors }) => sectors);
const selectSeatplanLevelOptions = createSelector(
  selectSeatplanState,
  ({ seatplanLevelOptions }) => seatplanLevelOptions,
);
const selectLevels = createSelector(
  createSelector(selectSeatplanState, ({ levels }) => levels),
  (levels) => levels.sortBy(({ zlevel }) => -zlevel),
);

export const SeatplanSelectors = {
  selectSeatplan: selectSeatplanState,
  isFetching: createSelector(selectSeatplanState, ({ fetching }) => fetching),
  selectInitialized: createSelector(selectSeatplanState, ({ initialized }) => initialized),
  selectPerformanceId: createSelector(selectSeatplanState, ({ performanceId }) => performanceId),
  selectQuotaId: createSelector(selectSeatplanState, ({ quotaId }) => quotaId),
  selectSeats,
  selectSeat: memoizeByArgs((seatId?: SeatId) =>
    createSelector(selectSeats, (seats) => (seatId === undefined ? undefined : seats.get(seatId))),
  ),
  selectLevels,
  selectLevel: createSelector(selectSeatplanState, ({ selectedLevel }) => selectedLevel),
  selectSeatsForLevel: memoizeByArgs((levelId?: LevelId) =>
    createSelector(selectSeats, selectLevels, (seats, levels) => {
      if (levelId === undefined) {
        return seats;
      }
      const externalId = levels.get(levelId)?.externalId;
      return seats.filter((seat) => seat.seatplanLevelExternalId === externalId);
    }),
  ),
  selectSectors,
  selectVisibleSectors: createSelector(selectSeatplanState, ({ visibleSectors }) => visibleSectors),
  isSectorLoaded: memoizeByArgs((sectorId: SectorId) =>
    createSelector(selectSectors, (sectors) => sectors.has(sectorId)),
  ),
  selectSVG: createSelector(selectSeatplanState, ({ svg }) => svg),
  selectSeatplanLevelOptions,
  selectUniqueSeatplanLevelOptions: memoizeByArgs((levelId?: LevelId) =>
    createSelector(selectSeatplanLevelOptions, (options) =>
      levelId === undefined ? options.first() : options.get(levelId),
    ),
  ),
  selectSeatPlanType: createSelector(selectSeatplanState, ({ seatPlanType }) => seatPlanType),
  selectDrawOptions: createSelector(
    createSelector(selectSeatplanState, ({ radius }) => radius),
    createSelector(selectSeatplanState, ({ xOffset }) => xOffset),
    createSelector(selectSeatplanState, ({ yOffset }) => yOffset),
    (radius = 0, xOffset = 0, yOffset = 0): SeatDrawOptions => ({ radius, xOffset, yOffset }),
  ),
};
