/*
 * Shows a number between a minus and a plus button and reports each click as a boolean. It keeps
 * no count of its own: the number changes when the parent passes in a new one, so the parent also
 * decides whether a step is possible.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, remove } from 'ionicons/icons';

/** How many people come along. The seats are chosen anew with every step. */
@Component({
  selector: 'qz-number-of-tickets',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button
      fill="clear"
      [attr.aria-label]="('button.remove' | translate) + ': ' + ('seatplan.persons.label' | translate)"
      (click)="qzChange.emit(false)"
    >
      <ion-icon slot="icon-only" name="remove" aria-hidden="true" />
    </ion-button>
    <span role="status">
      <b>{{ numberOfTickets() }}</b> {{ 'seatplan.persons.label' | translate }}
    </span>
    <ion-button
      fill="clear"
      [attr.aria-label]="('button.add' | translate) + ': ' + ('seatplan.persons.label' | translate)"
      (click)="qzChange.emit(true)"
    >
      <ion-icon slot="icon-only" name="add" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      align-items: center;
      justify-content: space-between;
    }

    span {
      text-align: center;
    }

    b {
      display: block;
      font-size: 1.5rem;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class NumberOfTicketsComponent {
  /**
   * Required, so there is no default that could be shown before the parent knows the number.
   */
  readonly numberOfTickets = input.required<number>();
  /** True for one more, false for one less. */
  readonly qzChange = output<boolean>();

  /**
   * `ion-icon` looks its pictures up by name in a shared registry. Without this, the names "add"
   * and "remove" in the template would not find the imported icons.
   */
  constructor() {
    addIcons({ add, remove });
  }
}
