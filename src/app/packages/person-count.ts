import type { PackageReservation } from '@app/core/records';

/** How many tickets each place of the package needs. Only packages for named people have a list of them. */
export const personCount = ({
  ticketAssignedPersons,
  numberOfPersons = 0,
}: Partial<PackageReservation> = {}): number => ticketAssignedPersons?.length ?? numberOfPersons;
