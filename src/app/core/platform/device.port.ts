import { Injectable } from '@angular/core';
import type { DeviceInfo } from '@capacitor/device';
import { Device } from '@capacitor/device';

/** What the phone says about itself. */
@Injectable({ providedIn: 'root' })
export class DevicePort {
  getInfo(): Promise<DeviceInfo> {
    return Device.getInfo();
  }

  /** Stays the same as long as the app is installed. */
  async getId(): Promise<string> {
    return (await Device.getId()).identifier;
  }
}
