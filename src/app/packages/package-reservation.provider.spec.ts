/*
 * Runs the provider against a store, with a faked back end and a mocked alert, and looks at what
 * the store holds after each answer. The setup leaves package 3 with two people and one seat
 * picked locally for item 31, and the tests start from there. A request stays open until a test
 * answers it, so the order of follow-up calls can be checked too.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import type { PackageReservation, SeatReservation } from '@app/core/records';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { provideTestApp } from '@testing/app';
import { PackageReservationProvider } from './package-reservation.provider';

const ADDRESS = '/reservation/package/3';
const place = { packageId: 3, packageItemId: 31 };
const show = vi.fn();
let provider: PackageReservationProvider;
let store: Store;
let backend: HttpTestingController;

const held = () => store.selectSignal(PackageReservationSelectors.selectPackageReservation(3))();
const seats = () => store.selectSignal(PackageReservationSelectors.selectSeatReservations(3, 31))();
/**
 * Compares the end of the address without its query, and fails unless exactly one open request
 * fits. An empty path therefore matches the plain fetch, but not the calls beneath it.
 */
const request = (path: string) => backend.expectOne(({ url }) => url.endsWith(ADDRESS + path));
const reservationFor = (numberOfPersons: number) =>
  ({ id: 1, numberOfPersons, selectedItems: [] as unknown }) as PackageReservation;

beforeEach(() => {
  show.mockReset();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: AlertService, useValue: { show } }],
  });
  provider = TestBed.inject(PackageReservationProvider);
  store = TestBed.inject<Store>(Store);
  backend = TestBed.inject(HttpTestingController);
  provider.fetchReservation$(3).subscribe();
  request('').flush(reservationFor(2));
  // The seat is picked after the first answer has come in, because an answer clears such picks.
  const seatReservation = { externalId: 'a', ticketCategoryId: 1 } as SeatReservation;
  store.dispatch(PackageReservationActions.addItem({ ...place, seatReservation }));
});

it('takes every answer as a whole, and forgets the seats that were only picked here', () => {
  expect(seats().size).toBe(1);
  provider.updateNumberOfPeople$(3).subscribe();
  const call = request('/numberofpersons/update');
  // Two people are held after the setup, and one more makes 3.
  expect(call.request.params.get('numberOfUsers')).toBe('3');
  call.flush(reservationFor(3));
  expect(held()).toEqual(reservationFor(3));
  expect(seats().size).toBe(0);
});

it('leaves out the places without an evening', () => {
  provider.fetchReservation$(3).subscribe();
  const evening = { id: 7, packageItem: { id: 32 }, performance: { id: 5 } };
  // Item 31 has no performance and is dropped before the answer reaches the store, so only the
  // evening with id 7 stays.
  request('').flush({ selectedItems: [{ id: 6, packageItem: { id: 31 } }, evening] });
  expect(held()?.selectedItems).toEqual([evening]);
});

it('has no less than nobody come along', () => {
  provider.fetchReservation$(3).subscribe();
  request('').flush(reservationFor(0));
  // `false` counts down: 0 - 1 would be -1, which is raised to 0.
  provider.updateNumberOfPeople$(3, false).subscribe();
  expect(request('/numberofpersons/update').request.params.get('numberOfUsers')).toBe('0');
});

it.each([
  { what: 'an error', answer: null, options: { status: 500, statusText: 'Error' } },
  { what: 'an empty answer', answer: null, options: undefined },
])('says so after $what, and shows what the back end holds', ({ answer, options }) => {
  const answers: unknown[] = [];
  provider.addUser$(3, 'a+b@c.example').subscribe((reservation) => answers.push(reservation));
  const call = request('/user/add');
  // The plus has to be encoded, as a bare one in a query is often read as a space.
  expect(call.request.urlWithParams).toContain('email=a%2Bb@c.example');
  call.flush(answer, options);
  expect(show).toHaveBeenCalledOnce();
  // The alert is out, but the caller still waits for the fetch that follows a failed change.
  expect(answers).toEqual([]);
  request('').flush(reservationFor(3));

  // The caller gets null although the fetch brought a reservation, and so can tell that the change
  // failed. The store holds what was fetched.
  expect(answers).toEqual([null]);
  expect(held()).toEqual(reservationFor(3));
  expect(store.selectSignal(PackageReservationSelectors.isFetching)()).toBe(false);
});

it('leaves the picked seats for another try when they could not be taken', () => {
  provider.updateSeatsOnPackageItem$(3, 31, [...seats().values()]).subscribe();
  request('/packageitem/31/seats/update').error(new ProgressEvent('error'));
  // No fetch may follow here, unlike after other failed changes: its answer would clear the picked
  // seat that the next line expects.
  backend.verify();
  expect(seats().size).toBe(1);
  expect(show).toHaveBeenCalledOnce();
});
