/*
 * Maps the empty child path to HostListPage for a router that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { HostListPage } from './host-list.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: HostListPage }])],
})
export class HostListPageModule {}
