import { Component, input, output } from '@angular/core';
import type { PayPalNamespace } from '@paypal/paypal-js';
import type { PayPalButtonConfig } from './paypal-button-config';

/** Follows. */
@Component({ selector: 'qz-paypal', template: '' })
export class PaypalButtonComponent {
  readonly config = input<PayPalButtonConfig>();
  readonly registerScript = input(true);
  readonly disabled = input(false);
  readonly scriptLoaded = output<PayPalNamespace>();
}
