/*
 * Lets the user fill the cart of one lottery date, attach an accessibility request and choose
 * automatic payment. The cart lives in the store: the methods dispatch actions and read the result
 * back through the signals of injectLotteryDate. The page itself holds just the consent and the
 * draft of the accessibility request. On the way out, continue picks the next step by the consent,
 * and leaving without consent clears the provided card.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectNotice } from '@app/core/overlays/inject-notice';
import { injectText } from '@app/core/overlays/inject-text';
import type { PreOrderPrice } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { AccessibilityDraft, countPeople } from '../accessibility-request/accessibility-draft';
import { injectLotteryDate } from '../lottery-date';
import { LotteryDateHeaderComponent } from '../lottery-date-header/lottery-date-header.component';
import { PreOrderCartCountPipe } from '../pre-order-cart-count.pipe';
import { TicketStepperComponent } from '../ticket-stepper/ticket-stepper.component';

/**
 * Ends with a dot, so that keys can be appended directly.
 */
const TEXTS = 'lottery-select-tickets.';

/** Where somebody chooses the tickets to enter a lottery for. */
@Component({
  selector: 'qz-lottery-select-tickets-page',
  imports: [
    ContentStateComponent,
    CurrencyPipe,
    FooterComponent,
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    LotteryDateHeaderComponent,
    PreOrderCartCountPipe,
    TicketStepperComponent,
    ToolbarComponent,
    TranslatePipe,
    WithFeePipe,
  ],
  templateUrl: './lottery-select-tickets.page.html',
  styleUrls: ['../../shared/text-link.css', './lottery-select-tickets.page.css'],
})
export class LotterySelectTicketsPage implements ViewWillLeave {
  private readonly store = inject(Store);
  private readonly openModal = injectOpenModal();
  private readonly text = injectText();
  private readonly tell = injectNotice();
  protected readonly date = injectLotteryDate();

  /**
   * Lives as long as this page instance and starts as false. A newly created page therefore asks
   * for the consent again.
   */
  protected readonly automaticPaymentConsent = signal(false);
  private readonly request = computed(() => this.date.cart()?.accessibilityRequest);
  /**
   * Built on the signal of the stored request, so the line has to stay below that field. It isn't
   * readonly because removeTicket replaces it.
   */
  private draft = new AccessibilityDraft(this.request);

  /**
   * Removes a card that was chosen before the customer took the consent back. That happens here, as the browser's
   * forward button leads on, too.
   */
  ionViewWillLeave(): void {
    // With consent the card stays for the next step. Without it the action goes out at each leave,
    // whether or not a card was chosen.
    if (this.automaticPaymentConsent()) return;
    const { performanceId } = this.date;
    this.store.dispatch(PreOrdersActions.clearProvidedCreditCard({ performanceId }));
  }

  protected addTicket(price: PreOrderPrice): void {
    const { cart, eventId, performance, performanceId } = this.date;
    // A limit that is missing, for instance while the performance isn't there yet, counts as 0, so
    // nothing can be added then. With a limit of 4, a cart of 3 takes one more ticket (3 >= 4 is
    // false), and a cart of 4 brings up the notice.
    if ((cart()?.items.length ?? 0) >= (performance()?.preOrderType?.maxTickets ?? 0)) {
      void this.tell({ message: `${TEXTS}alerts.max-tickets` });
    } else {
      this.store.dispatch(PreOrdersActions.addTicketToCart({ eventId, performanceId, price }));
    }
  }

  /** Discards an accessibility request that names more people than there are tickets now. */
  protected removeTicket(price: PreOrderPrice): void {
    const { cart, performanceId } = this.date;
    this.store.dispatch(PreOrdersActions.removeTicketFromCart({ performanceId, price }));
    // Has to be read after the dispatch, as the comparisons below need the number without the
    // removed ticket.
    const tickets = cart()?.items.length ?? 0;
    // The draft and the stored request are checked separately, since the draft may hold changes
    // that were never stored. With 3 people and a cart that shrinks from 3 tickets to 2, 3 > 2
    // discards the draft. With 3 tickets left it would stay.
    if (countPeople(this.draft.toRequest()) > tickets) this.draft = new AccessibilityDraft(this.request);
    if (countPeople(this.request()) <= tickets) return;
    // Dispatched without a request, which takes the place of the stored one. The toast tells the
    // user, who would otherwise not notice the loss.
    this.store.dispatch(PreOrdersActions.addAccessibilityRequest({ performanceId }));
    this.store.dispatch(showToast(`${TEXTS}accessibility.request-removed`, { duration: 4000 }));
  }

  protected async openA11YModal(): Promise<void> {
    const { cart, performanceId } = this.date;
    // A request can't name more people than there are tickets, so without tickets there is nothing
    // to ask for and the dialog stays closed.
    if (!cart()?.items.length) {
      this.store.dispatch(showToast(`${TEXTS}accessibility.no-tickets`, { duration: 4000 }));
      return;
    }
    // The dialog's code is loaded when it is first opened. It gets the page's own draft object, so
    // what is written there is found again at the next opening, until removeTicket replaces the
    // draft.
    await this.openModal(async () => ({
      component: (await import('../accessibility-request/accessibility-request.component'))
        .AccessibilityRequestComponent,
      componentProps: { performanceId, draft: this.draft },
      cssClass: 'small-dialog',
    }));
  }

  protected viewBenefits(): void {
    const texts = `${TEXTS}auto-payment.benefits-alert.`;
    // The three texts are translated here because they are built into one HTML list, whereas the
    // header is passed on as a key.
    const benefits = [1, 2, 3].map((number) => `<li>${this.text(`${texts}message.${number}`)}</li>`);
    void this.tell({
      header: `${texts}title`,
      message: `<ul>${benefits.join('')}</ul>`,
      cssClass: 'bullet-point-alert',
    });
  }

  protected openList(): void {
    this.store.dispatch(RouterActions.navigate(['app', 'lottery']));
  }

  protected continue(): void {
    const { cart, eventId, performanceId } = this.date;
    // One reading of the cart serves both the check and the action, so the cart that is sent is
    // known to have items.
    const preOrder = cart();
    if (!preOrder?.items.length) {
      void this.tell({ message: `${TEXTS}alerts.no-tickets` });
    } else if (this.automaticPaymentConsent()) {
      // With consent the whole cart goes to the store, and this page doesn't navigate by itself.
      // Without consent it leads to the payment page, which gets no more than the ids and finds
      // the cart on its own.
      this.store.dispatch(PreOrdersActions.handleAutomaticPayment({ preOrder }));
    } else {
      this.store.dispatch(RouterActions.navigate(['lottery', 'payment', eventId, performanceId]));
    }
  }
}
