import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { TranslatePipe } from '@ngx-translate/core';
import { BarcodeScanProvider, SCANNER_ACTIVE } from '@app/core/device/barcode-scan.provider';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { RouterService } from '@app/core/routing/router.service';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';

/** Shows where to hold the code. The camera's picture lies behind the web view and shines through. */
@Component({
  selector: 'qz-qr-scanner-page',
  imports: [BackButtonComponent, IonContent, IonHeader, ToolbarComponent, TranslatePipe],
  templateUrl: './qr-scanner.page.html',
  styleUrl: './qr-scanner.page.css',
})
export class QrScannerPage {
  private readonly barcodeScanner = inject(BarcodeScanProvider);
  private readonly routerService = inject(RouterService);
  private readonly routerOutlet = inject(IonRouterOutlet);

  /** No scan runs when the page was opened by its address, or again after a link had led away from it. */
  protected readonly isCameraOff = signal(false);

  constructor() {
    holdBackButton(10, () => this.cancel());
  }

  ionViewDidEnter(): void {
    this.isCameraOff.set(!this.barcodeScanner.isScanning);
    document.body.classList.add(SCANNER_ACTIVE);
  }

  /** Ends the scan only when the page is really gone, as a swipe back may stop halfway. */
  ionViewDidLeave(): void {
    document.body.classList.remove(SCANNER_ACTIVE);
    this.barcodeScanner.cancelScan();
  }

  protected cancel(): void {
    if (this.barcodeScanner.isScanning) {
      this.barcodeScanner.cancelScan();
    } else {
      document.body.classList.remove(SCANNER_ACTIVE);
      this.routerService.goBack(this.routerOutlet, '/app/home');
    }
  }
}
