/*
 * Keeps the customer's cards and the storable payment types up to date. Both are requested
 * together, at each sign-in through a subscription and on later returns through onEnter. The cards
 * are read from the store, while the storable types are held in a signal of the component.
 * Deleting, managing and adding cards are handed on to the provider, the navigation and the store.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward, create } from 'ionicons/icons';
import { filter } from 'rxjs';
import type { CreditCard, StorablePaymentTypes } from '@app/core/records';
import { OnEnterPageBase } from '@app/core/routing/on-enter-page-base';
import { CreditCardItemComponent } from '@app/payment/credit-card-item/credit-card-item.component';
import { CreditCardProvider } from '@app/payment/credit-card.provider';
import { PaymentService } from '@app/payment/payment.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';

/** The cards in the customer's account. */
@Component({
  selector: 'qz-user-payment-overview',
  imports: [CreditCardItemComponent, IonButton, IonIcon, IonItem, IonLabel, IonList, TranslatePipe],
  templateUrl: './user-payment-overview.component.html',
})
export class UserPaymentOverviewComponent extends OnEnterPageBase {
  private readonly store = inject(Store);
  private readonly creditCardProvider = inject(CreditCardProvider);
  private readonly paymentService = inject(PaymentService);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  protected readonly creditCards = this.store.selectSignal(PayoneSelectors.selectCreditCards);
  /**
   * Undefined until a first answer arrives; only a successful request changes it.
   */
  protected readonly storableType = signal<StorablePaymentTypes | undefined>(undefined);
  /** When the page is first entered, the cards have just been requested. */
  private firstRender = true;

  constructor() {
    super();
    addIcons({ arrowForward, create });
    // Only the signed-in state passes the filter, so a sign-out requests nothing and the next
    // sign-in runs init again. If somebody is signed in already, the selector's first value is
    // enough to run it.
    this.store
      .select(AuthSelectors.authenticated)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.init());
  }

  onEnter(): void {
    // For a user who is signed in from the start, the subscription has already run init, so the
    // first entry skips it and the second one runs it. Visitors cause no request on entering.
    if (!this.firstRender && this.authenticated()) this.init();
    // Cleared even if nobody is signed in, so the flag stands for the first entry and not for the
    // first request.
    this.firstRender = false;
  }

  protected deleteCard({ id }: CreditCard): void {
    // A card without an id can't be named to the provider and is ignored. The comparison with
    // undefined lets other falsy ids through.
    if (id !== undefined) this.creditCardProvider.deleteCreditCard(id);
  }

  protected managePaymentMethods(): void {
    // Without relativeTo the path payment/info would start at the root instead of the current
    // route.
    void this.navController.navigateForward(['payment', 'info'], { relativeTo: this.route });
  }

  /**
   * This component only dispatches the request for the dialog; a new card shows up here through
   * the selector of the cards.
   */
  protected openCreditCardModal(): void {
    this.store.dispatch(PaymentActions.openCreditCardModal());
  }

  /** Without an answer, what was known before still holds. */
  private init(): void {
    // Nothing is returned to wait for, as the list on display comes from selectCreditCards.
    this.creditCardProvider.fetchCreditCardInfos();
    // RxJS reports an error as unhandled if the subscriber has no error callback, so the empty one
    // is needed. The signal then keeps its last value.
    this.paymentService.fetchStorablePaymentProcessingTypes$().subscribe({
      next: (storableType) => this.storableType.set(storableType),
      error: () => undefined,
    });
  }
}
