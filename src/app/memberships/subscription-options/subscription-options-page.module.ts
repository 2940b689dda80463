/*
 * Shows the options page at the empty path below wherever this module is mounted.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SubscriptionOptionsPage } from './subscription-options.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: SubscriptionOptionsPage }])],
})
export class SubscriptionOptionsPageModule {}
