/*
 * Drives the personal information form in a browser, with a store, a mocked back end and a stubbed
 * modal controller. `open` signs a user in, passes the inputs and returns what the tests watch:
 * the recorded actions, the HTTP requests and the calls of `dismiss`. The list of effects is
 * empty, so the profile test dispatches the answers to `updateProfile` itself, whereas requests
 * about contacts are answered through the HTTP mock.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { SeatReservation } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PersonalInformationFormPage } from './personal-information-form.page';

const user = { id: 1, email: 'anna@example.test', phone: '0123', firstname: 'Anna' };

/**
 * Apart from `optional`, each entry of the second argument becomes an input of the page under its
 * own name, so `{ performanceId: '12' }` sets `performanceId`.
 */
async function open(form: string, { optional = false, ...ticket }: Record<string, unknown> = {}) {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ effects: [] }),
      provideIonicAngular({ animated: false }),
      { provide: ModalController, useValue: { dismiss } },
      { provide: LoadingProvider, useValue: { present: vi.fn(), dismiss: vi.fn() } },
    ],
  });
  const store = TestBed.inject(Store);
  store.dispatch(AuthActions.persistLogin({ user }));
  // Recording starts after the login, so that `persistLogin` isn't in the list and a test can
  // expect it to be empty.
  const actions = recordActions();
  const backend = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(PersonalInformationFormPage);
  // The mere presence of the key turns the form into one about a ticket; without it the page takes
  // the way of the customer's profile.
  const perTicket = 'seatReservation' in ticket;
  // Has to come before the first change detection, because `ngOnInit` reads this required input
  // and would throw without it.
  fixture.componentRef.setInput('contactForm', { title: 'your details', form, perTicket, optional });
  for (const [name, value] of Object.entries(ticket)) fixture.componentRef.setInput(name, value);
  const host = fixture.nativeElement as HTMLElement;
  // `ion-content` takes its height from its container, and outside a modal nothing else gives the
  // host one.
  Object.assign(host.style, { display: 'flex', flexDirection: 'column', height: '100vh' });
  document.body.append(host);
  await fixture.whenStable();
  return { store, actions, backend, dismiss };
}

it('closes once the completed profile is saved, and stays open after a failure', async () => {
  const { store, actions, dismiss } = await open(`[
    { "key": "phone", "type": "input", "props": { "label": "Phone", "required": true } },
    { "key": "birthplace", "type": "input", "props": { "label": "Birthplace", "required": true } }
  ]`);
  const send = page.getByRole('button', { name: 'contact.buttons.send' });
  await expect.element(page.getByLabelText('Phone')).toHaveValue('0123');
  await send.click();
  // The phone number came from the profile, but the required birthplace is still empty, so the
  // click must not send anything.
  expect(actions).toEqual([]);

  await page.getByLabelText('Birthplace').fill('Graz');
  await send.click();
  const complete = { phone: '0123', birthplace: 'Graz', email: 'anna@example.test' };
  await expect.element(page.getByLabelText('loading.labels.wait')).toBeVisible();
  // Submits the form directly, as the loading overlay now lies above the button. The update is
  // still pending, and `save` has to drop this second attempt.
  document.querySelector('form')!.requestSubmit();
  expect(actions, 'one request, however often it is sent').toEqual([
    ProfileActions.updateProfile({ user: complete, unchanged: ['email'] }),
  ]);

  // The error answers the pending request. The success after it therefore belongs to no request of
  // this form, and must not close it.
  store.dispatch(ProfileActions.updateProfileError());
  store.dispatch(ProfileActions.updateProfileSuccess({ user }));
  expect(dismiss).not.toHaveBeenCalled();

  await send.click();
  store.dispatch(ProfileActions.updateProfileSuccess({ user }));
  await expect.poll(() => dismiss.mock.calls).toEqual([[{ canContinue: true, refuse: false }]]);
  // Empties the recorded array in place, so that the next expectation sees only what follows.
  actions.length = 0;
  // The stubbed `dismiss` leaves the form in the document, just as a closing modal does for a
  // moment. Only `isClosing` can stop this submit, since the update itself has ended.
  document.querySelector('form')!.requestSubmit();
  expect(actions, 'nothing is sent while the form slides away').toEqual([]);
  expect(dismiss).toHaveBeenCalledOnce();
});

// An empty list is readable and still gives a form, which can be refused. `<html>` can't be read
// as fields, so no form appears and closing doesn't count as a refusal.
it.each([
  { form: '[]', optional: true, button: 'contact.buttons.refuse', refuse: true },
  { form: '<html>', optional: true, button: 'button.close', refuse: false },
])('closes with "$button"', async ({ form, optional, button, refuse }) => {
  const { dismiss } = await open(form, { optional });
  expect(document.querySelectorAll('form')).toHaveLength(form === '[]' ? 1 : 0);
  await page.getByRole('button', { name: button }).click();
  expect(dismiss).toHaveBeenCalledExactlyOnceWith({ canContinue: false, refuse });
});

describe('about a ticket', () => {
  // The `id` is never displayed, yet it has to survive into the saved contact, as it decides
  // between changing and creating.
  const FORM = `[
    { "key": "id", "hide": true },
    { "key": "firstname", "type": "input", "templateOptions": { "label": "First name", "required": true } }
  ]`;
  const PATH = 'https://api.example.test/rest/v1/shop/contacts';
  const REFUSED = { status: 400, statusText: 'refused' };
  const seat = (externalId: string, more = {}) => ({ externalId, ...more }) as SeatReservation;
  const contacts = [
    { id: 1, firstname: 'Runa', userId: 7 },
    { id: 2, firstname: 'Tamo' },
    { id: 3, firstname: 'Jorinde' },
    { id: 4, firstname: 'Elin' },
  ];
  /** The first contact comes as a member, the second with another ticket, and the third with this one. */
  const seatReservation = seat('a', { contact: contacts[2] });
  // Runa is taken because her `userId` 7 is assigned to ticket c, and Tamo because ticket b isn't
  // the one being edited. Jorinde stays free, as ticket a is, and so does Elin, who has no ticket.
  const seatReservations = [
    seatReservation,
    seat('b', { contact: contacts[1] }),
    seat('c', { assignedUser: { userEmail: 'runa@example.test', user: { id: 7 } } }),
  ];
  const field = page.getByLabelText('First name');
  const send = page.getByRole('button', { name: 'contact.buttons.send' });
  const text = (name: string) => `cart-configuration.user.popup.${name}`;
  const inAlert = (name: string) => page.getByRole('button', { name: text(name) });

  it('offers the saved contacts that are free, and deletes and changes them', async () => {
    const ticket = { performanceId: '12', seatReservation, seatReservations };
    const { actions, backend, dismiss } = await open(FORM, ticket);
    backend.expectOne(PATH).flush({ items: contacts });
    await expect.element(page.getByRole('radio')).toHaveLength(2);

    // Nobody is marked yet, so there is a message but no request. `splice(0)` returns the recorded
    // actions and clears them for the next step.
    await inAlert('delete').click();
    expect(actions.splice(0)).toEqual([showToast(text('notSelected'), { duration: 4000 })]);
    await page.getByRole('radio', { name: 'Elin' }).click();
    await inAlert('delete').click();
    backend.expectOne(`${PATH}/4`).flush(null, REFUSED);
    // After a refused deletion the contacts are fetched again. Elin is still among them, so the
    // deletion counts as failed.
    backend.expectOne(PATH).flush({ items: contacts });
    await expect.poll(() => actions.splice(0)).toEqual([showToast(text('notRemovable'), { duration: 4000 })]);
    // `expectOne` below fails if the second click sends a request too.
    for (let twice = 0; twice < 2; twice++) await inAlert('delete').click();
    // Must have no effect while the deletion is running: the alert stays open, and Jorinde can
    // still be chosen in it afterwards.
    await inAlert('choose').click();
    // The contact is gone, though the answer gets lost.
    backend.expectOne(`${PATH}/4`).error(new ProgressEvent('error'));
    backend.expectOne(PATH).flush({ items: contacts.slice(0, 3) });
    const removed = PerformanceReservationActions.removeContact({ performanceId: '12', contactId: 4 });
    await expect.poll(() => actions.splice(0)).toEqual([removed]);

    await page.getByRole('radio', { name: 'Jorinde' }).click();
    await inAlert('choose').click();
    await field.fill('Jo');
    await send.click();
    // After the refusal the typed name must still be there, and sending must work again.
    backend.expectOne({ method: 'PUT', url: `${PATH}/3` }).flush(null, REFUSED);
    await page.getByRole('button', { name: 'OK' }).click();
    await expect.element(field).toHaveValue('Jo');
    await send.click();
    const model = { id: 3, firstname: 'Jo' };
    const saving = backend.expectOne({ method: 'PUT', url: `${PATH}/3` });
    expect(saving.request.body).toEqual(model);
    saving.flush(model);
    // The page hands over the contact from the back end's answer, with `canContinue` still false.
    await expect.poll(() => dismiss.mock.calls).toEqual([[{ canContinue: false, refuse: false, model }]]);
  });

  // The list of contacts fails to load, so the form relies on the given user alone. With no saved
  // contact there is no `id`, hence a POST, which carries the user's 8 as `userId`.
  it('keeps the name of a member, also without the saved contacts', async () => {
    const { backend } = await open(FORM, { seatReservation, user: { id: 8, firstname: 'Mika' } });
    backend.expectOne(PATH).flush(null, REFUSED);
    await expect.element(page.getByLabelText('First name ¹')).toHaveAttribute('readonly');
    await expect.element(page.getByText('contact.user.info')).toBeVisible();
    await send.click();
    expect(backend.expectOne({ method: 'POST', url: PATH }).request.body).toEqual({
      firstname: 'Mika',
      userId: 8,
    });
  });
});
