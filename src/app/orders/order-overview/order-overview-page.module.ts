/*
 * Shows OrderOverviewPage at the empty path below the route that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { OrderOverviewPage } from './order-overview.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: OrderOverviewPage }])],
})
export class OrderOverviewPageModule {}
