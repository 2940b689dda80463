/*
 * Handles the requests with which a customer builds a package reservation step by step. Each
 * handler finds the sale of this customer and package, checks the input, lets the seating
 * functions change the booking, and only then builds the answer from the changed sale. The booking
 * lives on the server between requests, so many of the GET routes change it too. Checks come
 * before changes, so that a refused request leaves the booking as it was.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { PackageReservation } from '../../src/app/core/records/index.ts';
import { PackageItemType, PackageReservationState } from '../../src/app/core/records/package.ts';
import { Fault, invalid, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { email, listOf, optional, readBody, readQuery, record, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import type { PackageSale } from './bookings.ts';
import { findPackage, findSale } from './bookings.ts';
import { toPackageReservation } from './records.ts';
import { changePersons, chooseEvening, chooseSeats, dropEvening, generateSeats } from './seating.ts';
import { statusOfBooking } from './status.ts';

const PACKAGE = '/reservation/package/:id';
const ITEM = `${PACKAGE}/packageitem/:itemId`;

/** Where customers put a package together. Each answer is the whole reservation. */
export function packageReservationCalls(state: State): Hono {
  const saleOf = (c: Context): PackageSale =>
    findSale(state, customerOf(state, c), findPackage(wholeNumber(c.req.param(), 'id')));
  const itemId = (c: Context) => wholeNumber(c.req.param(), 'itemId');
  const answer = (c: Context, sale: PackageSale) => c.json<PackageReservation>(toPackageReservation(sale, c));

  /** Refuses names for a package that only knows how many people come, and a number for one that knows who comes. */
  function readSale(c: Context, namesPersons: boolean): PackageSale {
    // `namesPersons` says what the calling route expects. The double negation matters: an offer
    // that leaves the setting out has undefined, which would differ from false.
    const sale = saleOf(c);
    if (!!sale.offer.namedTicketAssignments !== namesPersons) {
      throw invalid(`The tickets of the package ${sale.offer.id} bear ${namesPersons ? 'no ' : ''}names.`);
    }
    return sale;
  }

  return new Hono()
    .get(PACKAGE, (c) => answer(c, saleOf(c)))
    .get(`${PACKAGE}/user/add`, (c) => {
      const sale = readSale(c, true);
      const person = email(readQuery(c), 'email');
      const { persons } = sale.booking;
      // Adding somebody twice changes nothing and is answered like a success, so the request can
      // be repeated.
      if (!persons.includes(person)) {
        // Counts the new person too: with a maximum of 4 and 4 people present, 5 is checked and
        // refused.
        checkCount(sale, persons.length + 1);
        // A new array is needed, here and on removal. `changePersons` compares its length with the
        // old list, and a list changed in place would hide the difference.
        changePersons(sale, [...persons, person]);
      }
      return answer(c, sale);
    })
    .get(`${PACKAGE}/user/remove`, (c) => {
      const sale = readSale(c, true);
      const person = email(readQuery(c), 'email');
      const { persons } = sale.booking;
      if (!persons.includes(person)) throw notFound(`Nobody has added ${person}.`);
      changePersons(
        sale,
        persons.filter((each) => each !== person),
      );
      return answer(c, sale);
    })
    .get(`${PACKAGE}/numberofpersons/update`, (c) => {
      const sale = readSale(c, false);
      const count = wholeNumber(readQuery(c), 'numberOfUsers');
      checkCount(sale, count);
      // Only the length carries meaning: a count of 3 gives three undefined entries. Zero is
      // allowed and empties the party.
      changePersons(sale, Array.from({ length: count }));
      return answer(c, sale);
    })
    .get(`${ITEM}/performance/update`, (c) => {
      const sale = saleOf(c);
      chooseEvening(sale, itemId(c), text(readQuery(c), 'performanceId'));
      return answer(c, sale);
    })
    .get(`${ITEM}/deselect`, (c) => {
      const sale = saleOf(c);
      // Only the packages of the fixed type refuse this. In the others an evening can be dropped,
      // and dropping one that isn't there has no effect.
      if (sale.offer.type === PackageItemType.FIX)
        throw invalid('This evening is a fixed part of the package.');
      dropEvening(sale, itemId(c));
      return answer(c, sale);
    })
    .post(`${ITEM}/seats/update`, async (c) => {
      // The body is read and checked in full before the sale is looked up, so a malformed seat
      // stops the request before anything is touched.
      const wanted = listOf(record)(await readBody(c), 'seats').map(readSeat);
      const sale = saleOf(c);
      chooseSeats(sale, itemId(c), wanted);
      return answer(c, sale);
    })
    .get(`${PACKAGE}/seats/generate`, (c) => {
      const sale = saleOf(c);
      generateSeats(sale);
      return answer(c, sale);
    })
    .get(`${PACKAGE}/ticketCategory/update`, (c) => {
      const sale = saleOf(c);
      const id = wholeNumber(readQuery(c), 'priceRuleGroupId');
      // The category must belong to this package and still be on sale. Otherwise the earlier
      // choice stays.
      if (!sale.offer.priceCategories.some((category) => category.id === id && !category.isSoldOut)) {
        throw notFound(`The package ${sale.offer.id} isn’t sold in the price category ${id}.`);
      }
      sale.booking.priceCategoryId = id;
      return answer(c, sale);
    })
    .get(`${PACKAGE}/isBookable`, (c) => {
      const sale = saleOf(c);
      // The package enters the cart only when its status allows booking. In other cases the cart
      // stays as it is, and the customer learns the reason from the status in the answer.
      if (statusOfBooking(sale) === PackageReservationState.BOOKABLE) {
        sale.account.cart = { packageId: sale.offer.id };
      }
      return answer(c, sale);
    });
}

/**
 * Guards the size of the party, both ends included: 0 and the maximum pass. Negative counts are
 * refused with the same error.
 */
function checkCount({ offer: { maxAmountOfPersons } }: PackageSale, count: number): void {
  if (count < 0 || count > maxAmountOfPersons) {
    throw new Fault(400, 'TOO_MANY_TICKETS', `The package is for up to ${maxAmountOfPersons} people.`);
  }
}

/**
 * The sector is checked for its format when it is sent but isn't passed on; seat and category are
 * enough to choose.
 */
function readSeat(seat: Fields) {
  optional(wholeNumber, seat, 'sectorId');
  return {
    externalId: text(seat, 'externalId'),
    ticketCategoryId: wholeNumber(seat, 'ticketCategoryId'),
  };
}
