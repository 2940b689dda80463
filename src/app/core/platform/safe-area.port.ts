import { Injectable } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { registerPlugin } from '@capacitor/core';
import { map } from 'rxjs';
import { pluginEvents } from './plugin-events';

/** Pixels at each side that belong to the system: notch, status bar, home indicator. */
export type SafeAreaInsets = Record<'top' | 'right' | 'bottom' | 'left', number>;

interface SafeAreaPlugin {
  getSafeAreaInsets(): Promise<{ insets: SafeAreaInsets }>;
  setImmersiveNavigationBar(): Promise<void>;
  addListener(
    eventName: 'safeAreaChanged',
    listener: (event: { insets: SafeAreaInsets }) => void,
  ): Promise<PluginListenerHandle>;
}

const SafeArea = registerPlugin<SafeAreaPlugin>('SafeArea');

@Injectable({ providedIn: 'root' })
export class SafeAreaPort {
  readonly changes$ = pluginEvents<{ insets: SafeAreaInsets }>((listener) =>
    SafeArea.addListener('safeAreaChanged', listener),
  ).pipe(map(({ insets }) => insets));

  async getInsets(): Promise<SafeAreaInsets> {
    return (await SafeArea.getSafeAreaInsets()).insets;
  }

  /** Draws the app under the system's navigation bar, too. */
  setImmersiveNavigationBar(): Promise<void> {
    return SafeArea.setImmersiveNavigationBar();
  }
}
