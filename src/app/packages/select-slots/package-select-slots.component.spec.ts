import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Package, PackageReservation } from '@app/core/records';
import { initialPackageState } from '@app/store/package/package.reducer';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { provideTestApp } from '@testing/app';
import { BookingStep } from '../package-reservation-container/booking-steps';
import { PackageSelectSlotsComponent } from './package-select-slots.component';

const packageId = 5;
const pkg = {
  id: packageId,
  priceRuleGroups: [],
  packageItems: [{ id: 51 }, { id: 52 }],
} as unknown as Package;

it('opens the choice of the first event once by itself, whatever the back end answers after that', async () => {
  const closed = { present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({}) };
  const create = vi.fn(() => Promise.resolve(closed));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { package: { ...initialPackageState, packages: Map([[packageId, pkg]]) } } }),
      provideIonicAngular(),
      { provide: ModalController, useValue: { create } },
    ],
  });
  const fixture = TestBed.createComponent(PackageSelectSlotsComponent);
  const step = async (activeIndex: BookingStep) => {
    fixture.componentRef.setInput('activeIndex', activeIndex);
    await fixture.whenStable();
  };
  const answer = async () => {
    const packageReservation = { numberOfPersons: 2 } as PackageReservation;
    TestBed.inject<Store>(Store).dispatch(
      PackageReservationActions.fetchSuccess({ packageId, packageReservation }),
    );
    await fixture.whenStable();
  };
  fixture.componentRef.setInput('packageId', packageId);
  await step(BookingStep.Events);
  await answer();
  await answer();
  expect(create).toHaveBeenCalledOnce();

  await step(BookingStep.People);
  await step(BookingStep.Events);
  expect(create).toHaveBeenCalledTimes(2);
});
