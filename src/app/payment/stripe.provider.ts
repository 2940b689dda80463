import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RUNTIME } from '@app/core/platform/runtime';
import { ScriptLoader } from '@app/core/platform/script-loader';

type StripeLibrary = (publishableKey: string) => object;

const LIBRARY_URL = 'https://js.stripe.com/v3/';

const StripePlugin = registerPlugin<{ initialize(options: { publishableKey: string }): Promise<void> }>(
  'Stripe',
);

/** Card payments, through Stripe's native plugin and Stripe.js. */
@Injectable({ providedIn: 'root' })
export class StripeProvider {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly scripts = inject(ScriptLoader);

  /** Undefined until Stripe.js has loaded, and always in an edition without a key. */
  stripe?: object;

  async loadStripe(): Promise<void> {
    const { stripeKey } = this.saleschannelConfig().payment;
    if (!stripeKey) return;
    if (this.runtime.isNative) await StripePlugin.initialize({ publishableKey: stripeKey });
    const global = window as { Stripe?: StripeLibrary };
    if (!global.Stripe) await this.scripts.load(LIBRARY_URL);
    this.stripe = global.Stripe!(stripeKey);
  }
}
