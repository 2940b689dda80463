/*
 * Runs the form in a real browser page and checks which action it dispatches for what is typed,
 * prefilled and known of the user. `open` builds the form with a stubbed device and modal, and
 * returns `send` to press the button and `sent` to read the dispatched actions. No effects are
 * registered here, so a test ends at the action and no request goes out.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { DevicePort } from '@app/core/platform/device.port';
import type { SupportTicket, User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ZendeskActions } from '@app/store/user/zendesk.actions';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { ZendeskSupportFormComponent } from './zendesk-support-form.component';

const mia = { authenticated: true, firstname: 'Mia', lastname: 'Muster', email: 'mia@example.test' };
const request = { subject: 'Tickets', description: 'Missing' };
/**
 * The value is compared as a string, so the order of the keys counts: version and sales channel
 * first, then what the device reports.
 */
const METADATA = {
  id: '2',
  value: JSON.stringify({ appVersion: '2024.12.3.4', saleschannel: 'lk', model: 'Phone 7' }),
};

async function open(user: Partial<User> | undefined, inputs: object) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: {
          ZENDESK: { ADDITIONAL_INFORMATION_TICKET_FIELD_ID: '1', METADATA_TICKET_FIELD_ID: '2' },
        },
      }),
      { provide: ModalController, useValue: { dismiss: vi.fn() } },
      { provide: DevicePort, useValue: { getInfo: () => Promise.resolve({ model: 'Phone 7' }) } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // Signs the user in before the spy is set, so that `sent` doesn't list this action.
  if (user) store.dispatch(AuthActions.persistLogin({ user: user as User }));
  const dispatch = vi.spyOn(store, 'dispatch');
  const fixture = TestBed.createComponent(ZendeskSupportFormComponent);
  // Inputs must be set before the first change detection, because the form copies them into its
  // fields once, in `ngOnInit`.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  host.style = 'position: fixed; inset: 0; display: flex; flex-direction: column';
  const button = page.getByRole('button', { name: /button.send$/ });
  await expect.element(button).toBeVisible();
  return {
    send: () => button.click(),
    // Reads the spy anew at each call, so it can be polled while the form is still collecting
    // device data.
    sent: () => dispatch.mock.calls.map(([action]) => action as unknown as Action & SupportTicket),
  };
}

/**
 * Matches a label that ends in the field's name and the mark of a required field, such as ".email
 * *".
 */
const field = (name: string) => page.getByRole('textbox', { name: new RegExp(`\\.${name} \\*$`) });

describe('ZendeskSupportFormComponent', () => {
  it('sends what a signed-in user writes, with what is known of them and their phone', async () => {
    const { send, sent } = await open(mia, {
      supportFormType: 'report-rating',
      hiddenFields: ['name', 'email', 'subject', 'attachments'],
      prefill: { subject: 'Rating 7', additionalInformation: 'One star' },
    });
    // Four of the five fields are hidden, so only the description is left to fill in.
    expect(page.getByRole('textbox').elements()).toHaveLength(1);

    await send();
    // The description is still empty and required, so this press sends nothing. It mustn't block
    // the next one either.
    expect(sent()).toEqual([]);

    await field('description').fill('Rude');
    await send();
    // Sending awaits the device information, so the action comes some time after the click.
    await waitFor(() => expect(sent()).toHaveLength(1));
    expect(sent()[0]).toEqual(
      ZendeskActions.sendTicket({
        supportFormType: 'report-rating',
        data: {
          request: {
            requester: { name: 'Mia Muster', email: 'mia@example.test' },
            subject: 'Rating 7',
            comment: { body: 'Rude' },
            custom_fields: [{ id: '1', value: 'One star' }, METADATA],
          },
        },
      }),
    );
  });

  // The three ways to a name. A stranger has neither name nor email. A visitor who isn't signed in
  // keeps the known email but is asked for a name. A signed-in user with two empty names is sent
  // with the email as name, since joining them leaves only a space, which is trimmed away.
  it.each([
    { who: 'a stranger', user: undefined, missing: ['name', 'email'], name: 'Ida' },
    { who: 'a visitor', user: { ...mia, authenticated: false }, missing: ['name'], name: 'Ida' },
    {
      who: 'a user without a name',
      user: { ...mia, firstname: '', lastname: '' },
      missing: [],
      name: mia.email,
    },
  ])('asks $who only for $missing', async ({ user, missing, name }) => {
    const { send, sent } = await open(user, { prefill: request });
    // Holds what to type and also what to expect, so fields that aren't typed must have been
    // filled by the form itself.
    const values: Record<string, string> = { name, email: mia.email };
    for (const key of missing) await field(key).fill(values[key]);
    await send();

    await waitFor(() => expect(sent()).toHaveLength(1));
    expect(sent()[0].data.request.requester).toEqual(values);
  });

  it('has the files uploaded that were chosen last', async () => {
    const { send, sent } = await open(mia, { prefill: request });
    const files = page.getByLabelText('file-input.choose-files');
    await files.upload([new File(['a'], 'a.png')]);
    // A second choice replaces the first, so a.png must not turn up below.
    await files.upload([new File(['b'], 'b.png'), new File(['c'], 'c.png')]);
    await send();
    await waitFor(() => expect(sent()).toHaveLength(1));

    const [{ type, ...payload }] = sent();
    const { ticket, attachments } = payload as unknown as { ticket: SupportTicket; attachments: File[] };
    expect(type).toBe(ZendeskActions.uploadAttachmentsAndCreateTicket.type);
    expect(attachments.map(({ name }) => name)).toEqual(['b.png', 'c.png']);
    // There is no additional information in this prefill, so its field is left out rather than
    // sent empty.
    expect(ticket.data.request.custom_fields).toEqual([METADATA]);
  });
});
