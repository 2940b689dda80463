/*
 * Runs the component against a store with one package and a modal controller that only records
 * what it is asked to create. Each test calls open first, since that configures the test bed, then
 * moves between steps and dispatches fetchSuccess in place of the back end. The results are read
 * from the created modals, the pending requests and the rendered page.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { firstValueFrom, Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Package, PackageReservation, PackageReservationItem } from '@app/core/records';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { initialPackageState } from '@app/store/package/package.reducer';
import { provideTestApp } from '@testing/app';
import { evening, filledPlace } from '@testing/evening';
import { waitUntil } from '@testing/wait';
import { BookingStep } from '../package-reservation-container/booking-steps';
import { PackageSelectSlotsComponent } from './package-select-slots.component';

const packageId = 5;
/**
 * Best seats are on, so a filled place without seats counts as 'generating' and leads to a
 * request.
 */
const pkg = {
  id: packageId,
  useBestSeatReservation: true,
  priceRuleGroups: [],
  // The first has no evening left.
  packageItems: [
    { id: 51, events: [] },
    { id: 52, queryItems: [{ id: 521 }] },
  ],
} as unknown as Package;

/** The step at a package whose modal closes with the promise. */
function open(closing: Promise<unknown>) {
  // The component awaits this promise after presenting, so the test decides how long the modal
  // counts as open.
  const modal = { present: () => Promise.resolve(), onWillDismiss: () => closing };
  const create = vi.fn(() => Promise.resolve(modal));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { package: { ...initialPackageState, packages: Map([[packageId, pkg]]) } } }),
      provideIonicAngular(),
      { provide: ModalController, useValue: { create } },
    ],
  });
  const fixture = TestBed.createComponent(PackageSelectSlotsComponent);
  fixture.componentRef.setInput('packageId', packageId);
  return {
    create,
    find: (selector: string) => (fixture.nativeElement as HTMLElement).querySelector(selector),
    step: async (activeIndex: BookingStep) => {
      fixture.componentRef.setInput('activeIndex', activeIndex);
      await fixture.whenStable();
    },
    // Persons are needed because followReservation ignores a reservation without any. Left out,
    // selectedItems is taken as an empty list, which leads to the offer of the first choice.
    answer: async (selectedItems?: PackageReservationItem[]) => {
      const packageReservation = { numberOfPersons: 2, selectedItems } as PackageReservation;
      TestBed.inject<Store>(Store).dispatch(
        PackageReservationActions.fetchSuccess({ packageId, packageReservation }),
      );
      await fixture.whenStable();
    },
  };
}

it('opens the first choice that there is once by itself, whatever the back end answers after that', async () => {
  const { create, step, answer } = open(Promise.resolve());
  await step(BookingStep.Events);
  await answer();
  await answer();
  // Place 51 has neither events nor query items, so 52 is the first with a choice. It is at
  // position 1 in the array and passed on as 2, counted from one.
  const componentProps = { packageId, packageItemId: 52, index: 2 };
  expect(create).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ componentProps }));

  // Leaving the step resets hasOfferedEvents, so coming back opens the modal a second time.
  await step(BookingStep.People);
  await step(BookingStep.Events);
  expect(create).toHaveBeenCalledTimes(2);
});

const tosca = evening('11', '2030-05-06T19:00:00+02:00');
/**
 * The empty list matters: checkSeats wants a list for 'reserving', not seats in it.
 */
const toBeConfirmed = filledPlace(51, tosca, { status: 'RESERVED_MV', seatsWithPrices: [] });
/**
 * A match also takes the requests off the pending ones, so each call returns only what has come
 * since the last.
 */
const questions = () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/generate'));

it.each([
  { what: 'seats', place: filledPlace(51, tosca) },
  { what: 'their confirmation', place: toBeConfirmed },
])('stops waiting for $what when the organiser can not be asked', async ({ place }) => {
  const { find, step, answer } = open(Promise.resolve());
  await step(BookingStep.Events);
  await answer([place]);
  expect(find('.waiting')).not.toBeNull();
  questions()[0].error(new ProgressEvent('error'));
  await expect.poll(() => find('.waiting')).toBeNull();
  expect(find('.task.error')).not.toBeNull();
});

it('asks the organiser nothing while seats are being picked, which the answer would take away', async () => {
  const closing = new Subject<void>();
  const { step, answer } = open(firstValueFrom(closing));
  await step(BookingStep.Events);
  // This answer has no places and opens the modal. The next one arrives while it is open and must
  // not lead to a request.
  await answer();
  await answer([toBeConfirmed]);
  expect(questions()).toEqual([]);

  // Closing lets the held-back reservation through, and its unconfirmed place now causes exactly
  // one request.
  closing.next();
  await waitUntil(() => questions().length === 1);
});
