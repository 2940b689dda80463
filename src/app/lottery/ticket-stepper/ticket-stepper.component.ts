/*
 * Draws a minus and a plus button around projected content and reports each press through its own
 * output. It holds no count and knows no limits: the parent keeps the number, shows it between the
 * buttons, and says through two inputs which way is still open.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';

/** Counts up and down. What stands between the buttons is the caller's. */
@Component({
  selector: 'qz-ticket-stepper',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button
      fill="outline"
      [attr.aria-label]="('button.remove' | translate) + ': ' + label()"
      [disabled]="!canRemove()"
      (click)="qzRemove.emit()"
    >
      <ion-icon slot="icon-only" name="remove-outline" aria-hidden="true" />
    </ion-button>
    <ng-content />
    <ion-button
      fill="outline"
      [attr.aria-label]="('button.add' | translate) + ': ' + label()"
      [disabled]="!canAdd()"
      (click)="qzAdd.emit()"
    >
      <ion-icon slot="icon-only" name="add-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      gap: 8px;
      align-items: center;
    }
  `,
})
export class TicketStepperComponent {
  /** What is counted, for screen readers. */
  readonly label = input.required<string>();
  /**
   * The transform lets a bare attribute, which arrives as an empty string, count as true, and the
   * string 'false' as false. Left out, the button stays enabled.
   */
  readonly canRemove = input(true, { transform: booleanAttribute });
  readonly canAdd = input(true, { transform: booleanAttribute });
  readonly qzRemove = output();
  readonly qzAdd = output();

  constructor() {
    addIcons({ addOutline, removeOutline });
  }
}
