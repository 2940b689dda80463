/*
 * Runs the real configuration files of the app through two checks: each file alone against the
 * JSON schema, and the editions as `loadSaleschannelConfig` merges them. The files are imported as
 * modules, and a stubbed `fetch` answers the loader from those imports, so its choice of files and
 * its merging run as in the app.
 */
import { Ajv } from 'ajv';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import base from '../../../assets/config/config.base.json';
import glimmerTest from '../../../assets/config/config.glimmer-test.json';
import glimmer from '../../../assets/config/config.glimmer.json';
import lkTest from '../../../assets/config/config.lk-test.json';
import lk from '../../../assets/config/config.lk.json';
import sandbox from '../../../assets/config/config.sandbox.json';
import schema from '../../../assets/config/schemas/config.schema.json';
import { environment } from '../../../environments/environment';
import { loadSaleschannelConfig } from './load-saleschannel-config';

/**
 * Each key is the part of the file name between "config." and ".json". The stub looks files up by
 * it, so a layer without an entry here makes the load fail.
 */
const files: Record<string, object> = {
  base,
  lk,
  'lk-test': lkTest,
  glimmer,
  'glimmer-test': glimmerTest,
  sandbox,
};

describe('configuration files', () => {
  beforeEach(() => {
    vi.stubGlobal('fetch', (path: string) => {
      // The hyphen in the character class lets "config.lk-test.json" yield "lk-test".
      const name = /config\.([\w-]+)\.json$/.exec(path)?.[1] ?? '';
      return Promise.resolve(Response.json(files[name]));
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  it.each(Object.keys(files))('config.%s.json follows the schema', (name) => {
    const ajv = new Ajv({ allErrors: true });
    // The returned boolean is not needed: `errors` is null after a valid file, and comparing the
    // list prints the violations when the test fails.
    ajv.validate(schema, files[name]);
    expect(ajv.errors ?? []).toEqual([]);
  });

  it('give the edition lk its settings', async () => {
    // Only the edition key is replaced. VERSION comes from the imported environment and overrides
    // the files, so the version expected below has to change with it.
    const config = await loadSaleschannelConfig({ ...environment, SALESCHANNEL: 'lk' });
    const { APP_CONFIG } = config;

    // Extra keys in records are ignored here, but lists must match in length and order.
    expect(config).toMatchObject({
      SALESCHANNEL: 'lk',
      VERSION: '2024.12.3.4',
      AppName: 'Lakmora',
      legacySubscriptionId: 10,
      LANGUAGE: { SUPPORTED_LANGUAGES: ['de-DE', 'en-GB'], DEFAULT_LANGUAGE: 'de-DE' },
      payment: { countryCode: 'DE' },
      ZENDESK: {
        forms: ['general-request', 'name-change-request', 'report-rating'],
        SUBDOMAIN: 'lakmora',
        METADATA_TICKET_FIELD_ID: '12579074716945',
        ADDITIONAL_INFORMATION_TICKET_FIELD_ID: '12763696573457',
      },
    });
    expect(APP_CONFIG).toMatchObject({
      dictionaries: { de: ['de.json', 'de-lk.json'], en: ['en.json', 'en-lk.json'] },
      onboarding: true,
      queryItemGroups: { home: 2, hosts: 4, community: 7 },
      launchAppStoreReview: true,
      mode: { cardMode: 'ios', popoverMode: 'ios', subscriptionDocumentRadioMode: 'ios' },
      directives: { dynamicHeader: { enabled: true } },
      attendingIndicator: { type: 'GENERAL', lowerLimit: 1 },
      wishlistIndicator: { type: 'GENERAL', lowerLimit: 1 },
      wishlist: true,
      performanceSeatStateIndicator: ['FULL'],
      font: 'DM Sans',
      components: {
        tabbarHeader: { showSearch: true },
        calendarEventItem: { tagDisplayMode: 'performance', dateFormat: 'EEE, ff' },
        eventItemTextOutside: { dateFormat: 'EEE, dd.LL. t', showCategoryTags: true },
        eventItemTextInside: { dateFormat: 'EEE, D t', showCategoryTags: true },
        eventItemFullSize: { dateFormat: 'f', showCategoryTags: true },
      },
    });
    // The order counts. A merged key keeps the place where it first appeared, so a tab named in
    // the base file stays there.
    expect(Object.values(APP_CONFIG.tabs ?? {}).map(({ tab }) => tab)).toEqual([
      'home',
      'calendar',
      'my-events',
      'community',
      'user',
    ]);
    expect(APP_CONFIG.pages.calendarPage?.filterCategories).toEqual(['HOST', 'PROMOTION', 'TAG']);
    expect(APP_CONFIG.pages.seatplan?.algorithmsScriptUrl).toBeTruthy();
  });

  it.each(['lk', 'glimmer'])(
    'let %s take payments, and keep its live services out of test builds',
    async (key) => {
      const edition = { ...environment, SALESCHANNEL: key };
      // This holds live values only while the imported environment has ENV 'prod'; any other value
      // would add the test layer here too.
      const live = await loadSaleschannelConfig(edition);
      const test = await loadSaleschannelConfig({ ...edition, ENV: 'test' });

      // Compares names and order, so an edition has to set every payment key of the schema, in the
      // schema's order.
      expect(Object.keys(live.payment)).toEqual(Object.keys(schema.properties.payment.properties));
      // A later layer cannot remove a key, only overwrite it, so an empty value has to pass as
      // well as an absent one.
      expect(test.ROLLBAR_KEY).toBeFalsy();
      expect(test.DEEPLINK_URL).not.toBe(live.DEEPLINK_URL);
      expect(test.payment.stripeKey).toMatch(/^pk_test_/);
      expect(test.payment.stripeKey).not.toBe(live.payment.stripeKey);
      expect(test.payment.paypalClientId).not.toBe(live.payment.paypalClientId);
      expect(test.payment.merchantIdentifier).toBe(live.payment.merchantIdentifier);
    },
  );
});
