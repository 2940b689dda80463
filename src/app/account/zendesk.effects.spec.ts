/*
 * Drives the effects through a real store with a fake HTTP backend. A test dispatches an action,
 * answers the calls one by one, and then looks at the recorded actions and at the loading overlay.
 * The overlay is a stub whose `dismiss` resolves a moment later, so what follows a success has to
 * be polled for, while a failure can be checked at once.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { SupportTicket, SupportTicketData } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { ZendeskActions } from '@app/store/user/zendesk.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { ZendeskEffects } from './zendesk.effects';

/**
 * The address that results when the placeholder in the test configuration is replaced with
 * "house".
 */
const DESK = 'https://house.desk.example.test/api/v2';
const ticket: SupportTicket = {
  supportFormType: 'general-request',
  data: {
    request: {
      requester: { name: 'Mia', email: 'mia@example.test' },
      subject: 'Tickets',
      comment: { body: 'Where are they?' },
      custom_fields: [],
    },
  },
};

/**
 * The content equals the name, so an upload can be checked for carrying the right bytes under the
 * right name.
 */
const file = (name: string) => new File([name], name);
/**
 * Has a name like any other file, but reading its content fails.
 */
const goneFile = (name: string) =>
  Object.assign(file(name), { arrayBuffer: () => Promise.reject(new Error('NotReadableError')) });

describe('requests to the support desk', () => {
  const loading = { present: vi.fn(), dismiss: vi.fn(() => Promise.resolve()) };
  let store: Store;
  let desk: HttpTestingController;
  let actions: Action[];

  beforeEach(() => {
    // Clears the recorded calls only; `dismiss` keeps its resolved promise, which the success path
    // waits for.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            services: { supportDeskUrl: 'https://<subdomain>.desk.example.test' },
            ZENDESK: { SUBDOMAIN: 'house' },
          },
          effects: [ZendeskEffects],
        }),
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    store = TestBed.inject<Store>(Store);
    desk = TestBed.inject(HttpTestingController);
    actions = [];
    // Records the actions that the effects emit as well as those that a test dispatches.
    TestBed.inject<Actions<Action>>(Actions).subscribe((action) => actions.push(action));
  });

  // Waits for a call, since files are read asynchronously before each upload. `match` also takes
  // the call off the open list, so none is returned twice.
  const nextCall = () =>
    waitUntil(() => {
      const [call] = desk.match(() => true);
      return call;
    });
  const alerts = () =>
    actions.filter(({ type }) => type === AlertActions.create.type) as ReturnType<
      typeof AlertActions.create
    >[];

  it('closes the form once a request is out, and sends it once', async () => {
    store.dispatch(ZendeskActions.sendTicket(ticket));
    // Comes while the first request is still open and is ignored; `expectOne` would fail if it had
    // caused a second call.
    store.dispatch(ZendeskActions.sendTicket(ticket));
    expect(loading.dismiss).not.toHaveBeenCalled();
    const call = desk.expectOne(`${DESK}/requests.json`);
    expect(JSON.parse(call.request.body as string)).toEqual(ticket.data);
    // An empty answer counts as success, as the content isn't looked at.
    call.flush('');

    await expect
      .poll(() => actions.slice(-2))
      .toEqual([
        ModalActions.dismiss({ success: true }),
        ToastActions.create({
          options: { message: 'support-form.general-request.success', duration: 2000, position: 'top' },
        }),
      ]);
    expect(loading.dismiss).toHaveBeenCalledOnce();
  });

  it('leaves the form open when the desk refuses, and sends the next attempt', () => {
    // Status 500 is a refusal, and 0 is what Angular reports when no answer arrives. The second
    // round also proves that a failure leaves the effect ready for the next request.
    for (const status of [500, 0]) {
      store.dispatch(ZendeskActions.sendTicket(ticket));
      desk.expectOne(`${DESK}/requests.json`).flush('', { status, statusText: 'failed' });
    }
    expect(alerts().map(({ options }) => options.message)).toEqual([
      'support-form.general-request.error',
      'support-form.general-request.error',
    ]);
    expect(actions.some(({ type }) => type === ModalActions.dismiss.type)).toBe(false);
    expect(loading.dismiss).toHaveBeenCalledTimes(2);
  });

  // A refused file is skipped and the rest go on, while an unreadable one ends the uploads: c.png
  // is never tried after b.png and is named as missing with it. The last case shows that the
  // request goes out even when no file was accepted.
  it.each([
    {
      what: 'all files',
      attachments: [file('a+b.png'), file('c.png')],
      uploads: ['a+b.png', 'c.png'],
      missing: undefined,
    },
    {
      what: 'no file that the desk refuses',
      attachments: [file('a.png'), file('refused.exe'), file('c.png')],
      uploads: ['a.png', 'c.png'],
      missing: 'refused.exe',
    },
    {
      what: 'no file from the first that is unreadable',
      attachments: [file('a.png'), goneFile('b.png'), file('c.png')],
      uploads: ['a.png'],
      missing: 'b.png, c.png',
    },
    { what: 'an empty list', attachments: [file('refused.exe')], uploads: [], missing: 'refused.exe' },
  ])('sends along $what, and names the others', async ({ attachments, uploads, missing }) => {
    store.dispatch(ZendeskActions.uploadAttachmentsAndCreateTicket({ ticket, attachments }));
    // Ignored, because the first round is still running; `verify` at the end finds no calls from
    // it.
    store.dispatch(ZendeskActions.uploadAttachmentsAndCreateTicket({ ticket, attachments }));

    let call = await nextCall();
    // Answers uploads until the first call to another address, which is the request itself.
    for (; call.request.url === `${DESK}/uploads.json`; call = await nextCall()) {
      // A plus sign in a query reads as a space, so "a+b.png" comes back intact only if it was
      // encoded.
      const name = new URL(call.request.urlWithParams).searchParams.get('filename')!;
      expect(new TextDecoder().decode(call.request.body as ArrayBuffer)).toBe(name);
      if (name === 'refused.exe') call.flush(null, { status: 422, statusText: 'refused' });
      else call.flush({ upload: { token: name } });
    }
    const { request } = JSON.parse(call.request.body as string) as SupportTicketData;
    expect(request.comment).toEqual({ body: 'Where are they?', uploads });
    // Nothing is said about missing files yet, because the request could still fail.
    expect(alerts()).toEqual([]);
    expect(loading.dismiss).not.toHaveBeenCalled();

    call.flush('');
    const successes = () => actions.filter(({ type }) => type === ZendeskActions.sendTicketSuccess.type);
    await expect.poll(successes).toHaveLength(1);
    // The names come in one alert, and a request with all its files brings none.
    expect(alerts().map(({ options }) => options.subHeader)).toEqual(missing ? [missing] : []);
    expect(loading.dismiss).toHaveBeenCalledOnce();
    desk.verify();
  });
});
