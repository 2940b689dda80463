import { booleanAttribute, Component, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { CalendarListComponent } from './calendar-list.component';

/** The list of dates as a page, or as a part of one that has a header already. */
@Component({
  selector: 'qz-calendar-list-page',
  imports: [
    BackButtonComponent,
    CalendarListComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  template: `
    @if (showHeader()) {
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start"><qz-back-button /></ion-buttons>
          <ion-title>{{ 'menu.calendar' | translate }}</ion-title>
        </ion-toolbar>
      </ion-header>
    }
    <ion-content [scrollY]="false"><qz-calendar-list /></ion-content>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
  `,
})
export class CalendarListPage {
  readonly showHeader = input(true, { transform: booleanAttribute });
}
