/*
 * Shows the customer's stored cards and asks for them when the page is created. The request and
 * the list meet in the app's store: what the request returns is not used here, and the list is
 * read through a selector. The page itself only notes a failure, to tell a list that is still to
 * come from one that won't. Whether a card can be added is asked separately and doesn't hold up
 * the list.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, cardOutline } from 'ionicons/icons';
import { catchError, EMPTY, map } from 'rxjs';
import type { CreditCard } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';
import { CreditCardItemComponent } from '../credit-card-item/credit-card-item.component';
import { CreditCardProvider } from '../credit-card.provider';
import { PaymentService } from '../payment.service';

/** The cards in the customer's account: to look at, to delete, and to add one. */
@Component({
  selector: 'qz-page-payment-info',
  imports: [
    ContentStateComponent,
    CreditCardItemComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonList,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-info.page.html',
})
export class PaymentInfoPage {
  private readonly store = inject(Store);
  private readonly creditCardProvider = inject(CreditCardProvider);

  protected readonly creditCards = this.store.selectSignal(PayoneSelectors.selectCreditCards);
  private readonly hasFailed = signal(false);
  /**
   * The length of the list isn't looked at: an empty array is truthy too, so once the store has a
   * list this is 'empty', even if a later request fails. The flag counts only while there is no
   * list.
   */
  protected readonly missingCards = computed((): ContentState => {
    if (this.creditCards()) return 'empty';
    return this.hasFailed() ? 'failed' : 'loading';
  });

  /** Without an answer, cards can be looked at and deleted all the same. */
  protected readonly canAddCard = toSignal(
    inject(PaymentService)
      .fetchStorablePaymentProcessingTypes$()
      .pipe(
        map(({ storablePaymentProcessingTypes }) => storablePaymentProcessingTypes.length > 0),
        catchError(() => EMPTY),
      ),
  );

  constructor() {
    addIcons({ add, cardOutline });
    this.fetchCards();
  }

  protected fetchCards(): void {
    // Reset before subscribing, so that another try goes from 'failed' back to 'loading', and an
    // error that comes at once isn't wiped out.
    this.hasFailed.set(false);
    this.creditCardProvider.fetchCreditCardInfos$().subscribe({ error: () => this.hasFailed.set(true) });
  }

  protected addCard(): void {
    this.store.dispatch(PaymentActions.openCreditCardModal());
  }

  protected deleteCard({ id }: CreditCard): void {
    // Compared with undefined and not tested for truth, so a card with the id 0 can be deleted
    // too.
    if (id !== undefined) this.creditCardProvider.deleteCreditCard(id);
  }
}
