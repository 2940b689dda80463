/*
 * Shows the landing page at the empty child path, so `subscriptionId` comes from the parent route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SubscriptionSignUpLandingPage } from './subscription-sign-up-landing.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: SubscriptionSignUpLandingPage }])],
})
export class SubscriptionSignUpLandingModule {}
