/*
 * Renders the FAQ component in the test app and judges it by what is on the page: rows, open
 * answers, spinner and messages. `open` builds the component and returns readers and a tap helper.
 * The tests then feed it in one of two ways, by dispatching store actions for the edition's list
 * or by answering the HTTP request for an info file. The stubbed route has no component, so the
 * component takes itself for a modal throughout.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { SaleschannelSelectors } from '@app/store/saleschannel/saleschannel.selectors';
import { provideTestApp } from '@testing/app';
import { FaqComponent } from './faq.component';

const FILE = 'https://api.example.test/www/resources/infos/en/faq.json';
/**
 * These rows stand below the questions in whatever state the list is, so most expectations on
 * `rows` end with them.
 */
const TERMS = ['info-text.openAgb', 'info-text.openPrintAgb'];

async function open(inputs: object = {}, TC_LINK = 'https://www.example.test/terms') {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ lang: 'en', config: { TC_LINK } }),
      { provide: ModalController, useValue: { dismiss: vi.fn() } },
      { provide: ActivatedRoute, useValue: { component: null, snapshot: { data: {} } } },
    ],
  });
  const fixture = TestBed.createComponent(FaqComponent);
  // The inputs have to be there before the first render, because `ngOnInit` reads `file` to choose
  // between the store and an info file.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return {
    element,
    store: TestBed.inject<Store>(Store),
    backend: TestBed.inject(HttpTestingController),
    // Questions and terms are both buttons in the content, so the two come back as one list in
    // page order.
    rows: () => texts('ion-content button'),
    // Only open entries are expected to have a section, so a closed answer is missing here rather
    // than empty.
    answers: () => texts('section'),
    isWaiting: () => !!element.querySelector('ion-spinner'),
    settle: () => fixture.whenStable(),
    tap: async (selector: string) => {
      element.querySelector<HTMLElement>(selector)!.click();
      await fixture.whenStable();
    },
  };
}

describe('FaqComponent', () => {
  it("opens several of the edition's answers, and closes all when the list arrives anew", async () => {
    const { store, isWaiting, rows, answers, settle, tap } = await open();
    // Nothing has arrived yet, but the terms can be opened already.
    expect([isWaiting(), rows()]).toEqual([true, TERMS]);

    const faqs = [
      { question: 'One?', answer: '<p>1</p>' },
      { question: 'Two?', answer: '<p>2</p>' },
    ];
    const receive = async () => {
      store.dispatch(SaleschannelActions.fetchFAQsSuccess({ faqs }));
      await settle();
    };
    await receive();
    expect([isWaiting(), rows(), answers()]).toEqual([false, ['One?', 'Two?', ...TERMS], []]);

    // The second question is opened first, yet the answers are expected in the order of the list.
    await tap('h2:nth-of-type(2) button');
    await tap('h2:nth-of-type(1) button');
    expect(answers()).toEqual(['1', '2']);
    await tap('h2:nth-of-type(2) button');
    expect(answers()).toEqual(['1']);
    // Opening and closing works on copies. The records in the store must not gain a `collapsed`
    // field.
    expect(store.selectSignal(SaleschannelSelectors.selectFAQs)()).toEqual(faqs);

    // The same records in a new array are enough to count as a new list, which closes everything.
    store.dispatch(SaleschannelActions.fetchFAQsSuccess({ faqs: [...faqs] }));
    await settle();
    expect(answers()).toEqual([]);
  });

  it('says that there are no questions as soon as it knows', async () => {
    const { element, store, isWaiting, settle } = await open();
    store.dispatch(SaleschannelActions.fetchFAQsSuccess({ faqs: [] }));
    await settle();
    expect(isWaiting()).toBe(false);
    expect(element.querySelector('[role=status]')?.textContent).toBe('loading.empty');
  });

  it('offers the printed terms only where the edition has some', async () => {
    const { rows } = await open({}, '');
    expect(rows()).toEqual(['info-text.openAgb']);
  });

  it.each([
    { expanded: true, answers: ['common, own', 'last'] },
    { expanded: false, answers: [] },
  ])('shows an info file without its terms, expanded: $expanded', async ({ expanded, ...expected }) => {
    const { backend, rows, answers, settle } = await open({ file: 'faq.json', expanded });
    // The blocks of topic 3 are merged into "common, own" under the common header. The block
    // without a topic becomes an entry of its own, and topic 8 drops out because the terms have
    // their own row.
    backend.expectOne(FILE).flush({
      contentblocks: [
        { topic: '3', header: 'Three', content: 'common' },
        { topic: '8', header: 'Terms', content: 'terms' },
      ],
      lk: [
        { topic: '3', content: ', own' },
        { header: 'More', content: 'last' },
      ],
    });
    await settle();
    expect(rows()).toEqual(['Three', 'More', ...TERMS]);
    expect(answers()).toEqual(expected.answers);
  });

  it.each([
    { what: 'is missing', status: 404, body: null },
    { what: 'holds something else', status: 200, body: {} },
  ])('offers another attempt when the info file $what', async ({ status, body }) => {
    const { backend, isWaiting, rows, settle, tap } = await open({ file: 'faq.json' });
    // Status 200 with an object that has no blocks must end like a 404, not as an empty list.
    backend.expectOne(FILE).flush(body, { status, statusText: 'any' });
    await settle();
    expect([isWaiting(), rows()]).toEqual([false, TERMS]);

    await tap('qz-content-state ion-button');
    expect(isWaiting()).toBe(true);
    // The retry has to send a second request. It stays unanswered, which is why the spinner is
    // still there.
    backend.expectOne(FILE);
  });
});
