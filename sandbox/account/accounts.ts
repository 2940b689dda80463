import { SubscriptionMembershipState, UserRole } from '../../src/app/core/records/enums.ts';
import type {
  Contact,
  Contribution,
  CreditCard,
  CreditId,
  EventId,
  Friend,
  PackageId,
  PerformanceAlert,
  PerformanceId,
  PrivacySettings,
  Rating,
  SubscriptionId,
  SubscriptionMembership,
  User,
  UserId,
} from '../../src/app/core/records/index.ts';
import type { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import type { Booking } from '../booking/bookings.ts';
import type { Cart } from '../booking/cart.ts';
import type { OwnCredit } from '../booking/credits.ts';
import type { Selection } from '../booking/reservation-input.ts';
import type { DeliveredLetter } from '../community/inbox.ts';
import type { LotteryEntry } from '../lottery/entries.ts';
import type { MembershipRequest } from '../memberships/membership-requests.ts';
import type { PackageBooking } from '../packages/bookings.ts';
import { withFollowing } from '../season/memberships.ts';
import { regions } from '../season/regions.ts';
import type { HashedPassword } from './passwords.ts';

/** A customer, who signs in by password or by link, or a visitor. */
export interface Account {
  user: User;
  password?: HashedPassword;
  blocked?: boolean;
  /** A PNG that the customer has sent. */
  picture?: Uint8Array<ArrayBuffer>;
  /** The wish list, latest last. */
  favourites?: EventId[];
  alerts?: PerformanceAlert[];
  /** Latest last. */
  lotteryEntries?: LotteryEntry[];
  /** Favourites, by name. */
  artists?: string[];
  /** Friends, and people with whom a request is still open. */
  friends?: Friend[];
  /** People whose ratings the customer no longer wants to see. */
  blockedUsers?: UserId[];
  /** The author's name is added when they are read. */
  ratings?: Rating[];
  /** People whose data the customer has given for a ticket. */
  contacts?: (Contact & { id: number })[];
  cards?: CreditCard[];
  /** In the order in which they are spent. */
  credits?: OwnCredit[];
  /** The credit for accepting an invitation, which the payment selects by itself. */
  welcomeCreditId?: CreditId;
  cart?: Cart;
  /** Tickets that no order in the app has bought: from before the start of the sandbox, or won and paid by itself. */
  otherBookings?: Booking[];
  /** Opens the customer's page at the outside ticket wallet. */
  walletToken?: string;
  /** How the customer has paid last. */
  paidWith?: PaymentProcessingType;
  /** The seats that are held for the customer, by date; the latest order comes last. */
  reservations?: Map<PerformanceId, Selection>;
  /** The packages that the customer has begun to put together. */
  packageBookings?: Map<PackageId, PackageBooking>;
  /** Only the memberships that were signed up for or bought: `membershipsOf` adds those that follow from them. */
  memberships?: Record<SubscriptionId, SubscriptionMembership>;
  membershipRequests?: Map<SubscriptionId, MembershipRequest>;
  contributions?: Contribution[];
  /** What the app's inbox holds. */
  letters?: DeliveredLetter[];
}

/** How somebody stands to each membership that they have or had. */
export const membershipsOf = (account?: Account) => withFollowing(account?.memberships);

/** The memberships that count for prices and seats. */
export const activeMemberships = (account?: Account): SubscriptionId[] =>
  Object.entries(membershipsOf(account))
    .filter(([, { subscriptionState }]) => subscriptionState === SubscriptionMembershipState.ACTIVE)
    .map(([id]) => Number(id));

/** The id is given by `addAccount`. */
export const newCustomer = (details: Partial<User>): User => ({
  id: 0,
  authenticated: true,
  regionId: regions[0].id,
  roles: [{ type: UserRole.Registered }],
  emailAddressConfirmed: true,
  nameReadOnly: false,
  privacySettings: everythingAllowed(true),
  ...details,
});

export const newVisitor = (): User => ({
  id: 0,
  authenticated: false,
  regionId: regions[0].id,
  roles: [{ type: UserRole.Anonymous }],
  privacySettings: everythingAllowed(false),
});

const everythingAllowed = (allowed: boolean): PrivacySettings => ({
  allowTracking: allowed,
  sendNewsletter: allowed,
  marketingMessagesSettingMail: allowed,
  marketingMessagesSettingPush: allowed,
  serviceMessagesSettingMail: allowed,
  serviceMessagesSettingPush: allowed,
  operationalMessagesSettingPush: allowed,
});
