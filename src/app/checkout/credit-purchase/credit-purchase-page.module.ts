/*
 * Shows CreditPurchasePage at the empty path, right where the parent route mounts this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { CreditPurchasePage } from './credit-purchase.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: CreditPurchasePage }])],
})
export class CreditPurchasePageModule {}
