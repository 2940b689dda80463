import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PackageReservationContainerPage } from './package-reservation-container.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: PackageReservationContainerPage }])],
})
export class PackageReservationContainerPageModule {}
