/*
 * Maps the empty child path to HostDetailPage for a router that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { HostDetailPage } from './host-detail.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: HostDetailPage }])],
})
export class HostDetailPageModule {}
