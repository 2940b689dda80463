import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';

@Component({
  selector: 'qz-my-events',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    TabbarHeaderComponent,
    TabTitleComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header translucent qzDynamicHeader hideCompleteHeader>
      <qz-tabbar-header [title]="'menu.my-events' | translate" />
    </ion-header>
    <ion-content fullscreen qzBackground>
      <qz-tab-title>{{ 'menu.my-events' | translate }}</qz-tab-title>
      <qz-content-state state="empty" heading="upcoming.title" text="upcoming.my-events" />
    </ion-content>
  `,
})
export class MyEventsPage {}
