/*
 * Wraps the list of dates in an optional title bar and an Ionic content area. That area has its
 * own scrolling switched off, so scrolling is left to the list inside it.
 */
import { booleanAttribute, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { CalendarListComponent } from './calendar-list.component';

/** The list of dates as a page, or as a part of one that has a header already. */
@Component({
  selector: 'qz-calendar-list-page',
  imports: [CalendarListComponent, IonContent, IonHeader, ToolbarComponent, TranslatePipe],
  template: `
    @if (showHeader()) {
      <ion-header>
        <qz-toolbar>{{ 'menu.calendar' | translate }}</qz-toolbar>
      </ion-header>
    }
    <ion-content class="full-width" [scrollY]="false"><qz-calendar-list /></ion-content>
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
  /**
   * Shown unless told otherwise. The transform reads the text "false" as false, so a template may
   * write the plain attribute showHeader="false".
   */
  readonly showHeader = input(true, { transform: booleanAttribute });
}
