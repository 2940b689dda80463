/*
 * Shows the part of the store's payment info that belongs to one payment type. The component keeps
 * no list or selection of its own: it reads both from the store as signals, and a choice goes back
 * as an action. A new card takes the same way round, through PurchaseService and the store.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import type { CreditCard, PaymentProcessingType } from '@app/core/records';
import { PAYMENTINFOSTATE } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { CreditCardItemComponent } from '../credit-card-item/credit-card-item.component';
import { PurchaseService } from '../purchase.service';

/** The customer's cards at one provider, to choose from, and the way to add another. */
@Component({
  selector: 'qz-stored-cards',
  imports: [CreditCardItemComponent, IonButton, IonIcon, TranslatePipe],
  templateUrl: './stored-cards.component.html',
  styles: `
    qz-credit-card-item {
      display: block;
    }
  `,
})
export class StoredCardsComponent {
  private readonly store = inject(Store);
  private readonly purchase = inject(PurchaseService);
  private readonly paymentInfo = this.store.selectSignal(PaymentSelectors.selectPaymentInfo);

  readonly type = input.required<PaymentProcessingType>();

  /**
   * Undefined as long as there is no payment info or it has no list of cards, and an empty array
   * when none of the cards has this type. It follows both the store and the input.
   */
  protected readonly cards = computed(() =>
    this.paymentInfo()?.existingCreditCardInfos?.filter(
      ({ paymentProcessingType }) => paymentProcessingType === this.type(),
    ),
  );
  protected readonly cardToPayWith = this.store.selectSignal(PaymentSelectors.selectCardToPayWith);

  private readonly runAlone = createRunAlone();

  constructor() {
    // Ionicons finds a registered icon by its name, so this has to run before the icon is drawn.
    addIcons({ arrowForward });
  }

  /**
   * Changes nothing locally. The selection shown by cardToPayWith moves once the store has handled
   * the action.
   */
  protected selectCreditCard(creditCardInfo: CreditCard): void {
    this.store.dispatch(PaymentActions.selectCreditCard({ creditCardInfo }));
  }

  /** The button of an expired card is disabled, so the tap comes to the row around it. */
  protected explainExpiry({ paymentInfoState }: CreditCard): void {
    // Taps on the row of a usable card arrive here too, and must not open the alert.
    if (paymentInfoState !== PAYMENTINFOSTATE.INACTIVE) return;
    const texts = 'payment.options.creditcard.toast';
    const options = { header: `${texts}.title`, subHeader: `${texts}.expired.message`, buttons: ['OK'] };
    this.store.dispatch(AlertActions.create({ options }));
  }

  /** The form puts its card into the store. */
  protected async openCreditCardForm(): Promise<void> {
    // The type is read at the time of the tap, and the result is ignored.
    await this.runAlone(() => this.purchase.askForCard(this.type()));
  }
}
