/*
 * Maps the empty child path to HostContainerPage, so importing this module supplies the route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { HostContainerPage } from './host-container.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: HostContainerPage }])],
})
export class HostContainerPageModule {}
