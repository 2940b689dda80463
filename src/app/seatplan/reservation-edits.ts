/*
 * Turns an edit of one ticket into the actions that have to follow, and leaves it to the caller to
 * dispatch them. The type of the edit decides which seat is meant and how it changes, and the
 * changed list goes into a copy of the reservation that is sent whole. A list that comes back
 * undefined means that no seat matched, which ends in an empty array.
 */
import type { Action } from '@ngrx/store';
import type { List } from 'immutable';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { createUuid } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';

const { addContact, addUser, fetch, removeContact, removeUser, reserve } = PerformanceReservationActions;

type Edit = ReturnType<typeof addContact | typeof removeContact | typeof addUser | typeof removeUser>;

/** Says for whom a ticket is, and reserves it anew. Nothing happens to a ticket that the reservation lacks. */
export function editReservation(reservation: PerformanceReservation | undefined, edit: Edit): Action[] {
  const { performanceId } = edit;
  if (!reservation) return isAboutContact(edit) ? [APOLOGY, fetch({ performanceId })] : [];
  const seatReservations = editSeats(reservation.seatReservations, edit);
  if (!seatReservations) return [];
  return [
    reserve({
      performanceId,
      performanceReservation: { ...reservation, seatReservations },
      checkForAlternatives: false,
      uuid: createUuid(),
      isBookable: false,
      navigation: { redirectUrl: null },
    }),
  ];
}

/**
 * Stands below the function that reads it, which works as long as `editReservation` is called
 * after the module has been evaluated.
 */
const APOLOGY = AlertActions.create({
  options: { message: 'contact.error.reservationnotfound', buttons: ['Ok'] },
});

/** Whether an edit is about a contact. Without a reservation it is lost, and the user is told. */
const isAboutContact = ({ type }: Edit) => type === addContact.type || type === removeContact.type;

function editSeats(seats: List<SeatReservation>, edit: Edit): List<SeatReservation> | undefined {
  switch (edit.type) {
    case addContact.type: {
      const { seatReservation, contact, refuse = false } = edit;
      // The seat from the action replaces the one in the list, so it has to be complete. A refusal
      // without a contact also clears the contact.
      return replace(seats, hasId(seatReservation.externalId), () => ({
        ...seatReservation,
        contact,
        refusedContact: refuse,
      }));
    }
    case removeContact.type:
      return replace(
        seats,
        ({ contact }) => contact?.id === edit.contactId,
        (seat) => ({ ...seat, contact: undefined }),
      );
    case addUser.type:
      // Naming a user drops the contact, while `addContact` keeps the user of the seat it is
      // given.
      return replace(seats, hasId(edit.seatId), (seat) => ({
        ...seat,
        assignedUser: { userEmail: edit.email },
        contact: undefined,
      }));
    case removeUser.type:
      return replace(seats, hasId(edit.seatId), (seat) => ({ ...seat, assignedUser: undefined }));
  }
}

const hasId = (seatId: SeatReservation['externalId']) => (seat: SeatReservation) =>
  seat.externalId === seatId;

/**
 * Changes the first match and no other. Undefined, rather than the same list, tells the caller
 * that there is nothing to reserve.
 */
function replace(
  seats: List<SeatReservation>,
  isMeant: (seat: SeatReservation) => boolean,
  change: (seat: SeatReservation) => SeatReservation,
): List<SeatReservation> | undefined {
  const index = seats.findIndex(isMeant);
  // Immutable counts negative indexes from the end, so without this check a seat that isn't found
  // would change the last one.
  return index < 0 ? undefined : seats.update(index, (seat) => change(seat!));
}
