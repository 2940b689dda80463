import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

interface WalletPassPlugin {
  addPass(file: { filePath: string }): Promise<void>;
}

const plugin = registerPlugin<WalletPassPlugin>('WalletPass');

/** The tickets in an iPhone's wallet. Only in the native shell, and on no other system. */
@Injectable({ providedIn: 'root' })
export class WalletPassPort {
  /** Shows a pass and lets the user add it. Ends when they are done there. */
  addPass(filePath: string): Promise<void> {
    return plugin.addPass({ filePath });
  }
}
