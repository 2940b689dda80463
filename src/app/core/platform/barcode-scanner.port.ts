/*
 * Puts the native plugin registered as 'BarcodeScanner' behind an injectable service. The
 * permission methods unwrap the plugin's answer to the bare camera state, while starting and
 * stopping pass straight through. Results take another path: codes$ merges two plugin events, so
 * that one subscription receives both the scanned texts and the failure that ends them.
 */
import { Injectable } from '@angular/core';
import type { PermissionState, PluginListenerHandle } from '@capacitor/core';
import { registerPlugin } from '@capacitor/core';
import { map, merge } from 'rxjs';
import { pluginEvents } from './plugin-events';

export type CameraPermission = PermissionState | 'limited';

interface BarcodeScannerPlugin {
  checkPermissions(): Promise<{ camera: CameraPermission }>;
  requestPermissions(): Promise<{ camera: CameraPermission }>;
  startScan(): Promise<void>;
  stopScan(): Promise<void>;
  addListener(
    eventName: 'barcodeScanned',
    listener: (event: { barcode: { displayValue: string } }) => void,
  ): Promise<PluginListenerHandle>;
  addListener(
    eventName: 'scanError',
    listener: (event: { message?: string }) => void,
  ): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<BarcodeScannerPlugin>('BarcodeScanner');

/** Reads codes with the camera, whose picture lies behind the app. Only the native shell has it. */
@Injectable({ providedIn: 'root' })
export class BarcodeScannerPort {
  /** The texts of the codes in sight, until the camera fails. */
  readonly codes$ = merge(
    pluginEvents<{ barcode: { displayValue: string } }>((listener) =>
      plugin.addListener('barcodeScanned', listener),
    ).pipe(map(({ barcode }) => barcode.displayValue)),
    pluginEvents<{ message?: string }>((listener) => plugin.addListener('scanError', listener)).pipe(
      map(({ message }): never => {
        // Throwing inside map turns the event into an error of the merged stream, which also drops
        // the subscription to scanned codes. Whoever wants codes after that must subscribe again.
        // The fallback text covers a missing message, not an empty one.
        throw new Error(message ?? 'The camera failed');
      }),
    ),
  );

  async checkPermissions(): Promise<CameraPermission> {
    return (await plugin.checkPermissions()).camera;
  }

  async requestPermissions(): Promise<CameraPermission> {
    return (await plugin.requestPermissions()).camera;
  }

  /**
   * The promise carries no codes; they come only through codes$.
   */
  startScan(): Promise<void> {
    return plugin.startScan();
  }

  stopScan(): Promise<void> {
    return plugin.stopScan();
  }
}
