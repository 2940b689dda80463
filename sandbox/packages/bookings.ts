import type {
  PackageId,
  PackageItemId,
  PerformanceId,
  PriceGroupId,
  SeatId,
} from '../../src/app/core/records/index.ts';
import { PackageItemType } from '../../src/app/core/records/package.ts';
import { ReservationErrorCode } from '../../src/app/core/records/refusals.ts';
import type { Account } from '../account/accounts.ts';
import type { PackageItemOffer, PackageOffer, PriceCategory } from '../season/packages.ts';
import { packages } from '../season/packages.ts';
import { Fault, notFound } from '../server/errors.ts';
import type { State } from '../server/state.ts';

/** What a customer has chosen of a package so far. */
export interface PackageBooking {
  packageId: PackageId;
  priceCategoryId: PriceGroupId;
  /** An entry for each person: the e-mail address, or undefined where the tickets bear no names. */
  persons: (string | undefined)[];
  /** In the order of their places in the package. */
  evenings: PackageEvening[];
}

export interface PackageEvening {
  itemId: PackageItemId;
  performanceId: PerformanceId;
  /** Held for the customer, in the order of the persons. */
  seatIds: SeatId[];
  /** The organiser's own ticketing has confirmed the seats. */
  isConfirmed?: boolean;
  /** Why the customer has no seats, after asking for some. */
  problem?: ReservationErrorCode;
  /** The seats are others than those that the customer has seen. */
  seatsChanged?: boolean;
}

/** A booking, with everything that it depends on. */
export interface PackageSale {
  state: State;
  account: Account;
  offer: PackageOffer;
  booking: PackageBooking;
}

export function findPackage(id: PackageId): PackageOffer {
  const offer = packages.find((each) => each.id === id);
  if (!offer) throw notFound(`There is no package ${id}.`);
  return offer;
}

export function findPackageItem(id: PackageItemId): PackageItemOffer {
  const item = packages.flatMap(({ items }) => items).find((each) => each.id === id);
  if (!item) throw notFound(`There is no package item ${id}.`);
  return item;
}

export const saleStart = ({ packageSaleStart }: State, { isYetToCome }: PackageOffer): number | undefined =>
  isYetToCome ? packageSaleStart : undefined;

/** The booking that the customer has begun, or a new one. */
export function findSale(state: State, account: Account, offer: PackageOffer): PackageSale {
  if (offer.isSoldOut || (saleStart(state, offer) ?? 0) > Date.now()) {
    throw new Fault(400, 'NOTBOOKABLE', 'This package is not on sale now.');
  }
  account.packageBookings ??= new Map();
  const booking = account.packageBookings.get(offer.id) ?? startBooking(offer);
  account.packageBookings.set(offer.id, booking);
  return { state, account, offer, booking };
}

const startBooking = (offer: PackageOffer): PackageBooking => ({
  packageId: offer.id,
  priceCategoryId: priceCategoryOf(offer).id,
  persons: [],
  evenings:
    offer.type === PackageItemType.FIX
      ? offer.items.map(({ id: itemId, dates: [performanceId] = [] }) => ({
          itemId,
          performanceId,
          seatIds: [],
        }))
      : [],
});

/** The one that the customer has chosen, or the first that is on sale. */
export const priceCategoryOf = ({ id, priceCategories }: PackageOffer, account?: Account): PriceCategory => {
  const chosen = account?.packageBookings?.get(id)?.priceCategoryId;
  return (
    priceCategories.find((category) => category.id === chosen) ??
    priceCategories.find(({ isSoldOut }) => !isSoldOut) ??
    priceCategories[0]
  );
};

/** Takes the seats of an evening out of a package, after the customer has chosen other seats for the same date. */
export function loseSeats(evening: PackageEvening): void {
  if (!evening.seatIds.length) return;
  evening.seatIds = [];
  evening.problem = ReservationErrorCode.SEATS_NOT_AVAILABLE;
}
