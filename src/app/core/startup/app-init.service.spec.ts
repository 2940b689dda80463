import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestConfig } from '../../../testing/saleschannel-config';
import { AppInitService } from './app-init.service';

describe('AppInitService', () => {
  afterEach(() => vi.restoreAllMocks());

  it.each([
    { device: 'en-US', stored: undefined, locale: 'en-GB' },
    { device: 'de-AT', stored: undefined, locale: 'de-DE' },
    { device: 'fr-FR', stored: undefined, locale: 'de-DE' },
    { device: 'de-DE', stored: 'en-GB', locale: 'en-GB' },
  ])('runs in $locale on a device set to $device where the user chose $stored', async (row) => {
    const options = new Intl.DateTimeFormat(row.device).resolvedOptions();
    vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue(options);
    TestBed.configureTestingModule({
      providers: [
        provideStore(),
        provideTranslateService(),
        provideTestConfig(),
        { provide: StorageService, useValue: { get: () => Promise.resolve(row.stored) } },
      ],
    });
    expect(await TestBed.inject(AppInitService).findSupportedLocale()).toBe(row.locale);
  });
});
