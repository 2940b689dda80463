import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import type { IonicConfig } from '@ionic/core/components';
import { initialize, iosTransitionAnimation, mdTransitionAnimation } from '@ionic/core/components';

const config: IonicConfig & { useSetInputAPI: boolean } = {
  scrollPadding: false,
  scrollAssist: true,
  // An iPhone's keyboard with the bar above it, and a page's footer, which rises with them.
  keyboardHeight: 400,
  backButtonText: '',
  // An iPhone's browser has a swipe of its own: together they would go back two pages.
  swipeBackEnabled: Capacitor.getPlatform() === 'ios',
  // Ionic would download it at the first change of pages. Where that fails, pages never hear that they have been entered.
  navAnimation: (outlet: HTMLElement, options: Parameters<typeof mdTransitionAnimation>[1]) =>
    (options.mode === 'ios' ? iosTransitionAnimation : mdTransitionAnimation)(outlet, options),
  innerHTMLTemplatesEnabled: true,
  // The properties given to a modal or popover reach signal inputs.
  useSetInputAPI: true,
};

/**
 * Like Ionic's `provideIonicAngular`, but without its modal and popover controllers, which would join the first script.
 */
export function provideUiKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    AngularDelegate,
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(config);
    }),
  ]);
}
