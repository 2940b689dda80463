/*
 * Serves the page at the empty child path, so that the parent route decides its address.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { FinishedOrderSubscriptionPage } from './finished-order-subscription.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: FinishedOrderSubscriptionPage }])],
})
export class FinishedOrderSubscriptionPageModule {}
