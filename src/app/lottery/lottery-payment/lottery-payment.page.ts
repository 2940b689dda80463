/*
 * Shows the cart of one lottery date for a final check and hands it to the store as an entry once
 * the terms are accepted. The ids and the cart come from injectLotteryDate. The page keeps a
 * second signal, cart, which is set from the date's cart whenever the page is entered, while
 * createPreOrder reads the date's cart itself.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { injectLasting } from '../inject-lasting';
import { LotteryCartComponent } from '../lottery-cart/lottery-cart.component';
import { injectLotteryDate } from '../lottery-date';
import { LotteryDateHeaderComponent } from '../lottery-date-header/lottery-date-header.component';
import { LotteryTosComponent } from '../lottery-tos/lottery-tos.component';
import { ProvidedCardComponent } from '../provided-card/provided-card.component';

/** The last look at what somebody enters a lottery with. Nothing is paid here. */
@Component({
  selector: 'qz-lottery-payment-page',
  imports: [
    ContentStateComponent,
    FooterComponent,
    FormsModule,
    ImageComponent,
    IonButton,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    LotteryCartComponent,
    LotteryDateHeaderComponent,
    LotteryTosComponent,
    ProvidedCardComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './lottery-payment.page.html',
  styleUrls: ['../../payment/payment-agb/consent-box.css', './lottery-payment.page.css'],
})
export class LotteryPaymentPage implements ViewWillEnter {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly errorProvider = inject(ErrorProvider);
  protected readonly date = injectLotteryDate();

  protected readonly termsAndConditionsAccepted = signal(false);

  protected readonly cart = injectLasting(this.date.cart);
  private readonly content = viewChild.required(IonContent);

  ionViewWillEnter(): void {
    // Ionic keeps a page alive while others lie above it in the stack, so coming back doesn't
    // construct it anew. This hook runs at each entry and picks up what has changed in the cart
    // since.
    this.cart.set(this.date.cart());
  }

  protected createPreOrder(): void {
    // Read once, so that the cart whose items are checked is the very object that is sent.
    const preOrder = this.date.cart();
    // The terms come first: without consent the user is led to the checkbox, even if the cart is
    // empty. With consent, a missing or empty cart dispatches nothing.
    if (!this.termsAndConditionsAccepted()) void this.showTermsAndConditionsCheckbox();
    else if (preOrder?.items.length) this.store.dispatch(PreOrdersActions.createPreOrder({ preOrder }));
  }

  protected changeCreditCard(): void {
    const { performanceId } = this.date;
    this.store.dispatch(PreOrdersActions.changeCreditCard({ performanceId }));
  }

  protected chooseTickets(): void {
    const { eventId, performanceId } = this.date;
    // Navigates to a fixed address instead of popping the history, so it works as well when this
    // page was opened directly. The ids have to come in the order of the route's parameters.
    void this.navController.navigateBack(['lottery', 'select-tickets', eventId, performanceId]);
  }

  private async showTermsAndConditionsCheckbox(): Promise<void> {
    // Waiting for the 300 ms scroll lets the ripple start when the end of the page is in view.
    await this.content().scrollToBottom(300);
    this.errorProvider.startRippleAnimation('#termsAndConditionCheckbox');
  }
}
