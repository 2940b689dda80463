/*
 * Makes the package info page the component of the empty path beneath whatever route loads this
 * module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PackageInfoPage } from './package-info.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: PackageInfoPage }])],
})
export class PackageInfoPageModule {}
