/*
 * Shows MyEventsPage at the empty path below the route that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { MyEventsPage } from './my-events.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: MyEventsPage }])],
})
export class MyEventsPageModule {}
