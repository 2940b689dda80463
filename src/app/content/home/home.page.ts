import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { HomeHeaderComponent } from './home-header.component';

/** The first tab of the app. */
@Component({
  selector: 'qz-home',
  imports: [HomeHeaderComponent, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header translucent>
      <ion-toolbar>
        <ion-title>{{ saleschannelConfig().AppName }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content fullscreen>
      <qz-home-header />
    </ion-content>
  `,
})
export class HomePage {
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
}
