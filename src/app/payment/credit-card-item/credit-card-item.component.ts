/*
 * Renders one credit card and passes the user's wishes on to the parent, without changing any card
 * itself. Selection and expiry are derived from the inputs, so the row follows whatever the parent
 * sets. Deleting takes a detour: an alert is requested through the global store, and only its
 * confirming button emits the card for deletion.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonText } from '@ionic/angular/ion-text';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cardOutline, checkmarkCircle, close, ellipseOutline } from 'ionicons/icons';
import { injectText } from '@app/core/overlays/inject-text';
import type { CreditCard } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';
import { DateDisplayPipe } from '@app/shared/pipes/date-display.pipe';
import { AlertActions } from '@app/store/overlays/alert.actions';

/** One card as a row: to be chosen, or with a button that deletes it. */
@Component({
  selector: 'qz-credit-card-item',
  imports: [DateDisplayPipe, IonButton, IonIcon, IonItem, IonLabel, IonText, NgTemplateOutlet, TranslatePipe],
  templateUrl: './credit-card-item.component.html',
  styles: `
    .number {
      font-size: min(1rem, 4.2vw);
      overflow-wrap: anywhere;
    }

    ion-icon[slot='start'] {
      margin-inline-end: 16px;
    }

    ion-button[expand] {
      --padding-start: 16px;
      --border-color: var(--ion-color-medium);

      margin-block: 8px;
      text-align: start;

      &.selected {
        --border-color: var(--ion-color-primary);
      }

      ion-label {
        flex: 1;
        color: var(--ion-text-color);
      }

      p {
        margin: 2px 0 0;
        font-size: 0.875rem;
      }
    }
  `,
})
export class CreditCardItemComponent {
  private readonly store = inject(Store);
  private readonly text = injectText();

  readonly cardInfo = input.required<CreditCard>();
  /**
   * With booleanAttribute the bare attribute in a template counts as true, and so does any string
   * except 'false'.
   */
  readonly showDeleteButton = input(false, { transform: booleanAttribute });
  readonly selected = input(false, { transform: booleanAttribute });
  /** Shows whether the card is the selected one. */
  readonly selectable = input(false, { transform: booleanAttribute });
  readonly qzSelectCard = output<CreditCard>();
  readonly qzDeleteCard = output<CreditCard>();

  /** Only the back end knows whether a card still works. */
  protected readonly isExpired = computed(
    () => this.cardInfo().paymentInfoState === PAYMENTINFOSTATE.INACTIVE,
  );

  /**
   * Selected matters only on a selectable row: without selectable the plain card is shown even if
   * selected is true. Each name returned here has to be among the icons registered in the
   * constructor.
   */
  protected readonly icon = computed(() => {
    if (!this.selectable()) return 'card-outline';
    return this.selected() ? 'checkmark-circle' : 'ellipse-outline';
  });

  constructor() {
    // Ionicons registers these under kebab-case names, so cardOutline is found as 'card-outline'.
    addIcons({ cardOutline, checkmarkCircle, close, ellipseOutline });
  }

  /**
   * Only asks for the alert and returns at once; whether the card goes is decided later, in the
   * handler of the second button. The cancel button has no handler, so nothing is emitted for it.
   */
  protected confirmDeletion(): void {
    const options = {
      message: 'payment.options.creditcard.delete',
      buttons: [
        { text: this.text('button.no'), role: 'cancel' },
        {
          text: this.text('button.yes'),
          role: 'destructive',
          // The card is read when the button is pressed, not when the alert opens. If the input
          // has changed in between, the newer card is emitted.
          handler: () => this.qzDeleteCard.emit(this.cardInfo()),
        },
      ],
    };
    this.store.dispatch(AlertActions.create({ options }));
  }
}
