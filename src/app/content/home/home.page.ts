import { Component, ElementRef, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { TabbarHeaderComponent } from '@app/core/routing/tabbar-header.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { HomeHeaderComponent } from './home-header.component';

/** The first tab of the app. */
@Component({
  selector: 'qz-home',
  imports: [
    BackgroundDirective,
    DynamicHeaderDirective,
    HomeHeaderComponent,
    IonContent,
    IonHeader,
    TabbarHeaderComponent,
  ],
  template: `
    <ion-header
      translucent
      qzDynamicHeader
      hideCompleteHeader
      threshold="40"
      [scrollContainer]="['#categoryListContent']"
      [scope]="element"
    >
      <qz-tabbar-header [title]="saleschannelConfig().AppName" />
    </ion-header>
    <ion-content id="categoryListContent" fullscreen qzBackground>
      <qz-home-header />
    </ion-content>
  `,
})
export class HomePage {
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
}
