/*
 * Exercises the provider's code calls against a faked back end, without a page. One table lets
 * three of them go unanswered under fake timers and checks that the caller, the user and the
 * loading overlay are all released; the other test reads the exact request for a code from
 * elsewhere.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { provideTestApp } from '@testing/app';
import { SpecialCodeProvider } from './special-code.provider';

it.each<{ call: string; ask: (provider: SpecialCodeProvider) => Observable<unknown> }>([
  { call: 'validation', ask: (provider) => provider.validateCode$('A') },
  { call: 'promotion', ask: (provider) => provider.redeemPromotionCode$('A') },
  { call: 'credit', ask: (provider) => provider.redeemCreditCode$('A') },
])('gives the screen back when a $call gets no answer', ({ ask }) => {
  vi.useFakeTimers();
  const [presentErrorAlert, present, dismiss, ended] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: ErrorProvider, useValue: { presentErrorAlert } },
      { provide: LoadingProvider, useValue: { present, dismiss } },
    ],
  });
  ask(TestBed.inject(SpecialCodeProvider)).subscribe({ complete: ended });
  // Nothing is flushed, so only the app's own time limit can end the call: not yet at 29 s, but by
  // 45 s (29 + 16) in all.
  vi.advanceTimersByTime(29_000);
  expect(ended).not.toHaveBeenCalled();

  // A credit may have come all the same, and is looked for.
  vi.advanceTimersByTime(16_000);
  expect(ended).toHaveBeenCalledOnce();
  expect(presentErrorAlert).toHaveBeenCalledOnce();
  // Counted against the presents, because a row may open several overlays or none; one left open
  // would keep the screen.
  expect(dismiss).toHaveBeenCalledTimes(present.mock.calls.length);
});

it('reports a code from elsewhere, whatever the back end answers', () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const answered = vi.fn();
  TestBed.inject(SpecialCodeProvider).validateCodeExternal$('SECRET', 901).subscribe(answered);

  const call = TestBed.inject(HttpTestingController).expectOne({ method: 'POST' });
  expect(call.request.url).toMatch(/\/specialcode\/external$/);
  // The caller hands over just the code and the event; the provider adds the channel.
  expect(call.request.body).toEqual({ secretCode: 'SECRET', currentSalesChannelKey: 'lk', eventId: 901 });
  call.flush('');
  expect(answered).toHaveBeenCalledOnce();
});
