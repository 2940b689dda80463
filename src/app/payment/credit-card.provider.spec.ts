/*
 * Checks that the cards in the store follow the back end through failed, lost and late answers,
 * and that the picker reports what was chosen. The provider sends the requests, the tests answer
 * them by hand in a chosen order, and the outcome is read from the store's selector, the recorded
 * actions or the observable returned. The order of the flushes is the point of most cases, so
 * moving one changes what is tested.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { CreditCard } from '@app/core/records';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';
import { provideTestApp, recordActions } from '@testing/app';
import { CreditCardProvider } from './credit-card.provider';

const URL = 'https://api.example.test/rest/creditcard';

it('shows the stored cards as the back end has them, also after one could not be deleted', () => {
  const presentErrorAlert = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: ErrorProvider, useValue: { presentErrorAlert } }],
  });
  const backend = TestBed.inject(HttpTestingController);
  const provider = TestBed.inject(CreditCardProvider);
  const cards = TestBed.inject<Store>(Store).selectSignal(PayoneSelectors.selectCreditCards);
  // Each call expects exactly one open request for the list and takes it, so every fetch has to be
  // matched by its own call.
  const list = () => backend.expectOne({ method: 'GET', url: `${URL}?salesChannelKey=lk` });

  provider.deleteCreditCard(5);
  backend
    .expectOne({ method: 'DELETE', url: `${URL}/5?salesChannelKey=lk` })
    .flush(null, { status: 500, statusText: 'failed' });
  // The failed deletion is followed by a fresh list, which still holds both cards, and by a single
  // error alert.
  list().flush([{ id: 5 }, { id: 6 }]);
  expect(presentErrorAlert).toHaveBeenCalledOnce();
  expect(cards()).toHaveLength(2);

  provider.fetchCreditCardInfos();
  list().error(new ProgressEvent('error'));
  // A list that can't be fetched leaves the cards as they were instead of emptying them.
  expect(cards()).toHaveLength(2);

  provider.deleteCreditCard(6);
  backend.expectOne({ method: 'DELETE', url: `${URL}/6?salesChannelKey=lk` }).flush(null);
  // Card 6 is gone before the list has been answered, so the deletion alone removes it.
  expect(cards()).toEqual([{ id: 5 }]);
  list().flush([{ id: 5 }]);

  provider.fetchCreditCardInfos();
  const late = list();
  provider.fetchCreditCardInfos();
  list().flush([{ id: 6 }]);
  // The older request is answered last. Its two cards are ignored, and the one card from the newer
  // request stays.
  late.flush([{ id: 5 }, { id: 6 }]);
  expect(cards()).toHaveLength(1);
});

it('says that a card is gone, also if the answer got lost', () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const backend = TestBed.inject(HttpTestingController);
  const provider = TestBed.inject(CreditCardProvider);
  const actions = recordActions();
  const deletion = () => backend.expectOne(({ method }) => method === 'DELETE');
  const toasts = () => actions.filter(({ type }) => type === ToastActions.create.type);

  provider.deleteCreditCard(5);
  expect(toasts()).toHaveLength(0);
  deletion().flush(null);
  expect(toasts()).toHaveLength(1);

  provider.deleteCreditCard(6);
  // Takes the list requests left open by the first deletion out of the way, so that expectOne
  // below finds only the one that follows the lost answer.
  backend.match(({ method }) => method === 'GET');
  deletion().error(new ProgressEvent('error'));
  // The deletion itself brought no answer, but the list comes without the card, which is enough
  // for the second toast.
  backend.expectOne(({ method }) => method === 'GET').flush([]);
  expect(toasts()).toHaveLength(2);
});

it('shows a new card even if the list can not be fetched, and finds one whose answer got lost', () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const backend = TestBed.inject(HttpTestingController);
  const provider = TestBed.inject(CreditCardProvider);
  const cards = TestBed.inject<Store>(Store).selectSignal(PayoneSelectors.selectCreditCards);
  const call = (method: string) => backend.expectOne({ method, url: `${URL}?salesChannelKey=lk` });
  // The index serves as id, which gives 0 for pm_1 and 1 for pm_2.
  const [first, second] = ['pm_1', 'pm_2'].map((pseudocardpan, id) => ({ id, pseudocardpan }));
  const kept: unknown[] = [];
  provider.fetchCreditCardInfos();
  call('GET').flush([]);

  provider.addCreditCard$(first).subscribe((card) => kept.push(card));
  call('POST').flush(first);
  // No list has been answered since the card was added: it is shown from the answer to the POST.
  expect(cards()).toEqual([first]);

  // Sent without an id. After the lost answer the card is found in the list, where pseudocardpan
  // is the only field in common, and the subscriber receives it with its id 1.
  provider.addCreditCard$({ pseudocardpan: 'pm_2' }).subscribe((card) => kept.push(card));
  call('POST').error(new ProgressEvent('error'));
  call('GET').flush([first, second]);
  expect(cards()).toEqual([first, second]);
  expect(kept).toEqual([first, second]);
});

// A new card and a cancelled picker both come without a card, so the role tells them apart:
// 'confirm' with an undefined value against 'cancel' without data.
it.each([
  { choice: '4242', role: 'confirm', data: { creditCard: { value: { truncatedcardpan: '4242' } } } },
  { choice: /new-card$/, role: 'confirm', data: { creditCard: { value: undefined } } },
  { choice: 'button.cancel', role: 'cancel', data: undefined },
])('lets people pick a card: $choice', async ({ choice, ...result }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const cards = [{ truncatedcardpan: '4242' }, { truncatedcardpan: '4444' }] as CreditCard[];
  const picked = TestBed.inject(CreditCardProvider).presentCreditCardPicker(cards);
  await page.getByRole('button', { name: choice }).click();
  expect(await picked).toEqual(result);
});

it('opens no picker on the page that somebody has gone to while it was downloaded', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const picked = TestBed.inject(CreditCardProvider).presentCreditCardPicker([]);
  // Set after the call has begun, so the picker starts on one URL and finds another when it goes
  // on. It then resolves as cancelled.
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
  expect(await picked).toEqual({ role: 'cancel' });
});
