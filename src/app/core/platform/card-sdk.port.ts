import { inject, Injectable } from '@angular/core';
import type { Stripe } from '@stripe/stripe-js';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptLoader } from './script-loader';

/** Stripe.js: draws the card field and lets banks confirm a payment. The app never sees a card number. */
@Injectable({ providedIn: 'root' })
export class CardSdkPort {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);

  async load(publishableKey: string): Promise<Stripe> {
    const { stripeScriptUrl } = this.saleschannelConfig().services;
    if (!window.Stripe && stripeScriptUrl) await this.scripts.load(stripeScriptUrl);
    if (!window.Stripe) throw new Error('The card SDK has not arrived.');
    return window.Stripe(publishableKey);
  }
}
