/*
 * Runs `SaleschannelEffects` with a store and a mock HTTP back end that are new for each test. A
 * test dispatches a fetch, answers the request it caused through `call`, and reads the result from
 * selector signals. What is checked is how texts and failure marks outlast or replace one another
 * over several fetches.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { LegalTextType } from '@app/core/records';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { SaleschannelSelectors } from '@app/store/saleschannel/saleschannel.selectors';
import { provideTestApp } from '@testing/app';
import { SaleschannelEffects } from './saleschannel.effects';

const FAQ = { question: 'Wo sind meine Tickets?', answer: '<p>Unter „My Events“.</p>' };

describe('the texts of an edition', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideTestApp({ effects: [SaleschannelEffects] })],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  // `expectOne` throws unless exactly one open request matches, and takes that one off the list,
  // so each `call` stands for one new request.
  const call = (path: string) =>
    backend.expectOne(`https://api.example.test/rest/saleschannels/${path}?salesChannelKey=lk`);
  const failure = { status: 500, statusText: 'failed' };

  // The last row shows the fallback: an imprint is fetched from the path of the terms, with their
  // media type.
  it.each([
    { legalTextType: 'TERMS_AND_CONDITIONS' as const, path: 'termsandconditions' },
    { legalTextType: 'PRIVACY_POLICY' as const, path: 'privacypolicy' },
    { legalTextType: 'IMPRINT' as LegalTextType, path: 'termsandconditions' },
  ])('finds $legalTextType under $path, and keeps it when it later fails', ({ legalTextType, path }) => {
    const text = store.selectSignal(SaleschannelSelectors.selectLegalText(legalTextType));
    const hasFailed = store.selectSignal(SaleschannelSelectors.hasFailed(legalTextType));
    const fetchText = () => store.dispatch(SaleschannelActions.fetchLegalText({ legalTextType }));

    fetchText();
    const { request } = call(path);
    expect(request.headers.get('Content-Type')).toBe(`application/vnd.zbq.${path}.v1+json`);
    // The first request is never answered; a second fetch has to send its own all the same, and
    // that one brings the text.
    fetchText();
    call(path).flush({ legalText: '<p>§ 1</p>' });
    expect([text(), hasFailed()]).toEqual(['<p>§ 1</p>', false]);

    fetchText();
    call(path).flush(null, failure);
    expect([text(), hasFailed()]).toEqual(['<p>§ 1</p>', true]);
    // A new attempt clears the failure mark at once, before any answer.
    fetchText();
    expect(hasFailed()).toBe(false);
  });

  it('fetches the questions again after a failure', () => {
    const faqs = store.selectSignal(SaleschannelSelectors.selectFAQs);
    const hasFailed = store.selectSignal(SaleschannelSelectors.hasFailed('FAQ'));

    store.dispatch(SaleschannelActions.fetchFAQs());
    call('faq').flush(null, failure);
    // Without a successful answer the questions are undefined, not an empty list.
    expect([faqs(), hasFailed()]).toEqual([undefined, true]);

    store.dispatch(SaleschannelActions.fetchFAQs());
    call('faq').flush([FAQ]);
    expect([faqs(), hasFailed()]).toEqual([[FAQ], false]);
  });
});
