/*
 * Settings for one PayPal button: most go to the loader of PayPal's SDK, style and onInit to the
 * button itself.
 */
import type { PayPalButtonsComponentOptions } from '@paypal/paypal-js';

export interface PayPalButtonConfig {
  clientId: string;
  currency: string;
  /** Handed to PayPal as it is. */
  style?: PayPalButtonsComponentOptions['style'];
  vault?: string;
  intent?: string;
  advanced?: {
    commit?: string;
    extraQueryParams?: { name: string; value: string }[];
  };
  onInit?: PayPalButtonsComponentOptions['onInit'];
}
