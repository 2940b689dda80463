/*
 * Maps the empty child path to HostsMapPage for a router that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { HostsMapPage } from './hosts-map.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: HostsMapPage }])],
})
export class HostsMapPageModule {}
