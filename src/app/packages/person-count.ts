import type { PackageReservation } from '@app/core/records';

/** How many tickets each place of the package needs. Only packages for named people have a list of them. */
export const personCount = (reservation?: Partial<PackageReservation> | null): number =>
  reservation?.ticketAssignedPersons?.length || (reservation?.numberOfPersons ?? 0);
