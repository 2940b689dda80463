/*
 * Checks how `ErrorProvider` turns codes, failed calls and other values into text, and what it
 * reports and shows on the way. Translations are real but few, so that each step of the fallback
 * can be told by its text. Reporting and Ionic's alert controller are mocks shared by the tests,
 * while the alert service between them and the provider is the real one. The last test works on
 * the actual page, because ripples are measured and drawn there.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ErrorContext } from '@app/core/records';
import { GetErrorMessagePipe } from '@app/shared/pipes/get-error-message.pipe';
import { provideTestConfig } from '@testing/saleschannel-config';
import { ErrorProvider } from './error.provider';
import { rollbar } from './rollbar';

/**
 * Gaps matter here: `OOPS` is nowhere, `NOTFOUND` is only in the generic part, and the seat plan
 * has its fallback in small letters, `unknown`, while the generic one is `UNKNOWN`. Adding a text
 * may send a case down another path.
 */
const TEXTS = {
  generic: { error: { message: 'An error', NOTFOUND: 'Not found', UNKNOWN: 'Unknown' } },
  seatplan: { error: { NOTENOUGHSEATS: 'Too few seats', unknown: 'No seat plan' } },
  auth: { login: { error: { 401: 'Error 401: wrong password for {{appName}}' } } },
};

/**
 * The status is the same throughout, as the wording depends on the body alone.
 */
const failedCall = (error: unknown) => new HttpErrorResponse({ status: 400, error });

describe('ErrorProvider', () => {
  const reporting = { info: vi.fn() };
  const alerts = { create: vi.fn(() => Promise.resolve({ present: () => Promise.resolve() })) };
  let errorProvider: ErrorProvider;

  beforeEach(() => {
    // Forgets the calls of the previous test but keeps the implementations, so `alerts.create`
    // still resolves to something that can be presented.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provideTestConfig({ AppName: 'Lakmora' }),
        { provide: rollbar, useValue: reporting },
        { provide: AlertController, useValue: alerts },
      ],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', TEXTS);
    translate.use('en');
    // Comes last, since testing providers must be configured before the first injection, and the
    // provider reads the app's name as it is created.
    errorProvider = TestBed.inject(ErrorProvider);
  });

  const { GENERIC, SEATPLAN, LOGIN } = ErrorContext;

  // A single code is looked up in its context, then in the generic part; after that come the back
  // end's own words and last the general message. With several codes, the label is ignored: `OOPS`
  // tries `seatplan.error.OOPS`, then `seatplan.error.UNKNOWN`, and ends at
  // `seatplan.error.unknown`. Each of these texts is followed by a space, hence the one at the
  // end. The code 401 guards the test for a missing key, which must compare the whole text and not
  // search it for the code.
  it.each([
    { what: 'a code', error: 'NOTENOUGHSEATS', context: SEATPLAN, text: 'Too few seats' },
    {
      what: 'a code that its own text repeats',
      error: '401',
      context: LOGIN,
      text: 'Error 401: wrong password for Lakmora',
    },
    { what: 'a shared code', error: 'NOTFOUND', context: SEATPLAN, text: 'Not found' },
    { what: 'an unheard-of code', error: 'OOPS', context: SEATPLAN, text: 'An error' },
    {
      what: 'a failed call',
      error: failedCall({ errorStatusLabel: 'NOTFOUND', errorClientDefaultMessage: 'Gone' }),
      context: SEATPLAN,
      text: 'Not found',
    },
    {
      what: 'a failed call whose answer is not read',
      error: failedCall('{"errorStatusLabel":"NOTFOUND"}'),
      context: SEATPLAN,
      text: 'Not found',
    },
    { what: 'an answer of a proxy', error: failedCall('<h1>502</h1>'), context: SEATPLAN, text: 'An error' },
    {
      what: "a failed call in the back end's own words",
      error: failedCall({ errorStatusLabel: 'OOPS', errorClientDefaultMessage: 'Gone' }),
      context: SEATPLAN,
      text: 'Gone',
    },
    {
      what: 'several codes',
      error: failedCall({ attachedObject: { NOTENOUGHSEATS: [], OOPS: [] }, errorStatusLabel: 'NOTFOUND' }),
      context: SEATPLAN,
      text: 'Too few seats No seat plan ',
    },
    {
      what: 'several codes without a context',
      error: failedCall({ attachedObject: { NOTFOUND: [], OOPS: [] } }),
      context: GENERIC,
      text: 'Not found Unknown ',
    },
    {
      what: 'a lost connection',
      error: failedCall(new ProgressEvent('error')),
      context: GENERIC,
      text: 'An error',
    },
    { what: 'nothing at all', error: undefined, context: GENERIC, text: 'An error' },
  ])('puts $what into words and reports it', ({ error, context, text }) => {
    expect(errorProvider.getErrorMessage(error, context)).toBe(text);
    // The report carries the finished text along with the error as it came in, not the answer read
    // from it.
    expect(reporting.info).toHaveBeenCalledExactlyOnceWith(text, error);
  });

  it('reports from a template only when asked to', () => {
    // Built by hand, the pipe needs an injection context, outside of which `inject` throws.
    const pipe = TestBed.runInInjectionContext(() => new GetErrorMessagePipe());
    expect(pipe.transform('NOTENOUGHSEATS', { context: SEATPLAN })).toBe('Too few seats');
    // The order counts: the mock is not cleared in between, so the single call expected at the end
    // must stem from the second `transform`.
    expect(reporting.info).not.toHaveBeenCalled();
    pipe.transform('NOTENOUGHSEATS', { skipRollbar: false });
    expect(reporting.info).toHaveBeenCalledOnce();
  });

  // The first two rows differ only in the context. Without one, the string is translated as a key;
  // with one, it is appended as a code, which gives `seatplan.error.seatplan.error.NOTENOUGHSEATS`
  // and falls through to the general message. In the third, the empty `attachedObject` is dropped,
  // or it would yield an empty text instead of the label's.
  it.each([
    { error: 'seatplan.error.NOTENOUGHSEATS', context: undefined, subHeader: 'Too few seats' },
    { error: 'seatplan.error.NOTENOUGHSEATS', context: SEATPLAN, subHeader: 'An error' },
    {
      error: failedCall({ attachedObject: {}, errorStatusLabel: 'NOTFOUND' }),
      context: SEATPLAN,
      subHeader: 'Not found',
    },
  ])('alerts with "$subHeader"', async ({ error, context, subHeader }) => {
    await errorProvider.presentErrorAlert(error, context);
    expect(alerts.create).toHaveBeenCalledExactlyOnceWith({ subHeader, buttons: ['OK'] });
  });

  it('ripples only where it was last asked to', () => {
    const boxes = document.createElement('div');
    boxes.innerHTML = '<p id="terms" style="width: 40px; height: 20px">x</p><p id="privacy">x</p>';
    // Elements outside the document would not be found by the selector and would measure 0 by 0.
    document.body.append(boxes);

    errorProvider.startRippleAnimation('#privacy');
    errorProvider.startRippleAnimation('#terms');
    const ripples = document.querySelectorAll<HTMLElement>('.ripple.rippleEffect');
    // The ripple from `#privacy` has to be gone, as each start first removes those already on the
    // page.
    expect(ripples).toHaveLength(1);
    expect(ripples[0]).toBe(boxes.querySelector('#terms')?.firstChild);
    // The longer side sets both measures, so a box of 40 by 20 pixels gets a ripple of 40 by 40.
    expect(ripples[0].style).toMatchObject({ width: '40px', height: '40px' });
    boxes.remove();
  });
});
