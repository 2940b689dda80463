import { Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngrx/store';
import { connectSimulator } from '@app/core/config/connect-simulator';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AuthActions } from '@app/store/auth/auth.actions';

/** The shell around every page. */
@Component({
  selector: 'qz-app-factory',
  imports: [IonApp, IonRouterOutlet],
  template: `<ion-app><ion-router-outlet /></ion-app>`,
})
export class AppFactoryComponent {
  constructor() {
    const saleschannelConfig = inject(SALESCHANNEL_CONFIG);
    const { SALESCHANNEL, simulator } = saleschannelConfig();
    document.body.dataset['saleschannel'] = SALESCHANNEL;
    if (simulator) connectSimulator(saleschannelConfig);
    inject(Store).dispatch(AuthActions.requestCookies());
  }
}
