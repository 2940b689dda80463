/*
 * Answers the requests for one language's four files in different ways, and checks the single
 * merged result that the loader emits.
 */
import { HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { provideTestApp } from '@testing/app';
import { DictionaryTranslateLoader } from './dictionary-translate-loader';

describe('DictionaryTranslateLoader', () => {
  afterEach(() => vi.useRealTimers());

  it("lays an edition's texts over the base and does without a file that fails or never comes", async () => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    const backend = TestBed.inject(HttpTestingController);
    const loader = new DictionaryTranslateLoader(TestBed.inject(HttpClient), {
      de: ['de.json', 'de-lk.json', 'de-missing.json', 'de-late.json'],
    });

    const texts = firstValueFrom(loader.getTranslation('de'));
    // Answered before the base file, yet its texts still win: the order of the list decides, not
    // the order of arrival.
    backend.expectOne('./assets/i18n/de-lk.json').flush({ menu: { home: 'Feed' } });
    backend.expectOne('./assets/i18n/de-missing.json').flush(null, { status: 404, statusText: 'Not Found' });
    backend.expectOne('./assets/i18n/de.json').flush({ menu: { home: 'Start', user: 'Profil' } });
    // `de-late.json` is never answered. The merged texts wait for each file to finish, so without
    // this step the promise would stay open.
    vi.advanceTimersByTime(ANSWER_TIMEOUT_MS);

    expect(await texts).toEqual({ menu: { home: 'Feed', user: 'Profil' } });
  });
});
