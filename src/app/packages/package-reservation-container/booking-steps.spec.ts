/*
 * Checks two plain functions of the booking with tables of cases: where a wish to change step
 * leads, and what a customer is told for the status of a reservation. Neither needs Angular or a
 * store, so the inputs are bare objects with just the fields that are read.
 */
import { expect, it } from 'vitest';
import type { Package, PackageReservation } from '@app/core/records';
import { refusalOf } from './booking-refusal';
import { wayTo } from './booking-steps';

const [PEOPLE, EVENTS, PAYMENT] = [0, 1, 2] as const;

// From 0, a wish for 2 still leads to 1 with the check 'people', as only the next step ahead can
// be reached. Back from 2 to 0 goes straight there, without a check.
it.each([
  { from: PEOPLE, wanted: PEOPLE, way: undefined },
  { from: PEOPLE, wanted: EVENTS, way: { step: EVENTS, check: 'people' } },
  { from: PEOPLE, wanted: PAYMENT, way: { step: EVENTS, check: 'people' } },
  { from: EVENTS, wanted: PEOPLE, way: { step: PEOPLE } },
  { from: EVENTS, wanted: PAYMENT, way: { step: PAYMENT, check: 'events' } },
  { from: PAYMENT, wanted: EVENTS, way: { step: EVENTS } },
  { from: PAYMENT, wanted: PEOPLE, way: { step: PEOPLE } },
])('leads from step $from towards $wanted', ({ from, wanted, way }) => {
  expect(wayTo(wanted, from)).toEqual(way);
});

const TEXTS = 'package.select-slots.booking-state';
/**
 * Called without statuses it gives an empty list, while a row without a reservation has no list at
 * all. Both have to count as not approved. `every` is true for an empty list, so the row with
 * `people()` fails if the length is no longer checked.
 */
const people = (...statuses: string[]) =>
  ({ ticketAssignedPersons: statuses.map((status) => ({ status })) }) as Partial<PackageReservation>;
const incomplete = { header: `${TEXTS}.INCOMPLETE.title`, message: `${TEXTS}.INCOMPLETE.message` };
const unapproved = {
  header: `${TEXTS}.INCOMPLETE.title`,
  message: 'package.select-people.toast.missingrequirements',
  leadsToPeople: true,
};

it.each<{
  status: PackageReservation['status'];
  named?: boolean;
  reservation?: Partial<PackageReservation>;
  refusal: unknown;
}>([
  { status: 'INCOMPLETE', refusal: incomplete },
  { status: 'READYFORRESERVATION', refusal: incomplete },
  { status: 'INCOMPLETE', named: true, reservation: people('APPROVED', 'APPROVED'), refusal: incomplete },
  { status: 'INCOMPLETE', named: true, reservation: people('APPROVED', 'PENDING'), refusal: unapproved },
  { status: 'INCOMPLETE', named: true, refusal: unapproved },
  { status: 'INCOMPLETE', named: true, reservation: people(), refusal: unapproved },
  {
    status: 'INVALID_DUE_TO_RESTRICTION',
    refusal: { header: `${TEXTS}.INVALID_DUE_TO_RESTRICTION.title`, message: 'All on one day' },
  },
  {
    status: 'BROKEN',
    refusal: { header: 'package.reservation.error.title', message: 'generic.error.NOTBOOKABLE' },
  },
])('explains $status to named people ($named)', ({ status, named, reservation, refusal }) => {
  const pkg = { namedTicketAssignments: named, commentEvent: 'All on one day' } as Package;
  expect(refusalOf({ status, ...reservation } as PackageReservation, pkg)).toEqual(refusal);
});
