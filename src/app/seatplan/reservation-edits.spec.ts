/*
 * Runs edits of contacts and users against one fixed reservation of two seats and looks at the
 * actions that come back. The first table expects a single reserve action that holds the whole
 * seat list, so the seat that an edit doesn't mean has to come through unchanged. The other two
 * tests cover edits that find no seat, and edits without any reservation, where a contact edit
 * alone leads to an alert and a fetch.
 */
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { PerformanceReservationActions as actions } from '@app/store/performance-reservation/performance-reservation.actions';
import { editReservation } from './reservation-edits';

const performanceId = '12';
const bens = { externalId: '1', contact: { id: 3 } } as SeatReservation;
const annas = { externalId: '2', assignedUser: { userEmail: 'anna@example.test' } } as SeatReservation;
/**
 * The number 12 and the string '12' of the edits aren't compared: seats are found by `externalId`
 * or by the id of their contact.
 */
const selected = { performanceId: 12, seatReservations: List([bens, annas]) } as PerformanceReservation;

it.each([
  {
    edit: actions.addContact({ performanceId, seatReservation: annas, contact: { id: 4 } }),
    seats: [bens, { ...annas, contact: { id: 4 }, refusedContact: false }],
  },
  {
    edit: actions.addContact({ performanceId, seatReservation: annas, refuse: true }),
    seats: [bens, { ...annas, refusedContact: true }],
  },
  { edit: actions.removeContact({ performanceId, contactId: 3 }), seats: [{ externalId: '1' }, annas] },
  {
    edit: actions.addUser({ performanceId, seatId: '1', email: 'cem@example.test' }),
    seats: [{ externalId: '1', assignedUser: { userEmail: 'cem@example.test' } }, annas],
  },
  { edit: actions.removeUser({ performanceId, seatId: '2' }), seats: [bens, { externalId: '2' }] },
])('reserves anew after $edit.type', ({ edit, seats }) => {
  const [reserve] = editReservation(selected, edit) as ReturnType<typeof actions.reserve>[];
  expect(reserve).toMatchObject({ type: actions.reserve.type, isBookable: false });
  // `toEqual` passes over keys that are undefined, so `{ externalId: '1' }` matches a seat that
  // still carries `contact: undefined`.
  expect(reserve.performanceReservation.seatReservations.toArray()).toEqual(seats);
});

it('does nothing for a ticket that is gone', () => {
  expect(editReservation(selected, actions.removeContact({ performanceId, contactId: 9 }))).toEqual([]);
  expect(editReservation(selected, actions.removeUser({ performanceId, seatId: '9' }))).toEqual([]);
  expect(editReservation(undefined, actions.removeUser({ performanceId, seatId: '1' }))).toEqual([]);
});

it('apologises for a contact that is lost with the reservation, and fetches that again', () => {
  expect(editReservation(undefined, actions.removeContact({ performanceId, contactId: 3 }))).toMatchObject([
    { type: '[Alert] Show' },
    actions.fetch({ performanceId }),
  ]);
});
