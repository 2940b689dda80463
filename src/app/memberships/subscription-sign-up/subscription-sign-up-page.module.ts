/*
 * Lazy-loadable route module that shows SubscriptionSignUpPage at the empty path below its parent
 * route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SubscriptionSignUpPage } from './subscription-sign-up.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: SubscriptionSignUpPage }])],
})
export class SubscriptionSignUpPageModule {}
