import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

interface ScreenReaderPlugin {
  isEnabled(): Promise<{ value: boolean }>;
}

const plugin = registerPlugin<ScreenReaderPlugin>('ScreenReader');

/** Tells whether a screen reader is on. Only the native shell knows: in a browser the call fails. */
@Injectable({ providedIn: 'root' })
export class ScreenReaderPort {
  async isEnabled(): Promise<boolean> {
    return (await plugin.isEnabled()).value;
  }
}
