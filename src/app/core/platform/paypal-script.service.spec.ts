/*
 * Checks the address that PaypalScriptService builds, and when a script element is made for it.
 * Elements are caught on their way into the head, so nothing is fetched and the test itself
 * decides whether a script loads or fails.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import type { PaypalScriptParameters } from './paypal-script.service';
import { PaypalScriptService } from './paypal-script.service';

const paypalSdkUrl = 'https://paypal.example.test/sdk/js';

describe('PaypalScriptService', () => {
  let service: PaypalScriptService;
  let scripts: HTMLScriptElement[];

  beforeEach(() => {
    scripts = [];
    vi.spyOn(document.head, 'append').mockImplementation((script) =>
      scripts.push(script as HTMLScriptElement),
    );
    TestBed.configureTestingModule({ providers: [provideTestConfig({ services: { paypalSdkUrl } })] });
    service = TestBed.inject(PaypalScriptService);
  });
  afterEach(() => delete window.paypal);

  it.each<[PaypalScriptParameters, string]>([
    [{ clientId: 'me', currency: 'EUR' }, 'client-id=me&currency=EUR'],
    [
      {
        extraParams: [
          { name: 'components', value: 'buttons,marks' },
          { name: 'locale', value: 'de_DE' },
        ],
        intent: 'capture',
        vault: 'true',
        commit: 'false',
        currency: 'EUR',
        clientId: 'me',
      },
      'client-id=me&currency=EUR&commit=false&vault=true&intent=capture&components=buttons,marks&locale=de_DE',
    ],
  ])('asks for %o', (parameters, query) => {
    expect(service.getUrlForConfig(parameters)).toBe(`${paypalSdkUrl}?${query}`);
  });

  it('loads the SDK once for each change of currency', async () => {
    // Without an outcome no event is fired, so the promise settles only if the script had already
    // loaded.
    const load = async (currency: string, outcome?: 'load' | 'error') => {
      const arrival = service.registerPayPalScript({ clientId: 'me', currency });
      if (outcome === 'load') window.paypal = { version: currency };
      // The element is there already, because registering runs up to the append without a pause.
      if (outcome) scripts.at(-1)!.dispatchEvent(new Event(outcome));
      return arrival.then(
        ({ version }) => version,
        () => 'failed',
      );
    };
    expect(await load('EUR', 'load')).toBe('EUR');
    expect(await load('EUR')).toBe('EUR');
    expect(await load('CHF', 'error')).toBe('failed');
    expect(await load('CHF', 'load')).toBe('CHF');
    // EUR is fetched again although it loaded before: the change to CHF made the loader forget it.
    expect(await load('EUR', 'load')).toBe('EUR');
    // The currency is the last parameter here, so the address ends with it. CHF comes twice, as a
    // failed file isn't kept.
    expect(scripts.map(({ src }) => src.slice(-3))).toEqual(['EUR', 'CHF', 'CHF', 'EUR']);
  });
});
