/*
 * Tests the loader on small files held in memory, with `fetch` replaced by `serve`. The cases
 * cover the order of the layers, the extra layer outside production, keys named "__proto__", and
 * the inputs on which loading must reject.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { Environment } from './environment';
import { loadSaleschannelConfig } from './load-saleschannel-config';

/**
 * With ENV 'prod' only the base and edition files are read; tests that want more layers override
 * ENV.
 */
const environment: Environment = {
  production: true,
  ENV: 'prod',
  BASE_API_URL: 'https://api.example/rest',
  BASE_WWW_URL: 'https://api.example/www',
  SALESCHANNEL: 'xy',
  VERSION: '3.2.1',
  SIMULATOR: 'true',
};

/**
 * The contents are JSON text, so the loader's parsing is tested too. The base file's VERSION "0"
 * is there to be overridden by the environment.
 */
const files = {
  'assets/config/config.base.json':
    '{"$schema": "s", "VERSION": "0", "APP_CONFIG": {"font": "", "tabs": {}, "pages": {"calendarPage": {"filterCategories": ["EVENT_NAME"], "defaultView": "week"}}}}',
  'assets/config/config.xy.json':
    '{"$schema": "s", "AppName": "Xy", "payment": {"stripeKey": "live", "countryCode": "DE"}, "APP_CONFIG": {"font": "Sans", "pages": {"calendarPage": {"filterCategories": ["TAG", "HOST"]}}}}',
  'assets/config/config.xy-test.json': '{"$schema": "s", "payment": {"stripeKey": "test"}}',
};

/**
 * A path that is not served gets status 404 with a valid empty record, so only the status check
 * can turn it into a failure.
 */
function serve(served: Record<string, string>): void {
  vi.stubGlobal('fetch', (path: string) =>
    Promise.resolve(path in served ? new Response(served[path]) : new Response('{}', { status: 404 })),
  );
}

describe('loadSaleschannelConfig', () => {
  afterEach(() => vi.unstubAllGlobals());

  it('lays edition and environment over the defaults', async () => {
    serve(files);
    // `filterCategories` is replaced whole, so "EVENT_NAME" is gone, while `defaultView` survives
    // from the base file. `$schema`, ENV, SIMULATOR and `production` must not show up.
    expect(await loadSaleschannelConfig(environment)).toEqual({
      BASE_API_URL: 'https://api.example/rest',
      BASE_WWW_URL: 'https://api.example/www',
      SALESCHANNEL: 'xy',
      VERSION: '3.2.1',
      AppName: 'Xy',
      payment: { stripeKey: 'live', countryCode: 'DE' },
      APP_CONFIG: {
        font: 'Sans',
        tabs: {},
        pages: { calendarPage: { filterCategories: ['TAG', 'HOST'], defaultView: 'week' } },
      },
    });
  });

  it('takes test values outside production', async () => {
    serve(files);
    const { payment } = await loadSaleschannelConfig({ ...environment, ENV: 'test' });
    // The test file sets only `stripeKey`; `countryCode` stays from the edition file.
    expect(payment).toEqual({ stripeKey: 'test', countryCode: 'DE' });
  });

  it('treats "__proto__" as a key like any other', async () => {
    // Parsing JSON makes "__proto__" an own key, which an object literal would not. Both files
    // carry it, so the merge also has to combine two records under that key.
    const hostile = '{"payment": {"__proto__": {"stripeKey": "stolen"}}, "__proto__": {"simulator": true}}';
    serve({ ...files, 'assets/config/config.xy.json': hostile, 'assets/config/config.base.json': hostile });
    const config = await loadSaleschannelConfig(environment);
    expect(config.simulator).toBeUndefined();
    expect(config.payment.stripeKey).toBeUndefined();
    // A fresh object shows whether the merge changed the prototype that all plain objects share.
    expect(({} as Record<string, unknown>)['simulator']).toBeUndefined();
  });

  it.each([
    ['the base file is missing', 'prod', 'config.base.json', undefined],
    ['the edition file is missing', 'prod', 'config.xy.json', undefined],
    ['the edition file is no JSON', 'prod', 'config.xy.json', '<!doctype html>'],
    ['the edition file holds no record', 'prod', 'config.xy.json', '[]'],
    ['a test build finds no test values', 'sandbox', 'config.xy-test.json', undefined],
  ])('rejects when %s', async (_case, ENV, name, content) => {
    // A copy, so that deleting an entry leaves `files` intact for the other cases.
    const served: Record<string, string> = { ...files };
    delete served[`assets/config/${name}`];
    if (content) served[`assets/config/${name}`] = content;
    serve(served);
    await expect(loadSaleschannelConfig({ ...environment, ENV })).rejects.toThrow();
  });
});
