/*
 * Builds the SDK's address from the configuration and the caller's parameters, and has
 * ScriptService load it under the global name "paypal". The address decides whether to load: the
 * same one again reuses the script, while another currency or option replaces it.
 */
import { inject, Injectable } from '@angular/core';
import type { PayPalNamespace } from '@paypal/paypal-js';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptService } from './script.service';

interface QueryParameter {
  name: string;
  value: string;
}

export interface PaypalScriptParameters {
  clientId: string;
  currency?: string;
  commit?: string;
  vault?: string;
  intent?: string;
  extraParams?: QueryParameter[];
}

/** PayPal's SDK, which draws the PayPal button. It works for one currency at a time. */
@Injectable({ providedIn: 'root' })
export class PaypalScriptService {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptService);

  async registerPayPalScript(parameters: PaypalScriptParameters): Promise<PayPalNamespace> {
    return this.scripts.registerScript(this.getUrlForConfig(parameters), 'paypal');
  }

  destroyPayPalScript(): void {
    this.scripts.cleanup('paypal');
  }

  getUrlForConfig({ clientId, extraParams = [], ...parameters }: PaypalScriptParameters): string {
    const { paypalSdkUrl } = this.saleschannelConfig().services;
    if (!paypalSdkUrl) throw new Error('This edition has no PayPal button.');
    const { currency, commit, vault, intent } = parameters;
    // The order is fixed here, whatever order the caller used, so equal parameters give an equal
    // address. Missing and empty values drop out, but the text "false" stays: commit "false"
    // becomes commit=false.
    const optional = Object.entries({ currency, commit, vault, intent }).flatMap(([name, value]) =>
      value ? [{ name, value }] : [],
    );
    return (
      paypalSdkUrl +
      this.getQueryString([{ name: 'client-id', value: clientId }, ...optional, ...extraParams])
    );
  }

  private getQueryString(parameters: QueryParameter[]): string {
    // Values go in unencoded: "buttons,marks" keeps its comma.
    return `?${parameters.map(({ name, value }) => `${name}=${value}`).join('&')}`;
  }
}
