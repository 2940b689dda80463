/*
 * Lets a route load the scanner page lazily, at its own path.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { QrScannerPage } from './qr-scanner.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: QrScannerPage }])],
})
export class QrScannerPageModule {}
