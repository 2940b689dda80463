/*
 * Shows two icon buttons, one above the other, and emits an event without a value for a click on
 * either. It keeps no zoom level and knows no limits, so whoever listens has to do the zooming.
 */
import { Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, remove } from 'ionicons/icons';

/** The buttons that zoom the plan. */
@Component({
  selector: 'qz-seatplan-control',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button
      fill="clear"
      color="dark"
      [attr.aria-label]="'seatplan.zoom.in' | translate"
      (click)="qzZoomIn.emit()"
    >
      <ion-icon slot="icon-only" name="add" aria-hidden="true" />
    </ion-button>
    <ion-button
      fill="clear"
      color="dark"
      [attr.aria-label]="'seatplan.zoom.out' | translate"
      (click)="qzZoomOut.emit()"
    >
      <ion-icon slot="icon-only" name="remove" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      width: max-content;
      border-radius: min(var(--qz-button-radius), 22px);
      background: var(--ion-background-color);
      box-shadow: 0 2px 8px rgb(0 0 0 / 18%);
    }

    ion-icon {
      font-size: 24px;
    }
  `,
})
export class SeatplanControlComponent {
  readonly qzZoomIn = output();
  readonly qzZoomOut = output();

  constructor() {
    // `ion-icon` finds its drawing by name among the registered icons. The keys here must match
    // the `name` attributes in the template, or the buttons stay blank.
    addIcons({ add, remove });
  }
}
