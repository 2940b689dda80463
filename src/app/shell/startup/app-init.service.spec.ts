/*
 * Checks which locale start-up settles on, and that dates, the document's language and the stored
 * regions are right after `init`. Storage is stubbed in both tests; the first calls
 * `findSupportedLocale` alone, the second runs the whole start-up.
 */
import { formatDate } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { StorageService } from '@app/core/storage/storage.service';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { provideTestApp } from '@testing/app';
import { AppInitService } from './app-init.service';

describe('AppInitService', () => {
  // The rows follow the order of the search: 'en-US' has no exact match and takes 'en-GB' by its
  // first two letters, 'fr-FR' falls to the default, and a stored choice beats the device.
  it.each([
    { device: 'en-US', stored: undefined, locale: 'en-GB' },
    { device: 'de-AT', stored: undefined, locale: 'de-DE' },
    { device: 'fr-FR', stored: undefined, locale: 'de-DE' },
    { device: 'de-DE', stored: 'en-GB', locale: 'en-GB' },
  ])('runs in $locale on a device set to $device where the user chose $stored', async (row) => {
    // Taken before the spy is set, so these are genuine options that carry the row's locale.
    const options = new Intl.DateTimeFormat(row.device).resolvedOptions();
    vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue(options);
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: StorageService, useValue: { get: () => Promise.resolve(row.stored) } },
      ],
    });
    expect(await TestBed.inject(AppInitService).findSupportedLocale()).toBe(row.locale);
  });

  it.each([
    { locale: 'de-DE', date: '03.01.26' },
    { locale: 'en-GB', date: '03/01/2026' },
    { locale: 'en-US', date: '1/3/26' },
  ])('writes dates as in $locale once it has begun', async ({ locale, date }) => {
    // The regions are stored as JSON text; the last check expects them in the store as objects.
    const stored = { userSetLanguage: locale, availableRegions: '[{"id":3,"label":"Südstadt"}]' };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { LANGUAGE: { SUPPORTED_LANGUAGES: [locale], DEFAULT_LANGUAGE: locale } } }),
        {
          provide: StorageService,
          useValue: { init: () => Promise.resolve(stored), get: () => Promise.resolve(locale) },
        },
      ],
    });
    await TestBed.inject(AppInitService).init();

    expect(formatDate('2026-01-03T12:00', 'shortDate', window.__localeId__!)).toBe(date);
    expect(document.documentElement.lang).toBe(locale);
    const regions = TestBed.inject<Store>(Store).selectSignal(RegionsSelectors.selectAvailableRegions);
    expect(regions()).toEqual([{ id: 3, label: 'Südstadt' }]);
  });
});
