/*
 * Turns offers and sales into the records that the app reads. `toPackage` describes what is on
 * sale, `toPackageReservation` what one customer has put together so far, and both describe price
 * categories through `toPriceRuleGroup`. The converters for lists take the request first and
 * return a function for the single entry, so that language and personal details are set up once
 * per request. Statuses, prices, tickets and persons are worked out by the neighbouring modules
 * each time a record is built.
 */
import type { Context } from 'hono';
import type {
  EventItem,
  Package,
  PackagePriceRuleGroup,
  PackageReservation,
  PackageReservationItem,
} from '../../src/app/core/records/index.ts';
import { PackageItemStatus, PackageRestriction } from '../../src/app/core/records/package.ts';
import { customerValuesForm } from '../account/customer-values.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { toQueryItem } from '../content/query-items.ts';
import type { Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { toSubscription } from '../season/memberships.ts';
import type { PackageItemOffer, PackageOffer, PriceCategory } from '../season/packages.ts';
import { datesOf } from '../season/packages.ts';
import { CURRENCY, regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { regions } from '../season/regions.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import type { PackageEvening, PackageSale } from './bookings.ts';
import { priceCategoryOf, saleStart } from './bookings.ts';
import { describePerson, lastDayNeeded } from './persons.ts';
import { lowestPrice } from './prices.ts';
import { statusOfBooking, statusOfEvening } from './status.ts';
import { ticketsOf } from './tickets.ts';

/** What a request wants to know of the evenings: all of them together, and those of each place. */
export interface PackageParts {
  /**
   * Both flags can be left out, which means no. `itemEvents` has an effect only at places that
   * name their dates, because `toPackage` checks `isListed` as well.
   */
  events?: boolean;
  itemEvents?: boolean;
}

/** An entry for each date. The app finds out by itself that an event has several. */
export function toEventItems(state: State, c: Context): (dates: ShowDate[]) => EventItem[] {
  // Set up once and then used for each date, so a long list doesn't repeat the preparation.
  const describe = personalItems(state, c, { additional: true });
  return (dates) =>
    dates.map((date) => ({ ...withRegularSeats(describe(date)), morePerformancesAvailable: undefined }));
}

/** Packages have none of the seats that are kept for members. */
export function withRegularSeats(item: EventItem): EventItem {
  const { selectedPerformance } = item;
  if (!selectedPerformance) return item;
  // The default applies when there is no separate state for the regular seats; the general state
  // then stays. Otherwise the state of the regular seats takes its place.
  const { nonQuotaSeatState: seatState = selectedPerformance.seatState } = selectedPerformance;
  // Copies both levels instead of changing the item, which the caller may still use.
  return { ...item, selectedPerformance: { ...selectedPerformance, seatState } };
}

export function toPackage(state: State, c: Context, parts: PackageParts): (offer: PackageOffer) => Package {
  const language = languageOf(c);
  // Optional texts stay undefined instead of reaching `inLanguage`. The title is required and goes
  // there directly.
  const say = (text?: Localized) => text && inLanguage(text, language);
  const describe = toEventItems(state, c);
  /** Whether a place names its dates. One that offers all evenings of some houses has too many for a list. */
  const isListed = ({ dates }: PackageItemOffer) => !!dates;

  return (offer) => {
    const { id, type, items, summary, membersOnly, aboutEvents, aboutPersons, isForOneDay } = offer;
    // Without a start of the presale the field is left out. Otherwise it has to be a valid time,
    // since `toISOString` throws on an invalid one.
    const presale = saleStart(state, offer);
    // Two places can offer the same date, which then appears twice here. The `Set` below removes
    // such repeats by identity, so this relies on `datesOf` giving the same object for the same
    // date.
    const listed = items.filter(isListed).flatMap((item) => datesOf(state.season, item));
    // Fields that are undefined disappear from the JSON answer, so a missing text and an evening
    // list nobody asked for are simply absent. The ids of query items combine place and position:
    // the second filter of place 3 gets 3 * 10 + 1 + 1 = 32. With up to ten filters for each
    // place, the numbers of neighbouring places don't overlap: place 3 ends at 40 and place 4
    // begins at 41.
    return {
      id,
      type,
      title: inLanguage(offer.title, language),
      subtitle: say(offer.subtitle),
      shortDescription: say(offer.teaser),
      description: say(offer.description),
      listSubtitle1: say(summary[0]),
      listSubtitle2: say(summary[1]),
      listSubtitle3: say(summary[2]),
      images: offer.pictures.map((src) => ({ src })),
      status: offer.isSoldOut ? PackageItemStatus.UNAVAILABLE : PackageItemStatus.AVAILABLE,
      presalesStart: presale ? new Date(presale).toISOString() : undefined,
      priceRuleGroups: offer.priceCategories.map(toPriceRuleGroup(state, c, offer)),
      packageItems: items.map((item) => ({
        id: item.id,
        optional: item.isOptional ?? false,
        events: parts.itemEvents && isListed(item) ? describe(datesOf(state.season, item)) : undefined,
        queryItems: item.filters?.map((filter, index) =>
          toQueryItem(item.id * 10 + index + 1, filter, regions[0].id, language),
        ),
      })),
      packageItemSelectionRestrictions: isForOneDay ? [{ type: PackageRestriction.SAME_DAY }] : [],
      events: parts.events ? describe([...new Set(listed)]) : undefined,
      showEventPreview: offer.showEventPreview ?? false,
      regions: [{ id: regions[0].id }],
      useBestSeatReservation: offer.useBestSeatReservation ?? false,
      namedTicketAssignments: offer.namedTicketAssignments ?? false,
      maxAmountOfPersons: offer.maxAmountOfPersons,
      customerForm: offer.asksForAddress
        ? { ...customerValuesForm(language), perTicket: false, optional: false }
        : undefined,
      titleEvent: say(aboutEvents?.title),
      commentEvent: say(aboutEvents?.comment),
      titlePerson: say(aboutPersons?.title),
      commentPerson: say(aboutPersons?.comment),
      faqPage: offer.faqPage,
      subscriptions: membersOnly && [toSubscription(membersOnly.membership, language)],
      searchable: offer.searchable ?? false,
      minSubscriptionValidity: lastDayNeeded(offer)?.toISODate() ?? undefined,
    };
  };
}

/**
 * Sold-out categories stay in the list and are only marked as unavailable. The price is the
 * minimum for one person, not a total for the party.
 */
const toPriceRuleGroup =
  ({ season }: State, c: Context, offer: PackageOffer) =>
  (category: PriceCategory): PackagePriceRuleGroup => ({
    id: category.id,
    groupName: inLanguage(category.name, languageOf(c)),
    isPriceRuleGroupAvailable: !category.isSoldOut,
    minSalesPriceBrutto: lowestPrice(season, offer, category),
    currency: CURRENCY,
  });

export function toPackageReservation(sale: PackageSale, c: Context): PackageReservation {
  const { state, account, offer, booking } = sale;
  const { persons, evenings } = booking;
  // Packages without names keep an undefined entry for each person. Those are dropped here, so
  // only real addresses are described.
  const emails = persons.flatMap((email) => email ?? []);
  // The answer carries either the assigned persons or their number, depending on the kind of
  // package. Persons are checked again for each answer, so somebody who was accepted before can
  // turn up as rejected later. The price category comes from `priceCategoryOf` and not straight
  // from the booking.
  return {
    // One for each customer and package.
    id: Number(`${account.user.id}${offer.id}`),
    packageId: offer.id,
    executingUserId: account.user.id,
    status: statusOfBooking(sale),
    ...(offer.namedTicketAssignments
      ? { ticketAssignedPersons: emails.map((email) => describePerson(sale, email, languageOf(c))) }
      : { numberOfPersons: persons.length }),
    priceRuleGroup: toPriceRuleGroup(state, c, offer)(priceCategoryOf(offer, account)),
    selectedItems: evenings.map((evening) => toSelectedItem(sale, evening, c)),
  };
}

/**
 * Describes one chosen evening with its seats and prices. The place is known only by its id here;
 * its offer is looked up again for the other dates.
 */
function toSelectedItem(sale: PackageSale, evening: PackageEvening, c: Context): PackageReservationItem {
  const { state, offer } = sale;
  const { itemId, performanceId, seatsChanged } = evening;
  const date = findDate(state, performanceId);
  // Other dates of the same production that this place offers. If place 2 offers a production on
  // dates 7 and 8 and 7 is chosen, date 8 remains and the customer can still switch. Dates at
  // other places of the package don't count. Productions are compared by identity, so both dates
  // have to share one object.
  const others = offer.items
    .filter(({ id }) => id === itemId)
    .flatMap((item) => datesOf(state.season, item))
    .filter(({ id, production }) => id !== performanceId && production === date.production);
  // The seats come from `ticketsOf`, which knows their prices within this sale. A seat without a
  // sector or price is sent with 0, and the price group is the regular one for all seats. The
  // flags fall back to false, so the app gets a definite value for each.
  return {
    id: itemId,
    packageItem: { id: itemId },
    performance: {
      ...personalItems(state, c, { additional: true })(date),
      morePerformancesAvailable: others.length > 0,
    },
    seatsWithPrices: ticketsOf(sale, evening, languageOf(c)).map((seat) => ({
      seat: {
        id: seat.externalId,
        sectorId: seat.sectorId ?? 0,
        sectorName: seat.sectorName,
        seatNumber: seat.number,
        row: seat.row,
        rowTicketLabelType: seat.rowTicketLabelType,
        ticketCategoryId: seat.ticketCategoryId,
        ticketCategoryName: seat.ticketCategoryName,
        priceGroupId: regularPrices.id,
        comment: seat.comment,
      },
      price: seat.executedPriceBrutto ?? 0,
      currency: CURRENCY,
    })),
    status: statusOfEvening(sale, evening),
    freeSeating: date.production.venue.freeSeating ?? false,
    seatsChanged: seatsChanged ?? false,
  };
}
