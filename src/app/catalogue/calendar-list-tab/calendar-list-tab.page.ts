import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { CalendarListComponent } from '../calendar-list/calendar-list.component';

/** The list of dates as a tab of its own. */
@Component({
  selector: 'qz-calendar-list-tab',
  imports: [
    BackgroundDirective,
    CalendarListComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonToolbar,
    TabTitleComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header qzDynamicHeader>
      <ion-toolbar>
        <qz-tab-title>{{ 'menu.calendar' | translate }}</qz-tab-title>
      </ion-toolbar>
    </ion-header>

    <ion-content class="full-width" qzBackground [scrollY]="false"><qz-calendar-list /></ion-content>
  `,
})
export class CalendarListTabPage {}
