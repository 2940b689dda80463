import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, from, ignoreElements, merge, Subject, takeUntil } from 'rxjs';
import { BarcodeScannerPort } from '../platform/barcode-scanner.port';
import { NativeSettingsPort } from '../platform/native-settings.port';
import { RouterService } from '../routing/router.service';

export const SCANNER_PAGE = '/qr-scanner';

/** The body has this class while the camera's picture shows through the app. */
export const SCANNER_ACTIVE = 'barcode-scanner-active';

/** Reads a QR code with the camera, on a page of its own. */
@Injectable({ providedIn: 'root' })
export class BarcodeScanProvider {
  private readonly scanner = inject(BarcodeScannerPort);
  private readonly nativeSettings = inject(NativeSettingsPort);
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly cancelled$ = new Subject<void>();

  get isScanning(): boolean {
    return this.cancelled$.observed;
  }

  /** The text of the first code. Rejects when there is none, because the camera failed or the user left. */
  async scan(): Promise<string> {
    if (!(await this.didUserGrantPermission())) throw new Error('The app may not use the camera');
    try {
      return await firstValueFrom(
        merge(this.scanner.codes$, from(this.openCamera()).pipe(ignoreElements())).pipe(
          takeUntil(this.cancelled$),
        ),
      );
    } finally {
      document.body.classList.remove(SCANNER_ACTIVE);
      this.scanner.stopScan().catch(() => undefined);
      // A link may have led the user to another page already.
      if (this.routerService.currentUrl === SCANNER_PAGE) await this.navController.pop();
    }
  }

  async didUserGrantPermission(): Promise<boolean> {
    switch (await this.scanner.checkPermissions()) {
      case 'granted':
        return true;
      case 'denied':
        // The system asks only once.
        await this.nativeSettings.openAppSettings();
        return false;
      case 'limited':
        return false;
      default:
        return (await this.scanner.requestPermissions()) === 'granted';
    }
  }

  /** Ends the scan as failed, and closes its page. */
  cancelScan(): void {
    this.cancelled$.next();
  }

  private async openCamera(): Promise<void> {
    if (!(await this.navController.navigateForward(SCANNER_PAGE))) throw new Error('The page did not open');
    await this.scanner.startScan();
  }
}
