import { inject, InjectionToken } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';

/** Where the app runs. Specs provide their own, and every port behaves accordingly. */
export interface Runtime {
  /** In the native shell, not in a browser. */
  isNative: boolean;
  /** The system; a desktop browser counts as "android". */
  platform: 'ios' | 'android';
  isTablet: boolean;
}

export const RUNTIME = new InjectionToken<Runtime>('RUNTIME', {
  providedIn: 'root',
  factory: () => {
    const platform = inject(Platform);
    return {
      isNative: Capacitor.isNativePlatform(),
      platform: platform.is('ios') ? 'ios' : 'android',
      isTablet: platform.is('tablet'),
    };
  },
});
