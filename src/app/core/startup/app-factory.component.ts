import { Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngrx/store';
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
    document.body.dataset['saleschannel'] = inject(SALESCHANNEL_CONFIG)().SALESCHANNEL;
    inject(Store).dispatch(AuthActions.requestCookies());
  }
}
