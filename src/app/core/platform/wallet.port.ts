import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { inTime } from './patience';
import { RUNTIME } from './runtime';

export type Wallet = 'ApplePay' | 'GooglePay';

export interface WalletPayment {
  /** The secret of the payment that Stripe has prepared. */
  paymentIntentClientSecret: string;
  paymentSummaryItems: { label: string; amount: number }[];
  /** Only Apple Pay asks for it. */
  merchantIdentifier?: string;
  countryCode: string;
  currency: string;
}

export type WalletOutcome = 'completed' | 'cancelled' | 'failed';

/** What the app uses of Stripe's native plugin. */
interface StripePlugin {
  initialize(options: { publishableKey: string }): Promise<void>;
  isApplePayAvailable(): Promise<void>;
  isGooglePayAvailable(): Promise<void>;
  createApplePay(payment: WalletPayment): Promise<void>;
  createGooglePay(payment: WalletPayment): Promise<void>;
  presentApplePay(): Promise<{ paymentResult: string }>;
  presentGooglePay(): Promise<{ paymentResult: string }>;
}

const CHECK_TIMEOUT_MS = 3000;

const Plugin = registerPlugin<StripePlugin>('Stripe');

/** The phone's own ways to pay. A browser has none. */
@Injectable({ providedIn: 'root' })
export class WalletPort {
  private readonly runtime = inject(RUNTIME);

  async initialize(publishableKey: string): Promise<void> {
    if (this.runtime.isNative) await Plugin.initialize({ publishableKey });
  }

  /** Whether the wallet can pay on this device right now. One that doesn't say so in time can't. */
  async isAvailable(wallet: Wallet): Promise<boolean> {
    if (!this.runtime.isNative) return false;
    const check = Plugin[`is${wallet}Available`]().then(
      () => true,
      () => false,
    );
    const giveUp = new Promise<boolean>((resolve) => {
      setTimeout(() => resolve(false), CHECK_TIMEOUT_MS);
    });
    return Promise.race([check, giveUp]);
  }

  /** Opens the wallet's sheet, and tells how the user has left it. Fails when there is none to open. */
  async pay(wallet: Wallet, payment: WalletPayment): Promise<WalletOutcome> {
    await inTime(Plugin[`create${wallet}`](payment));
    const { paymentResult } = await Plugin[`present${wallet}`]();
    if (/completed$/i.test(paymentResult)) return 'completed';
    return /cancell?ed$/i.test(paymentResult) ? 'cancelled' : 'failed';
  }
}
