import type { Package, PackageReservation } from '@app/core/records';
import { PackageReservationState, TicketAssignmentStatus } from '@app/core/records';

/** Why a package can't be paid yet. Texts are translation keys, or those of the package. */
export interface BookingRefusal {
  header: string;
  message?: string;
  /** Whether to go back to the choice of people, as one of them doesn't qualify yet. */
  leadsToPeople?: boolean;
}

const { INCOMPLETE, READYFORRESERVATION, INVALID_DUE_TO_RESTRICTION } = PackageReservationState;
const TEXTS = 'package.select-slots.booking-state';

export function refusalOf(
  { status, ticketAssignedPersons }: PackageReservation,
  { namedTicketAssignments, commentEvent }: Package,
): BookingRefusal {
  switch (status) {
    case INCOMPLETE:
    case READYFORRESERVATION: {
      const header = `${TEXTS}.INCOMPLETE.title`;
      const isApproved =
        ticketAssignedPersons?.length &&
        ticketAssignedPersons.every((person) => person.status === TicketAssignmentStatus.APPROVED);
      return namedTicketAssignments && !isApproved
        ? { header, message: 'package.select-people.toast.missingrequirements', leadsToPeople: true }
        : { header, message: `${TEXTS}.INCOMPLETE.message` };
    }
    case INVALID_DUE_TO_RESTRICTION:
      return { header: `${TEXTS}.INVALID_DUE_TO_RESTRICTION.title`, message: commentEvent };
    default:
      return { header: 'package.reservation.error.title', message: 'generic.error.NOTBOOKABLE' };
  }
}
