import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { TrueTicketButtonComponent } from './true-ticket-button.component';

const API = 'https://api.example.test/rest';
const open = vi.fn(() => Promise.resolve());
const report = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
});
afterEach(() => TestBed.inject(HttpTestingController).verify());

function show(inputs: { text?: string; fill?: string } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: SystemBrowserPort, useValue: { open } },
      { provide: rollbar, useValue: { error: report } },
    ],
  });
  const fixture = TestBed.createComponent(TrueTicketButtonComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const host = fixture.nativeElement as HTMLElement;
  const button = host.querySelector('ion-button')!;
  const request = () => TestBed.inject(HttpTestingController).expectOne(`${API}/jwt/external/session`);
  return {
    fixture,
    host,
    button,
    request,
    fail: () => request().flush('', { status: 503, statusText: 'Busy' }),
    isBusy: () => {
      fixture.detectChanges();
      return button.disabled && !!host.querySelector('ion-spinner');
    },
  };
}

it('opens the wallet with the token as it came, after a failure too', () => {
  const { button, request, fail, isBusy } = show();
  button.click();
  fail();
  vi.advanceTimersByTime(499);
  expect(isBusy()).toBe(true);

  vi.advanceTimersByTime(1);
  const call = request();
  expect(call.request).toMatchObject({ method: 'POST', body: null, responseType: 'text' });
  expect(call.request.headers.get('Content-Type')).toBe('text/plain');
  expect(isBusy()).toBe(true);
  call.flush('a.b+c/d==');
  expect(open).toHaveBeenCalledExactlyOnceWith(`${API}/ext/session/cookie?token=a.b+c/d==`);
  expect(isBusy()).toBe(false);
});

it.each([
  { what: 'fails three times', failures: 3 },
  { what: 'hangs', failures: 0 },
])('gives up when the back end $what, and can be tried again', ({ failures }) => {
  const { button, request, fail, isBusy } = show();
  const actions = recordActions();
  button.click();
  for (let count = 0; count < failures; count++) {
    fail();
    vi.advanceTimersByTime(500);
  }
  TestBed.inject(HttpTestingController).match(() => true);
  vi.advanceTimersByTime(30_000);
  expect(isBusy()).toBe(false);
  expect(report).toHaveBeenCalledOnce();
  expect(actions).toEqual([
    AlertActions.create({ options: { message: 'jwt.error.message', buttons: ['OK'] } }),
  ]);

  button.click();
  request().flush('token');
  expect(open).toHaveBeenCalledOnce();
});

it('opens nothing once its page is gone', () => {
  const { fixture, button, request } = show();
  button.click();
  const call = request();
  fixture.destroy();
  expect(call.cancelled).toBe(true);
});

it.each([
  { text: undefined, texts: [] },
  { text: '', texts: [''] },
  { text: '<b>Hier</b>', texts: ['<b>Hier</b>'] },
])('shows the text $text above the button', ({ text, texts }) => {
  const { host } = show({ text });
  expect([...host.querySelectorAll('.text')].map(({ innerHTML }) => innerHTML)).toEqual(texts);
});
