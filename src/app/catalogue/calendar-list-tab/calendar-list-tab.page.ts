import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { CalendarListComponent } from '../calendar-list/calendar-list.component';
import { TabTitleComponent } from '../tab-title/tab-title.component';

/** The list of dates as a tab of its own. */
@Component({
  selector: 'qz-calendar-list-tab',
  imports: [
    BackgroundDirective,
    CalendarListComponent,
    TabTitleComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonToolbar,
    TabbarHeaderComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header qzDynamicHeader>
      <qz-tabbar-header [title]="'menu.calendar' | translate" />
      <ion-toolbar>
        <qz-tab-title>{{ 'menu.calendar' | translate }}</qz-tab-title>
      </ion-toolbar>
    </ion-header>

    <ion-content qzBackground [scrollY]="false"><qz-calendar-list /></ion-content>
  `,
  styles: `
    /* Keeps the title as low as on the other tabs. */
    qz-tabbar-header {
      visibility: hidden;
    }
  `,
})
export class CalendarListTabPage {}
