/*
 * Locks the screen to portrait, releases it, and streams changes of orientation; the plugin's
 * listener is added on subscribing and removed on unsubscribing.
 */
import { Injectable } from '@angular/core';
import { ScreenOrientation } from '@capacitor/screen-orientation';
import { pluginEvents } from './plugin-events';

@Injectable({ providedIn: 'root' })
export class ScreenOrientationPort {
  readonly changes$ = pluginEvents<unknown>((listener) =>
    ScreenOrientation.addListener('screenOrientationChange', listener),
  );

  lockToPortrait(): Promise<void> {
    return ScreenOrientation.lock({ orientation: 'portrait' });
  }

  unlock(): Promise<void> {
    return ScreenOrientation.unlock();
  }
}
