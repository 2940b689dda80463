import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonText } from '@ionic/angular/ion-text';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cardOutline, close } from 'ionicons/icons';
import type { CreditCard } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';
import { DateDisplayPipe } from '@app/shared/pipes/date-display.pipe';
import { AlertActions } from '@app/store/overlays/alert.actions';

/** One card as a row. */
@Component({
  selector: 'qz-credit-card-item',
  imports: [DateDisplayPipe, IonButton, IonIcon, IonItem, IonLabel, IonText, TranslatePipe],
  templateUrl: './credit-card-item.component.html',
  styles: `
    .number {
      font-size: min(1rem, 4.2vw);
      white-space: nowrap;
    }
  `,
})
export class CreditCardItemComponent {
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);

  readonly cardInfo = input.required<CreditCard>();
  readonly showDeleteButton = input(false, { transform: booleanAttribute });
  readonly qzDeleteCard = output<CreditCard>();

  /** Only the back end knows whether a card still works. */
  protected readonly isExpired = computed(
    () => this.cardInfo().paymentInfoState === PAYMENTINFOSTATE.INACTIVE,
  );

  constructor() {
    addIcons({ cardOutline, close });
  }

  protected confirmDeletion(): void {
    const text = (key: string) => String(this.translate.instant(key));
    const options = {
      message: 'payment.options.creditcard.delete',
      buttons: [
        { text: text('button.no'), role: 'cancel' },
        {
          text: text('button.yes'),
          role: 'destructive',
          handler: () => this.qzDeleteCard.emit(this.cardInfo()),
        },
      ],
    };
    this.store.dispatch(AlertActions.create({ options }));
  }
}
