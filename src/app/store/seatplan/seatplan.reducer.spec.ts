/*
 * Runs sequences of actions through the seat plan reducer and checks the state, partly through the
 * selectors. Small builders make the actions and records with just the fields that matter, hence
 * the casts. The cases cover when a plan is kept or dropped, the order of levels, which sectors
 * give way to a new one, and what a repeated fetch of a sector preserves.
 */
import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { Seat, Seatplan, SeatplanLevel } from '@app/core/records';
import { SeatplanActions } from './seatplan.actions';
import { initialSeatplanState, seatplanReducer } from './seatplan.reducer';
import { SeatplanSelectors } from './seatplan.selectors';

const after = (...actions: Action[]) => {
  const seatplan = actions.reduce(seatplanReducer, initialSeatplanState);
  // The selectors look for their slice under its name in the store, so the state is wrapped in an
  // object with that key.
  return { ...seatplan, read: <T>(selector: (state: object) => T) => selector({ seatplan }) };
};

const fetch = (performanceId = '7', quotaId?: number) =>
  SeatplanActions.fetch({ queryData: { eventId: 5, performanceId, quotaId } });
const arrive = (seatplan: Partial<Seatplan> = {}) =>
  SeatplanActions.fetchSuccess({
    eventId: 5,
    performanceId: '7',
    seatplan: { backgroundSVG: '<svg id="a"></svg>', ...seatplan } as Seatplan,
    timing: 0,
  });
const seat = (id: string, seatplanLevelExternalId?: string, status = 'FREE') =>
  ({ id, seatplanLevelExternalId, status }) as Seat;

it('keeps a plan until that of another quota has come, but not for another performance', () => {
  const plan = [fetch(), arrive({ seats: [seat('a')] })];
  // The old plan stays usable while the new quota loads: still initialized, with its one seat,
  // although `fetching` is on again.
  expect(after(...plan, fetch('7', 71))).toMatchObject({ initialized: true, fetching: true, quotaId: 71 });
  expect(after(...plan, fetch('7', 71)).seats.size).toBe(1);
  // Seats of performance 7 would be wrong for performance 8, so here the plan is emptied at once.
  expect(after(...plan, fetch('8'))).toMatchObject({ initialized: false, fetching: true });
  expect(after(...plan, fetch('8')).seats.size).toBe(0);
});

it('opens the lowest level, and lists the highest first', () => {
  const level = (id: number, zlevel: number) =>
    ({ id, zlevel, externalId: `tier ${id}`, backgroundSVG: '<svg id="b"></svg>' }) as SeatplanLevel;
  // The zlevels are 2, 0 and 1 for the levels 1, 2 and 3. Level 2 is therefore the lowest and
  // opens first, and from the top down the list reads 1, 3, 2.
  const { read } = after(
    fetch(),
    arrive({
      seats: [seat('a', 'tier 1'), seat('b', 'tier 2'), seat('c')],
      seatPlanLevelsByExternalIds: { x: level(1, 2), y: level(2, 0), z: level(3, 1) },
    }),
  );
  // The id "b" shows that the level's own drawing is used and not that of the plan, and the group
  // that it has been prepared for the zoom.
  expect(read(SeatplanSelectors.selectLevel)).toMatchObject({
    id: 2,
    backgroundSVG: '<svg id="b"><g id="zoomLayer"></g></svg>',
  });
  expect([...read(SeatplanSelectors.selectLevels).keys()]).toEqual([1, 3, 2]);
  // Seats are matched by the level's external id: 'tier 2' belongs to level 2. Without a level all
  // three count, even seat c, which names none.
  expect([...read(SeatplanSelectors.selectSeatsForLevel(2)).keys()]).toEqual(['b']);
  expect(read(SeatplanSelectors.selectSeatsForLevel()).size).toBe(3);
});

const show = (sectorId: number) => [
  SeatplanActions.fetchSector({ sectorId }),
  SeatplanActions.fetchSectorSuccess({ sectorId, seats: [seat(`in ${sectorId}`)] }),
  SeatplanActions.showSector({ sectorId, performanceId: '7' }),
];
const reserveIn = (sectorId: number) =>
  SeatplanActions.addReservationToSector({ sectorId, seatId: `in ${sectorId}` });

it.each([
  { reservedIn: [], visible: [2, 3, 4, 5] },
  { reservedIn: [1, 3], visible: [1, 3, 4, 5] },
  { reservedIn: [1, 2, 3, 4], visible: [1, 2, 3, 4, 5] },
])('shows the sectors $visible when the user has seats in $reservedIn', ({ reservedIn, visible }) => {
  // Four sectors are on show and their reservations noted before the fifth arrives. With seats in
  // 1 and 3, the sectors 2 and 4 could go, and 2 has been on show longer, so it makes room. With
  // seats in all four nobody gives way and five stay visible. Showing sector 5 a second time must
  // neither list it twice nor hide another.
  const { visibleSectors, sectors, seats } = after(
    fetch(),
    arrive(),
    ...[1, 2, 3, 4].flatMap(show),
    ...reservedIn.map(reserveIn),
    ...show(5),
    SeatplanActions.showSector({ sectorId: 5, performanceId: '7' }),
  );
  expect([...visibleSectors]).toEqual(visible);
  // The list and the flag on each sector record the same fact and have to agree.
  expect([...sectors.filter((sector) => sector.visible).keys()]).toEqual(visible);
  // A hidden sector keeps its seats in the state: five sectors with one seat each.
  expect(seats.size).toBe(5);
});

it('remembers the seats of the user in a sector that is fetched once more', () => {
  const { sectors } = after(
    SeatplanActions.fetchSector({ sectorId: 1 }),
    SeatplanActions.fetchSectorError({ sectorId: 1 }),
    reserveIn(1),
    SeatplanActions.fetchSector({ sectorId: 1 }),
  );
  // The new fetch resets the loading flags but must not drop the reservation, or the sector could
  // later be hidden with the user's seat in it.
  expect(sectors.get(1)).toMatchObject({ fetching: true, loaded: false, reservations: ['in 1'] });
});
