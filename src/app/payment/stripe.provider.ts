import { inject, Injectable } from '@angular/core';
import type {
  PaymentIntentResult,
  PaymentMethodResult,
  SetupIntentResult,
  Stripe,
  StripeElements,
  StripeElementsOptionsMode,
  StripeError,
  StripePaymentElement,
} from '@stripe/stripe-js';
import type { Observable } from 'rxjs';
import { firstValueFrom } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ANSWER_TIMEOUT_MS, Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { CardSdkPort } from '@app/core/platform/card-sdk.port';
import { inTime } from '@app/core/platform/patience';
import { WalletPort } from '@app/core/platform/wallet.port';
import type { CreditCardSetup } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';

/** Card payments, through Stripe's native plugin and Stripe.js. The user is told when Stripe.js can't be loaded. */
@Injectable({ providedIn: 'root' })
export class StripeProvider {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly api = inject(Api);
  private readonly cardSdk = inject(CardSdkPort);
  private readonly wallets = inject(WalletPort);
  private readonly alerts = inject(AlertService);
  private readonly read = injectRead();

  /** Undefined until Stripe.js has loaded, and always in an edition without a key. */
  private stripe?: Stripe;
  private loading?: Promise<void>;
  private elements?: StripeElements;
  private paymentElement?: StripePaymentElement;

  /** Calls that overlap share one instance: Stripe.js doesn't take the card field of another. */
  loadStripe(): Promise<void> {
    this.loading ??= this.load().finally(() => (this.loading = undefined));
    return this.loading;
  }

  /** Begins a new card field, and tells whether there can be one. */
  async setupStripeElements(): Promise<boolean> {
    this.paymentElement?.destroy();
    this.paymentElement = this.elements = undefined;
    const stripe = await this.getStripe();
    const { stripeFontSrc } = this.saleschannelConfig().APP_CONFIG.pages.paymentPage ?? {};
    this.elements = stripe?.elements(fieldOptions(stripeFontSrc));
    return !!this.elements;
  }

  /** A card field alone: the name and the address are known, and wallets have rows of their own. */
  async createPaymentElement(): Promise<void> {
    if (!this.elements) await this.setupStripeElements();
    this.paymentElement = this.elements?.create('payment', {
      fields: { billingDetails: { name: 'never', email: 'never' } },
      terms: { card: 'never' },
      wallets: { applePay: 'never', googlePay: 'never' },
    });
  }

  /** Draws the card field into an empty element of the page, and waits until it can be used. */
  async mountPaymentElement(selector: string): Promise<void> {
    const place = document.querySelector<HTMLElement>(selector);
    const field = this.paymentElement;
    if (!field || !place || place.childElementCount) return;
    const isReady = new Promise<void>((resolve, reject) => {
      field.on('ready', () => resolve());
      field.on('loaderror', () => reject(new Error('The card field could not be loaded.')));
    });
    field.mount(place);
    await inTime(isReady, ANSWER_TIMEOUT_MS);
  }

  /** Turns the entered card into one to pay with. */
  async createPaymentMethod(): Promise<PaymentMethodResult | undefined> {
    return this.useCard((stripe, elements) =>
      inTime(
        stripe.createPaymentMethod({ elements, params: { billing_details: this.billingDetails } }),
        ANSWER_TIMEOUT_MS,
      ),
    );
  }

  /** Makes the entered card one to keep. Its bank may ask the customer first, who takes as long as it takes. */
  async handleSetup(): Promise<SetupIntentResult | undefined> {
    return this.useCard(async (stripe, elements) => {
      const { clientSecret } = await firstValueFrom(this.getSetupIntent$());
      return withoutException(
        stripe.confirmSetup({
          elements,
          clientSecret,
          confirmParams: { payment_method_data: { billing_details: this.billingDetails } },
          redirect: 'if_required',
        }),
      );
    });
  }

  /** Lets the customer's bank confirm a payment. */
  async handleCardAction(clientSecret: string): Promise<PaymentIntentResult | undefined> {
    const stripe = await this.getStripe();
    return stripe && withoutException(stripe.handleCardAction(clientSecret));
  }

  getSetupIntent$(): Observable<CreditCardSetup> {
    return this.api.get('/creditcard/setup', { withChannel: true, type: 'creditcard-setup' });
  }

  private async load(): Promise<void> {
    const { stripeKey } = this.saleschannelConfig().payment;
    if (!stripeKey || this.stripe) return;
    // Cards can be used in a shell without the plugin, too.
    this.wallets.initialize(stripeKey).catch(() => undefined);
    this.stripe = await this.cardSdk.load(stripeKey);
  }

  private async getStripe(): Promise<Stripe | undefined> {
    if (!this.stripe) await inTime(this.loadStripe(), ANSWER_TIMEOUT_MS).catch(() => undefined);
    if (!this.stripe) {
      const texts = 'user.payment.addcc.payone';
      await this.alerts.show({ subHeader: `${texts}.title`, message: `${texts}.message`, buttons: ['OK'] });
    }
    return this.stripe;
  }

  /** Has Stripe.js check what was entered before it is used. */
  private async useCard<Result>(
    use: (stripe: Stripe, elements: StripeElements) => Promise<Result>,
  ): Promise<Result | { error: StripeError } | undefined> {
    const stripe = await this.getStripe();
    if (!stripe || !this.elements) return undefined;
    const { error } = await inTime(this.elements.submit(), ANSWER_TIMEOUT_MS);
    return error ? { error } : use(stripe, this.elements);
  }

  private get billingDetails(): { name: string; email?: string } {
    const { firstname, lastname, email } = this.read(AuthSelectors.selectUser) ?? {};
    return { name: [firstname, lastname].filter(Boolean).join(' '), email };
  }
}

/** Stripe.js writes the secrets that it was given into its exceptions, which must not reach a log. */
const withoutException = <T>(call: Promise<T>): Promise<T | { error: StripeError }> =>
  call.catch(() => ({ error: { type: 'api_error' } }));

/** The card field lies in a frame of Stripe's, so it is told what the app looks like. */
function fieldOptions(fontSource?: string): StripeElementsOptionsMode {
  const theme = getComputedStyle(document.documentElement);
  const valueOf = (name: string) => theme.getPropertyValue(name).trim();
  const [fontFamily] = valueOf('--ion-font-family').replace(/["']/g, '').split(',');
  return {
    mode: 'setup',
    allowedPaymentMethodTypes: ['card'],
    setupFutureUsage: 'off_session',
    captureMethod: 'manual',
    paymentMethodCreation: 'manual',
    // The app has a spinner of its own.
    loader: 'never',
    fonts: fontSource ? [{ family: fontFamily, src: `url(${fontSource})` }] : [],
    appearance: {
      theme: 'stripe',
      variables: {
        colorText: valueOf('--ion-text-color'),
        fontFamily,
        fontSizeBase: '16px',
        fontSmooth: 'always',
      },
      rules: { '.Input::placeholder': { color: valueOf('--ion-text-color-step-600') } },
    },
  };
}
