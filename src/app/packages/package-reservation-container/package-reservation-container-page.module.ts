import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { SeatplanEffects } from '@app/seatplan/seatplan.effects';
import { PackageReservationContainerPage } from './package-reservation-container.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: PackageReservationContainerPage }])],
  // NgRx runs them once, also when the seat plan of single tickets has brought them already.
  providers: [provideEffects(SeatplanEffects)],
})
export class PackageReservationContainerPageModule {}
