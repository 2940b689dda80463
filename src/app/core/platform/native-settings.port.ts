import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

interface NativeSettingsPlugin {
  open(page: { optionAndroid: string; optionIOS: string }): Promise<unknown>;
}

const plugin = registerPlugin<NativeSettingsPlugin>('NativeSettings');

/** The settings of the system. Only in the native shell. */
@Injectable({ providedIn: 'root' })
export class NativeSettingsPort {
  /** Opens this app's page, on which a denied permission can be granted after all. */
  async openAppSettings(): Promise<void> {
    await plugin.open({ optionAndroid: 'application_details', optionIOS: 'app' });
  }
}
