import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { map, of, switchMap } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { Api, BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import type {
  EventItem,
  Package,
  PackageId,
  PackageItemId,
  PackageReservation,
  PackageReservationItem,
  PerformanceId,
  PriceGroupId,
  SeatReservation,
} from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { injectRead } from '@app/store/inject-read';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { filterEvents } from './events-on-offer';
import { injectLoad } from './inject-load';

const OPTIONS = {
  withChannel: true,
  type: 'packagereservation',
  timeout: BOX_OFFICE_TIMEOUT_MS,
} as const;

/** The calls that change nothing. */
const QUESTIONS = ['', '/isBookable'];

/** What the calls answer: the whole reservation, as the back end now has it, or null when nothing has changed. */
type Answer = Observable<PackageReservation | null>;

/**
 * The booking of a package, which the back end keeps. Every call dispatches its answer, so most callers only subscribe.
 * The user learns of a change that has failed, but not of a question, which is asked again sooner or later.
 */
@Injectable({ providedIn: 'root' })
export class PackageReservationProvider {
  private readonly api = inject(Api);
  private readonly store = inject<Store>(Store);
  private readonly load = injectLoad();
  private readonly read = injectRead();
  private readonly errorProvider = inject(ErrorProvider);

  // Without the "$", a call leaves its answer to the store.
  readonly fetchReservation = unawaited(this.fetchReservation$.bind(this));
  readonly addUser = unawaited(this.addUser$.bind(this));
  readonly removeUser = unawaited(this.removeUser$.bind(this));
  readonly updateNumberOfPeople = unawaited(this.updateNumberOfPeople$.bind(this));
  readonly updatePerformanceOnPackageItem = unawaited(this.updatePerformanceOnPackageItem$.bind(this));
  readonly generateSeatReservation = unawaited(this.generateSeatReservation$.bind(this));
  readonly updateSeatsOnPackageItem = unawaited(this.updateSeatsOnPackageItem$.bind(this));
  readonly deselectPackageItem = unawaited(this.deselectPackageItem$.bind(this));
  readonly updatePriceRuleGroup = unawaited(this.updatePriceRuleGroup$.bind(this));
  readonly isBookable = unawaited(this.isBookable$.bind(this));

  fetchReservation$(packageId: PackageId): Answer {
    return this.exchange$(packageId, this.get$(packageId, ''));
  }

  addUser$(packageId: PackageId, email: string): Answer {
    return this.change$(packageId, this.get$(packageId, '/user/add', { email }));
  }

  removeUser$(packageId: PackageId, email: string): Answer {
    return this.change$(packageId, this.get$(packageId, '/user/remove', { email }));
  }

  updateNumberOfPeople$(packageId: PackageId, increment = true): Answer {
    const numberOfUsers = Math.max(0, this.getNumberOfPeople(packageId) + (increment ? 1 : -1));
    return this.change$(packageId, this.get$(packageId, '/numberofpersons/update', { numberOfUsers }));
  }

  updatePerformanceOnPackageItem$(
    packageId: PackageId,
    packageItemId: PackageItemId,
    performanceId: PerformanceId,
  ): Answer {
    const path = `/packageitem/${packageItemId}/performance/update`;
    return this.change$(packageId, this.get$(packageId, path, { performanceId }));
  }

  /** Has the box office choose the seats, or ask the organiser once more to confirm them. */
  generateSeatReservation$(packageId: PackageId): Answer {
    return this.exchange$(packageId, this.get$(packageId, '/seats/generate'));
  }

  /** After a failure, the seats that were picked stay for another try. An answer of the back end would replace them. */
  updateSeatsOnPackageItem$(
    packageId: PackageId,
    packageItemId: PackageItemId,
    seatReservations: SeatReservation[],
  ): Answer {
    const seats = seatReservations.map(({ externalId, sectorId, ticketCategoryId }) => ({
      externalId,
      sectorId,
      ticketCategoryId,
    }));
    const path = `/reservation/package/${packageId}/packageitem/${packageItemId}/seats/update`;
    return this.send$(packageId, this.api.post(path, { seats }, OPTIONS));
  }

  deselectPackageItem$(packageId: PackageId, packageItemId: PackageItemId): Answer {
    return this.change$(packageId, this.get$(packageId, `/packageitem/${packageItemId}/deselect`));
  }

  updatePriceRuleGroup$(packageId: PackageId, priceRuleGroupId: PriceGroupId): Answer {
    return this.change$(packageId, this.get$(packageId, '/ticketCategory/update', { priceRuleGroupId }));
  }

  /** Asks whether the package can be booked. The `status` of the answer says whether anything is missing. */
  isBookable$(packageId: PackageId): Answer {
    return this.change$(packageId, this.get$(packageId, '/isBookable'));
  }

  /** Asks again whether the package can be booked, which makes it the cart again. Nobody is told when that fails. */
  layOut$(packageId: PackageId): Answer {
    return this.exchange$(packageId, this.get$(packageId, '/isBookable'));
  }

  /** Fetches the reservation, unless it has been asked for already. */
  getReservation$(packageId: PackageId): Observable<PackageReservation | null | undefined> {
    if (!this.isReservationLoaded(packageId)) this.fetchReservation(packageId);
    return this.store.select(PackageReservationSelectors.selectPackageReservation(packageId));
  }

  getReservation(packageId: PackageId): PackageReservation | null | undefined {
    return this.read(PackageReservationSelectors.selectPackageReservation(packageId));
  }

  isReservationLoaded(packageId: PackageId): boolean {
    return this.read(PackageReservationSelectors.isPackageReservationLoaded(packageId));
  }

  getNumberOfPeople(packageId: PackageId): number {
    return this.getReservation(packageId)?.numberOfPersons ?? 0;
  }

  resetSeatReservations(packageId: PackageId, packageItemId: PackageItemId): void {
    this.store.dispatch(PackageReservationActions.clear({ packageId, packageItemId }));
  }

  filterEvents(packageId: PackageId, events?: EventItem[]): EventItem[] {
    return filterEvents(this.getReservation(packageId), events);
  }

  trackIsBookable(reservation: PackageReservation, pkg: Package): void {
    this.store.dispatch(PackageReservationActions.trackIsBookable({ reservation, pkg }));
  }

  private get$(packageId: PackageId, path: string, params?: object): Observable<PackageReservation> {
    return this.api.get(`/reservation/package/${packageId}${path}`, {
      params,
      ...OPTIONS,
      changes: !QUESTIONS.includes(path),
    });
  }

  /** What has failed may have been done all the same, so the back end is then asked what it holds. */
  private change$(packageId: PackageId, request: Observable<PackageReservation>): Answer {
    return this.send$(packageId, request).pipe(
      switchMap((answer) => (answer ? of(answer) : this.fetchReservation$(packageId).pipe(map(() => null)))),
    );
  }

  private send$(packageId: PackageId, request: Observable<PackageReservation>): Answer {
    return this.exchange$(packageId, request, (error) =>
      this.errorProvider.presentErrorAlert(error, ErrorContext.PACKAGE_RESERVATION),
    );
  }

  private exchange$(
    packageId: PackageId,
    request: Observable<PackageReservation>,
    tell?: (error: unknown) => Promise<unknown>,
  ): Answer {
    return this.load({
      start: PackageReservationActions.fetch({ packageId }),
      request: request.pipe(map(withoutEmptyPlaces)),
      success: (packageReservation) =>
        PackageReservationActions.fetchSuccess({ packageId, packageReservation }),
      failure: (error) => {
        void tell?.(error);
        return PackageReservationActions.fetchError({ packageId, error });
      },
    });
  }
}

const unawaited =
  <Given extends unknown[]>(call: (...given: Given) => Answer) =>
  (...given: Given): void => {
    call(...given).subscribe();
  };

/** The back end may keep a place whose evening has been taken out. */
const withoutEmptyPlaces = (reservation: PackageReservation): PackageReservation => ({
  ...reservation,
  selectedItems: (reservation.selectedItems ?? []).filter(
    ({ performance }: Partial<PackageReservationItem>) => performance,
  ),
});
