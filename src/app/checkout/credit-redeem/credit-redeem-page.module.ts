/*
 * Shows CreditRedeemPage at the empty path, right where the parent route mounts this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { CreditRedeemPage } from './credit-redeem.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: CreditRedeemPage }])],
})
export class CreditRedeemPageModule {}
