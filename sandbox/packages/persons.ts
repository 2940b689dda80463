/*
 * Decides whether a person can hold a ticket of a package. `describePerson` starts from the
 * general description of a ticket holder and adds two refusals that only packages know: the person
 * has the package already, or a required membership doesn't last long enough. The last day needed
 * is counted from today, so the same person can get a different answer on another day.
 */
import { DateTime } from 'luxon';
import { SubscriptionMembershipState } from '../../src/app/core/records/enums.ts';
import type { AssignedUser } from '../../src/app/core/records/index.ts';
import { TicketAssignmentRejectReason } from '../../src/app/core/records/refusals.ts';
import { TicketAssignmentStatus } from '../../src/app/core/records/reservation.ts';
import { describeHolder } from '../booking/companions.ts';
import type { Language } from '../season/language.ts';
import type { PackageOffer } from '../season/packages.ts';
import type { State } from '../server/state.ts';
import type { PackageSale } from './bookings.ts';

/** Until when a membership has to run. */
export const lastDayNeeded = ({ membersOnly }: PackageOffer): DateTime | undefined =>
  membersOnly && DateTime.now().startOf('day').plus({ months: membersOnly.months });

/** Somebody for whom the package is bought, and whether they can have it. */
export function describePerson(
  { state, account, offer }: PackageSale,
  email: string,
  language: Language,
): AssignedUser {
  const needed = offer.membersOnly ? [offer.membersOnly.membership] : [];
  const person = describeHolder(state, account, email, needed, language);
  // A person refused here already keeps the reason given by `describeHolder`; the checks below
  // would otherwise replace it.
  if (!person.hasPermission) return person;
  // Only one reason can be told. Somebody who has the package and whose membership ends too early
  // is reported as a double booking.
  const rejectReason = hasPackage(state, offer, email)
    ? TicketAssignmentRejectReason.DOUBLEBOOKING
    : runsOut(person, offer)
      ? TicketAssignmentRejectReason.SUBSCRIPTIONSPECIALVALIDITY
      : undefined;
  return rejectReason ? { ...person, status: TicketAssignmentStatus.REJECTED, rejectReason } : person;
}

/**
 * Orders count only once they are sold. The address is compared exactly, including upper and lower
 * case, and an order without reservation items counts as no match.
 */
const hasPackage = ({ orders }: State, { id }: PackageOffer, email: string): boolean =>
  [...orders.values()].some(
    ({ isSold, paymentInfo: { reservation } }) =>
      isSold &&
      reservation.packageId === id &&
      reservation.reservationItems
        ?.flatMap(({ seatReservations }) => seatReservations)
        .some(({ assignedUser }) => assignedUser?.userEmail === email),
  );

/** Whether a membership ends too early. People who have never had one are offered one instead. */
function runsOut({ subscriptions = [] }: AssignedUser, offer: PackageOffer): boolean {
  // With 6 months needed on 10 March, this is the start of 10 September: a membership valid until
  // 9 September is too short. Packages open to everybody get 0, the year 1970, so no current end
  // date is too early.
  const lastDay = lastDayNeeded(offer)?.toMillis() ?? 0;
  // One membership that isn't active or ends too early is enough. One without an end date passes
  // if it is active, and an empty list gives false.
  return subscriptions.some(
    ({ subscriptionMembership: held }) =>
      held &&
      (held.subscriptionState !== SubscriptionMembershipState.ACTIVE ||
        (!!held.validUntil && Date.parse(held.validUntil) < lastDay)),
  );
}
