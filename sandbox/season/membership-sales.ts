import { DateTime } from 'luxon';
import { PerformanceComponents, SeatState } from '../../src/app/core/records/enums.ts';
import type { EventId, EventItem, PerformanceId } from '../../src/app/core/records/index.ts';
import { illustration } from '../images/illustrations.ts';
import type { Language } from './language.ts';
import type { MembershipOffer } from './memberships.ts';
import {
  supportingMembership,
  membershipOptions,
  rehearsalPass,
  toSubscription,
  under27,
} from './memberships.ts';
import { mailOf, phoneOf } from './records/hosts.ts';
import { toIso } from './records/performances.ts';
import { timeZone } from './regions.ts';

/** A membership that is bought. To the app it is an event with one date, which belongs to no house's programme. */
export interface MembershipSale {
  eventId: EventId;
  membership: MembershipOffer;
  /** Euros for a year. */
  price: number;
  /** Only people with this other membership can buy it. */
  onlyFor?: MembershipOffer;
  picture: string;
}

const sales: MembershipSale[] = [
  {
    eventId: 940,
    membership: supportingMembership,
    price: 36,
    picture: illustration('friends', 'wine', 'gallery'),
  },
  {
    eventId: 941,
    membership: rehearsalPass,
    price: 29,
    onlyFor: under27,
    picture: illustration('curtain', 'petrol', 'gallery'),
  },
];

const seller = { id: 192, name: 'Mitgliederbüro am Muschelkai' };

const dateIdOf = ({ eventId }: MembershipSale): PerformanceId => `${eventId}01`;

/** Finds the sale of a membership by its event, or by the only date of that. */
export const findMembershipSale = (id: EventId | PerformanceId): MembershipSale | undefined =>
  sales.find((sale) => sale.eventId === id || dateIdOf(sale) === id);

export function toMembershipEvent(sale: MembershipSale, language: Language): EventItem {
  const { eventId: id, membership, onlyFor, picture } = sale;
  const { label, infoText } = toSubscription(membership, language);
  const [subscription] = membershipOptions([membership.id], language);
  return {
    id,
    basicEventInfo: {
      id,
      type: 'SUBSCRIPTION',
      name: label,
      hostId: 11,
      hostName: seller.name,
      partnerId: seller.id,
      partnerName: seller.name,
      timeZoneId: timeZone,
      seatState: SeatState.IRRELEVANT,
      eventState: 'ACTIVE',
      full: { src: picture },
      hiddenComponents: [PerformanceComponents.DATES_CONTAINER],
    },
    additionalEventInfo: {
      purchasable: true,
      addSubscriptionAction: { subscription },
      partnerInformation: {
        ...seller,
        salesEmailAddress: mailOf(seller.id),
        salesPhoneNumber: phoneOf(seller.id),
      },
    },
    eventDetails: { pressReview: infoText, images: [{ src: picture }] },
    selectedPerformance: {
      id: dateIdOf(sale),
      // Isn't shown. A membership that is bought today ends at about that time.
      date: toIso(DateTime.now().plus({ years: 1 }).startOf('day')),
      seatState: SeatState.IRRELEVANT,
      performanceState: 'OK',
      requiredSubscriptionOptionRests:
        onlyFor && membershipOptions([onlyFor.id], language).map((option) => ({ subscription: option })),
    },
  };
}
