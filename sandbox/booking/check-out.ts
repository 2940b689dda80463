/*
 * Turns what lies in the customer's cart into the data for paying it: the bill, the payment
 * methods, the kept cards and the credits. checkOut asks purchaseOf, which picks one kind of
 * purchase; the function for that kind checks its own conditions, throws a Fault if one isn't met,
 * and returns only the fields in which it differs. These are then laid over the general data. The
 * bill is put together anew at each call, so a change to the cart or the reservations shows at the
 * next check-out.
 */
import type { Context } from 'hono';
import { CartType } from '../../src/app/core/records/checkout.ts';
import { PaymentPlatform } from '../../src/app/core/records/enums.ts';
import { isSpendable } from '../../src/app/core/records/helpers/credits.ts';
import type {
  ContributionRequest,
  PaymentInfo,
  PaymentProcessingOption,
  PreOrderId,
  SeatReservation,
  VoucherReservationItem,
} from '../../src/app/core/records/index.ts';
import { PackageReservationState } from '../../src/app/core/records/package.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import { PreOrderStatus } from '../../src/app/core/records/pre-order.ts';
import { TicketAssignmentStatus } from '../../src/app/core/records/reservation.ts';
import type { Account } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { toPreOrder } from '../lottery/to-pre-order.ts';
import { wonSeats } from '../lottery/won-seats.ts';
import { findPackage, findSale } from '../packages/bookings.ts';
import { statusOfBooking } from '../packages/status.ts';
import { billPackage } from '../packages/tickets.ts';
import { donations, toContributionOption } from '../season/donations.ts';
import { inLanguage } from '../season/language.ts';
import type { MembershipSale } from '../season/membership-sales.ts';
import { toMembershipEvent } from '../season/membership-sales.ts';
import { allPromotionsOf } from '../season/on-offer.ts';
import type { PackageOffer } from '../season/packages.ts';
import { partnerOf } from '../season/partners.ts';
import { CURRENCY } from '../season/price-lists.ts';
import type { Production, ShowDate } from '../season/production.ts';
import { Fault } from '../server/errors.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { hostedFormRequest } from './cards.ts';
import { addUp, billItem, findDonation } from './cart.ts';
import { openCredits } from './credits.ts';
import { withoutGaps } from './reservation-input.ts';
import { priceTickets } from './reservation-prices.ts';
import { viewerOf } from './seats.ts';
import { billVoucher } from './vouchers.ts';

const everywhere = { platform: PaymentPlatform.All };
/**
 * Both storable types are also the ones in cardMethods, and the call that keeps a card refuses
 * others. Another storable type has to be added there too.
 */
const byCard: PaymentProcessingOption[] = [
  { type: PaymentProcessingType.StripeCC, storable: true, ...everywhere },
  { type: PaymentProcessingType.CC, storable: true, ...everywhere },
];
const usualMethods: PaymentProcessingOption[] = [
  ...byCard,
  { type: PaymentProcessingType.PaypalImmediateCapture, ...everywhere },
  { type: PaymentProcessingType.StripeApplePay, platform: PaymentPlatform.Ios },
  { type: PaymentProcessingType.StripeGooglePay, platform: PaymentPlatform.Android },
  { type: PaymentProcessingType.Sofort, ...everywhere },
  { type: PaymentProcessingType.PayoneBluecode, ...everywhere },
];
/** A house in another country has contracts of its own. */
const methodsAbroad: PaymentProcessingOption[] = [
  ...byCard,
  { type: PaymentProcessingType.PP, ...everywhere },
  { type: PaymentProcessingType.StripeSofort, ...everywhere },
];

/** What differs between the things that a cart can hold. */
type Purchase = Pick<PaymentInfo, 'reservation' | 'reservationKey'> & Partial<PaymentInfo>;

/** What lies in the customer's cart, ready to be paid. */
export function checkOut(state: State, c: Context): PaymentInfo {
  const account = customerOf(state, c);
  // This comes before the credits because their selection depends on the ticket price in the
  // purchase's bill. A cart that can't be paid throws here.
  const purchase = purchaseOf(state, c, account);
  const existingCredits = openCredits(account, languageOf(c));
  // The purchase is spread last so that it can replace the defaults, as a house abroad does with
  // the payment methods. Of the credits, only the welcome credit is selected beforehand, and only
  // if it is spendable on the ticket part of the bill, which leaves out fees and donations.
  return {
    paymentProcessingTypes: usualMethods,
    preferredPaymentProcessingType: account.paidWith ?? PaymentProcessingType.StripeCC,
    sofortBankingCountries: ['AT', 'DE', 'CH', 'IT', 'ES', 'NL', 'BE'],
    ...hostedFormRequest(),
    currency: CURRENCY,
    existingCreditCardInfos: account.cards ?? [],
    existingCredits,
    selectedCredits: existingCredits.filter(
      (credit) =>
        credit.id === account.welcomeCreditId &&
        isSpendable(credit, purchase.reservation.executedTicketPriceAmount),
    ),
    newsletterSend: false,
    ...purchase,
  };
}

function purchaseOf(state: State, c: Context, account: Account): Purchase {
  // The order of the checks settles what is paid if several fields are set. The date stands before
  // the contribution because its bill includes a donation that lies beside the tickets; the other
  // way round, the tickets would be left out.
  const { performanceId, contribution, voucher, membership, preOrderId, packageId } = account.cart ?? {};
  if (voucher) return giftVoucher(c, account, voucher);
  if (membership) return yearOfMembership(c, account, membership);
  if (preOrderId) return wonTickets(state, c, account, preOrderId);
  if (packageId) return ticketsInPackage(state, c, account, findPackage(packageId));
  if (performanceId) return tickets(state, c, account, findDate(state, performanceId));
  if (contribution) return donation(c, account, contribution);
  // A cart whose fields are all undefined ends here as well, such as one that held only a donation
  // which was then deleted.
  throw new Fault(400, 'EMPTYCART', 'There is nothing in your cart.');
}

function tickets(state: State, c: Context, account: Account, date: ShowDate): Purchase {
  const { production } = date;
  const language = languageOf(c);
  const partner = partnerOf(production);
  const selection = account.reservations?.get(date.id);
  if (!selection) throw new Fault(400, 'INVALIDRESERVATION', 'Please choose your tickets first.');
  checkCustomerValues(account, production);
  // The seats are priced again before the checks, since the required promotions, the contact form
  // and the state of each holder are read from this result. The first check that fails decides
  // which error the customer gets.
  const reservation = priceTickets(state, viewerOf(state, c), date, selection);
  const { id, seatReservations, requiredPromotions, contactForm } = reservation;
  const seats = withoutGaps(seatReservations);
  // Without a list of required promotions this stays undefined and the check is skipped. Otherwise
  // a single seat without a listed promotion refuses the whole cart: if 5 is required, one seat
  // with 5 and one with none fail.
  const required = requiredPromotions?.map((promotion) => promotion.id);
  if (required && !seats.every(({ promotionId }) => promotionId && required.includes(promotionId))) {
    throw new Fault(400, 'REQUIRED_PROMOTION_MISSING', 'Some of the tickets need a promotion.');
  }
  if (contactForm?.perTicket && !seats.every(({ contact }) => contact)) {
    throw new Fault(400, 'CONTACT_MISSING', 'The organiser wants to know who comes.');
  }
  const named = allPromotionsOf(date).filter(({ holders }) => holders);
  // Only promotions with holders are bound to a person. A seat without an assigned user counts as
  // well, because undefined isn't APPROVED, and so do holders who are pending or rejected.
  const isForNobody = ({ promotionId, assignedUser }: SeatReservation) =>
    named.some((offer) => offer.id === promotionId) &&
    assignedUser?.status !== TicketAssignmentStatus.APPROVED;
  if (seats.some(isForNobody)) {
    throw new Fault(
      400,
      'USER_IS_MISSING_SUBSCRIPTION',
      'Some of the tickets are for nobody who can have them.',
    );
  }

  const offered = donations.find(({ partnerId }) => partnerId === partner.id);
  // The bill takes the cart's donation along with the tickets, while contributionOption is what
  // the organiser offers and stays undefined if there is none. For a house that isn't abroad, the
  // last spread adds nothing, so the usual methods remain.
  return {
    title: inLanguage(production.work.title, language),
    reservation: addUp(seats, account.cart?.contribution, language),
    reservationKey: String(id),
    numberOfTickets: seats.length,
    eventInfo: personalItems(state, c, { additional: true })(date),
    contributionOption: offered && toContributionOption(offered, language),
    ...(production.venue.abroad && { paymentProcessingTypes: methodsAbroad }),
  };
}

/** Some organisers want to know where their guests live. */
export function checkCustomerValues({ user: { phone, address } }: Account, production: Production): void {
  // One missing value is enough to refuse, and an empty phone number counts as missing. Tickets,
  // won seats and packages all pass through here before they are billed.
  if (partnerOf(production).wantsAddress && !(phone && address)) {
    throw new Fault(400, 'MISSING_REQUIRED_CUSTOMER_VALUES', 'The organiser needs to know more about you.');
  }
}

function wonTickets(state: State, c: Context, account: Account, preOrderId: PreOrderId): Purchase {
  const entry = account.lotteryEntries?.find(({ id }) => id === preOrderId);
  // An unknown id gives undefined here and gets the same error as an entry in any other state.
  if (entry?.status !== PreOrderStatus.WaitingForUser) {
    throw new Fault(400, 'INVALIDITEM', 'These seats are no longer kept for you.');
  }
  const { production } = entry.date;
  checkCustomerValues(account, production);
  const language = languageOf(c);
  const seats = wonSeats(state, account, entry, language);
  // No contribution is handed to the bill, so a donation in the same cart isn't charged with won
  // seats. The key is made of the user and the entry, and stays the same however often the
  // customer checks out.
  return {
    title: inLanguage(production.work.title, language),
    reservation: addUp(seats, undefined, language),
    reservationKey: `${account.user.id}-lottery-${preOrderId}`,
    numberOfTickets: seats.length,
    eventInfo: personalItems(state, c, { additional: true })(entry.date),
    preOrder: toPreOrder(state, c, account)(entry),
  };
}

/** For the payment, the first evening and its organiser stand for the whole package. */
function ticketsInPackage(state: State, c: Context, account: Account, offer: PackageOffer): Purchase {
  const sale = findSale(state, account, offer);
  if (statusOfBooking(sale) !== PackageReservationState.BOOKABLE) {
    throw new Fault(400, 'INVALIDRESERVATION', 'Please complete the package first.');
  }
  const language = languageOf(c);
  const dates = sale.booking.evenings.map(({ performanceId }) => findDate(state, performanceId));
  // Each evening may have another organiser, so all of them are checked, although the payment
  // shows only the first.
  for (const { production } of dates) checkCustomerValues(account, production);
  // Each person gets a ticket for each evening: three evenings for two persons make six tickets.
  return {
    title: inLanguage(offer.title, language),
    reservation: billPackage(sale, language),
    reservationKey: `${account.user.id}-package-${offer.id}`,
    numberOfTickets: dates.length * sale.booking.persons.length,
    eventInfo: personalItems(state, c, { additional: true })(dates[0]),
  };
}

function donation(c: Context, { user }: Account, contribution: ContributionRequest): Purchase {
  const { id, title } = findDonation(contribution.contributionOptionId);
  const language = languageOf(c);
  // Without tickets the ticket part of the bill is 0, which leaves nothing for credits to pay.
  return {
    title: inLanguage(title, language),
    reservation: addUp([], contribution, language),
    reservationKey: `${user.id}-${id}`,
  };
}

function giftVoucher(c: Context, { user }: Account, voucher: VoucherReservationItem): Purchase {
  const language = languageOf(c);
  return {
    title: inLanguage({ de: 'Gutschein', en: 'Voucher' }, language),
    reservation: billVoucher(voucher, language),
    reservationKey: `${user.id}-voucher`,
  };
}

function yearOfMembership(c: Context, { user }: Account, sale: MembershipSale): Purchase {
  const language = languageOf(c);
  const title = inLanguage(sale.membership.label, language);
  // billItem sets the ticket part to 0, which would keep credits out. The full price has to stand
  // after the spread to replace it, so that credits can count towards a membership.
  return {
    title,
    reservation: {
      ...billItem(CartType.MULTI_ITEM, title, sale.price),
      executedTicketPriceAmount: sale.price,
    },
    reservationKey: `${user.id}-${sale.eventId}`,
    eventInfo: toMembershipEvent(sale, language),
  };
}
