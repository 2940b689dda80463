import { inject, Injectable } from '@angular/core';
import type { PaymentIntentResult, Stripe } from '@stripe/stripe-js';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { CardSdkPort } from '@app/core/platform/card-sdk.port';
import { WalletPort } from '@app/core/platform/wallet.port';

/** Card payments, through Stripe's native plugin and Stripe.js. */
@Injectable({ providedIn: 'root' })
export class StripeProvider {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly cardSdk = inject(CardSdkPort);
  private readonly wallets = inject(WalletPort);
  private readonly alerts = inject(AlertService);

  /** Undefined until Stripe.js has loaded, and always in an edition without a key. */
  private stripe?: Stripe;

  async loadStripe(): Promise<void> {
    const { stripeKey } = this.saleschannelConfig().payment;
    if (!stripeKey) return;
    await this.wallets.initialize(stripeKey);
    this.stripe = await this.cardSdk.load(stripeKey);
  }

  /** Lets the customer's bank confirm a payment. Nothing comes back without Stripe.js, which the user is told. */
  async handleCardAction(clientSecret: string): Promise<PaymentIntentResult | undefined> {
    const stripe = await this.getStripe();
    return stripe?.handleCardAction(clientSecret);
  }

  private async getStripe(): Promise<Stripe | undefined> {
    if (!this.stripe) await this.loadStripe().catch(() => undefined);
    if (!this.stripe) {
      const texts = 'user.payment.addcc.payone';
      await this.alerts.show({ subHeader: `${texts}.title`, message: `${texts}.message`, buttons: ['OK'] });
    }
    return this.stripe;
  }
}
