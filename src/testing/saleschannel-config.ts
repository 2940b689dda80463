/*
 * Builds a whole sales channel configuration from fixed defaults and the keys a spec names, and
 * provides it as a signal under the app's token.
 */
import type { Provider } from '@angular/core';
import { signal } from '@angular/core';
import type { AppConfig, SaleschannelConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

export type TestConfig = Partial<Omit<SaleschannelConfig, 'APP_CONFIG'>> & {
  APP_CONFIG?: Partial<AppConfig>;
};

/** An edition for specs; a spec names only the keys it is about. */
export function provideTestConfig({ APP_CONFIG, ...keys }: TestConfig = {}): Provider {
  // `APP_CONFIG` is merged one level deep, so `{ pages }` alone keeps `icons` as `{}`. Other keys
  // replace their default whole: a `LANGUAGE` must bring both of its fields.
  const config: SaleschannelConfig = {
    BASE_API_URL: 'https://api.example.test/rest',
    BASE_WWW_URL: 'https://api.example.test/www',
    SALESCHANNEL: 'lk',
    VERSION: '2024.12.3.4',
    LANGUAGE: { SUPPORTED_LANGUAGES: ['de-DE', 'en-GB'], DEFAULT_LANGUAGE: 'de-DE' },
    payment: {},
    services: {},
    APP_CONFIG: {
      dictionaries: {},
      queryItemGroups: {},
      icons: {},
      components: {},
      pages: {},
      ...APP_CONFIG,
    },
    ...keys,
  };
  return { provide: SALESCHANNEL_CONFIG, useValue: signal(config) };
}
