import { HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { describe, expect, it } from 'vitest';
import { provideTestApp } from '@testing/app';
import { DictionaryTranslateLoader } from './dictionary-translate-loader';

describe('DictionaryTranslateLoader', () => {
  it("lays an edition's texts over the base and does without a file that fails", async () => {
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    const backend = TestBed.inject(HttpTestingController);
    const loader = new DictionaryTranslateLoader(TestBed.inject(HttpClient), {
      de: ['de.json', 'de-lk.json', 'de-missing.json'],
    });

    const texts = firstValueFrom(loader.getTranslation('de'));
    backend.expectOne('./assets/i18n/de-lk.json').flush({ menu: { home: 'Feed' } });
    backend.expectOne('./assets/i18n/de-missing.json').flush(null, { status: 404, statusText: 'Not Found' });
    backend.expectOne('./assets/i18n/de.json').flush({ menu: { home: 'Start', user: 'Profil' } });

    expect(await texts).toEqual({ menu: { home: 'Feed', user: 'Profil' } });
  });
});
