import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { StripeError } from '@stripe/stripe-js';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { CreditCard, PaymentInfo } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { injectKeepCard } from '../keep-card';
import { OfficialPaymentPartnerComponent } from '../official-payment-partner/official-payment-partner.component';
import { StripeProvider } from '../stripe.provider';
import { cardToStore, toCreditCard } from './entered-card';

/**
 * Takes a new card through Stripe's card field, and closes with it. During a purchase it becomes the selected card, else
 * the back end keeps it in the account.
 */
@Component({
  selector: 'qz-stripe-add-cc-modal',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    FormsModule,
    IonButton,
    IonCheckbox,
    IonContent,
    IonHeader,
    OfficialPaymentPartnerComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './stripe-add-credit-card-modal.component.html',
  styleUrl: './stripe-add-credit-card-modal.component.css',
})
export class StripeAddCreditCardModalComponent {
  private readonly store = inject(Store);
  private readonly stripeProvider = inject(StripeProvider);
  private readonly keepCard = injectKeepCard();
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly modalController = inject(ModalController);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly paymentInfo = input<PaymentInfo>();
  /** Whether the order also stores the card. */
  readonly remember = model(false);
  /** Keeps the card in the account, outside a purchase. */
  readonly saveWithoutPayment = input(false);
  readonly isModal = input(true);

  protected readonly hasOfficialPartner =
    !!inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.paymentPage?.officialPaymentPartner;
  /** Why there is no card field yet. */
  protected readonly missingField = signal<ContentState | undefined>('loading');
  protected readonly isSaving = signal(false);
  protected readonly errorMessage = signal('');

  constructor() {
    afterNextRender(() => void this.showCardField());
  }

  protected async showCardField(): Promise<void> {
    this.missingField.set('loading');
    const isShown = await this.mountCardField().catch(() => false);
    this.missingField.set(isShown ? undefined : 'failed');
  }

  protected async saveCreditCard(): Promise<void> {
    if (this.isSaving()) return;
    this.isSaving.set(true);
    this.errorMessage.set('');
    void this.loadingProvider.present();
    try {
      await (this.saveWithoutPayment() ? this.handleSetup() : this.createPaymentMethod());
    } catch (error) {
      // Only what the back end says. An exception of Stripe.js may name secrets.
      this.explain({ error: apiErrorOf(error) });
    } finally {
      void this.loadingProvider.dismiss();
      this.isSaving.set(false);
    }
  }

  protected async close(card?: CreditCard): Promise<void> {
    // If both closed at once, Ionic would leave the page behind them hidden from screen readers.
    await this.loadingProvider.dismiss();
    // A user who went back meanwhile has closed the modal already, and may have opened another.
    if (!this.destroyRef.destroyed) await this.modalController.dismiss(card);
  }

  private async mountCardField(): Promise<boolean> {
    if (!(await this.stripeProvider.setupStripeElements()) || this.destroyRef.destroyed) return false;
    await this.stripeProvider.createPaymentElement();
    await this.stripeProvider.mountPaymentElement('#payment-element');
    return true;
  }

  private async createPaymentMethod(): Promise<void> {
    const result = await this.stripeProvider.createPaymentMethod();
    if (result?.error) this.explainRefusal(result.error);
    if (!result?.paymentMethod || this.destroyRef.destroyed) return;
    const creditCardInfo = toCreditCard(result.paymentMethod, this.remember());
    this.store.dispatch(PaymentActions.addCreditCardInfo({ creditCardInfo }));
    await this.close(creditCardInfo);
  }

  private async handleSetup(): Promise<void> {
    const result = await this.stripeProvider.handleSetup();
    if (result?.error) this.explainRefusal(result.error);
    if (!result?.setupIntent) return;
    await this.close(await this.keepCard(cardToStore(result.setupIntent)));
  }

  /** Leaves out the mistakes that the card field finds and shows by itself. */
  private explainRefusal({ type, code, decline_code }: StripeError): void {
    if (type !== 'validation_error') this.explain(decline_code ?? code);
  }

  private explain(error: unknown): void {
    this.errorMessage.set(this.errorProvider.getErrorMessage(error, ErrorContext.PAYMENT));
  }
}
