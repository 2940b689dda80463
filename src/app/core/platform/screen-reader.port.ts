import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

interface ScreenReaderPlugin {
  isEnabled(): Promise<{ value: boolean }>;
}

const plugin = registerPlugin<ScreenReaderPlugin>('ScreenReader');

/** Only the native shell can tell: in a browser the question fails. */
@Injectable({ providedIn: 'root' })
export class ScreenReaderPort {
  async isEnabled(): Promise<boolean> {
    return (await plugin.isEnabled()).value;
  }
}
