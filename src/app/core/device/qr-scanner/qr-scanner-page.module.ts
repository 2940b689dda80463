/*
 * Loads the scanner page lazily, when the empty path below its parent route is visited.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: async () => (await import('./qr-scanner.page')).QrScannerPage },
    ]),
  ],
})
export class QrScannerPageModule {}
