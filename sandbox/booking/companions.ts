/*
 * Describes the person a ticket is meant for, first by whether the buyer may book for them and
 * then by whether they have a membership that the ticket needs.
 */
import type { AssignedUser } from '../../src/app/core/records/index.ts';
import { TicketAssignmentStatus } from '../../src/app/core/records/reservation.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships, membershipsOf } from '../account/accounts.ts';
import { mayBookFor } from '../community/friendship.ts';
import type { Language } from '../season/language.ts';
import type { MembershipOffer } from '../season/memberships.ts';
import { toSubscription } from '../season/memberships.ts';
import type { State } from '../server/state.ts';
import { findByEmail } from '../server/state.ts';

/** Whom a ticket is for. The buyer learns no more than the address of people who haven't agreed to that. */
export function describeHolder(
  state: State,
  buyer: Account | undefined,
  userEmail: string,
  needed: MembershipOffer[],
  language: Language,
): AssignedUser {
  const holder = findByEmail(state, userEmail);
  // An unknown address and a person who hasn't agreed give the same pending answer, so the buyer
  // can't tell them apart. A missing buyer gets it too.
  const hasPermission = !!buyer && !!holder && mayBookFor(buyer, holder);
  if (!hasPermission) {
    return { userEmail, hasPermission, status: TicketAssignmentStatus.PENDING, subscriptions: [] };
  }
  const { id, email, firstname, lastname, phone } = holder.user;
  // One of the needed memberships is enough, and if none is needed everybody is approved. The list
  // below still names each needed one, also those the holder lacks.
  const isMember = !needed.length || needed.some((offer) => activeMemberships(holder).includes(offer.id));
  return {
    userEmail,
    user: { id, email, firstname, lastname, phone },
    hasPermission,
    status: isMember ? TicketAssignmentStatus.APPROVED : TicketAssignmentStatus.REJECTED,
    subscriptions: needed.map((offer) => ({
      ...toSubscription(offer, language),
      subscriptionMembership: membershipsOf(holder)[offer.id],
    })),
  };
}
