import type { EnvironmentProviders } from '@angular/core';
import { makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import type { IonicConfig } from '@ionic/core/components';
import { initialize } from '@ionic/core/components';

const config: IonicConfig & { useSetInputAPI: boolean } = {
  scrollPadding: false,
  scrollAssist: true,
  backButtonText: '',
  innerHTMLTemplatesEnabled: true,
  // The properties given to a modal or popover reach signal inputs.
  useSetInputAPI: true,
};

/** As the UI kit's own provider, but without its modals and popovers: they would load with the first page. */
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
