/*
 * Makes the package list page the component of the empty path beneath whatever route loads this
 * module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PackageListPage } from './package-list.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: PackageListPage }])],
})
export class PackageListPageModule {}
