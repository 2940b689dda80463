/*
 * Shows the truncated number of a payment card as one tappable row and hands each tap to the
 * parent through an output. It neither picks nor changes a card itself: the parent reacts to the
 * tap, and the row follows whatever card it passes in next.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { createOutline } from 'ionicons/icons';
import type { CreditCard } from '@app/core/records';

/** The card that will pay for what is won. A tap changes it. */
@Component({
  selector: 'qz-provided-card',
  imports: [IonIcon, IonItem, IonLabel, TranslatePipe],
  template: `
    <ion-item button lines="none" [detail]="false" (click)="qzClick.emit()">
      <ion-label>
        <h3>{{ 'lottery-payment.credit-card' | translate }}</h3>
        <p>{{ card().truncatedcardpan }}</p>
      </ion-label>
      <ion-icon slot="end" name="create-outline" [attr.aria-label]="'button.edit' | translate" />
    </ion-item>
  `,
})
export class ProvidedCardComponent {
  readonly card = input.required<CreditCard>();
  readonly qzClick = output();

  constructor() {
    // The template names the icon by a plain string, so it has to be registered first; ionicons
    // also finds the key createOutline under 'create-outline'.
    addIcons({ createOutline });
  }
}
