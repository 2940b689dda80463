/*
 * Tests how tickets get their holders and contacts, with the store at work and the alert, modal
 * and loading overlay mocked. A test puts a reservation into the store, sets what the customer
 * picks, calls the service and then compares the recorded actions and the data given to the
 * modals. Where the service waits for an answer, the test keeps the promise, dispatches the answer
 * itself and awaits the promise only afterwards.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { beforeEach, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Permission, PerformanceReservation, SeatReservation } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions as Reservation } from '@app/store/performance-reservation/performance-reservation.actions';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { TicketHoldersService } from './ticket-holders.service';

const performanceId = '12';
const ilva = { id: 1, email: 'ilva@example.test', firstname: 'Ilva', authenticated: true };
const mika = { id: 2, email: 'mika+1@example.test', firstname: 'Mika', lastname: 'W.' };
const seat = (externalId: string, more: Partial<SeatReservation> = {}) =>
  ({ externalId, ...more }) as SeatReservation;
/**
 * The address is what ties a ticket to its holder, while the user record is what fills the contact
 * form.
 */
const holdsMika = { assignedUser: { userEmail: mika.email, user: mika } };

const alert = { inputs: [], onDidDismiss: vi.fn() };
const alerts = { show: vi.fn(() => Promise.resolve(alert)), confirm: vi.fn(() => Promise.resolve(true)) };
/**
 * The two dialogs are told apart by how they report: the contact form through onWillDismiss, the
 * dialog for somebody new through onDidDismiss.
 */
const modal = { present: () => Promise.resolve(), onWillDismiss: vi.fn(), onDidDismiss: vi.fn() };
const modals = { create: vi.fn<(options: { componentProps: object }) => Promise<object>>() };
const loading = { isUp: false, present: vi.fn(), dismiss: vi.fn() };
let holders: TicketHoldersService;
let store: Store;

/**
 * With perTicket set, naming a holder waits for the new reservation and then opens the contact
 * form. Without it, addUser would be dispatched and nothing more.
 */
const reservation = (seats: SeatReservation[]) =>
  ({
    performanceId: 12,
    quotaId: 72,
    seatReservations: List(seats),
    contactForm: { title: '', perTicket: true, optional: true },
  }) as PerformanceReservation;
const state = (...seats: SeatReservation[]) => ({
  selected: reservation(seats),
  alternatives: List<never>(),
});
/**
 * Sets the reservation that a test starts from. It is no answer to addUser, which waits for
 * reserveSuccess or fetchError.
 */
const hold = (...seats: SeatReservation[]) =>
  store.dispatch(
    Reservation.fetchSuccess({
      performanceId,
      performanceReservation: state(...seats),
      checkForAlternatives: false,
    }),
  );
/**
 * The id is a parameter so that a test can also answer for another performance.
 */
const answer = (id: string, ...seats: SeatReservation[]) =>
  store.dispatch(
    Reservation.reserveSuccess({
      performanceId: id,
      performanceReservation: state(...seats),
      checkForAlternatives: false,
      isBookable: false,
    }),
  );

beforeEach(() => {
  // Forgets the recorded calls but not the mocked results, so the ones that tests change are set
  // anew below.
  vi.clearAllMocks();
  loading.present.mockImplementation(() => Promise.resolve(void (loading.isUp = true)));
  loading.dismiss.mockImplementation(() => Promise.resolve(void (loading.isUp = false)));
  modals.create.mockResolvedValue(modal);
  modal.onWillDismiss.mockResolvedValue({ data: undefined });
  const snapshot = {
    paramMap: convertToParamMap({ eventId: 1, performanceId }),
    queryParamMap: convertToParamMap({}),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      TicketHoldersService,
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: AlertService, useValue: alerts },
      { provide: LoadingProvider, useValue: loading },
      { provide: ModalController, useValue: modals },
    ],
  });
  store = TestBed.inject<Store>(Store);
  store.dispatch(AuthActions.persistLogin({ user: ilva }));
  // The chooser offers the friend under the permission's id, 40, and not under the user's own id,
  // 2.
  const permission = { id: 40, permissionState: 'APPROVED', permitter: mika, permittee: ilva } as Permission;
  store.dispatch(PermissionsActions.fetchSuccess({ permissions: [permission] }));
  hold(seat('a'), seat('b'));
  holders = TestBed.inject(TicketHoldersService);
});

/**
 * Sets what the next alert closes with. Without values nobody on the list was picked, which leads
 * to the dialog for somebody new.
 */
const choose = (role: string, values?: string) =>
  alert.onDidDismiss.mockResolvedValue({ role, data: { values } });
const addUser = Reservation.addUser({ performanceId, seatId: 'a', email: mika.email });

it.each([
  { answers: 'the holder is confirmed', then: () => answer(performanceId, seat('a', holdsMika)), asks: 1 },
  { answers: 'the ticket has gone', then: () => answer(performanceId, seat('b')), asks: 0 },
  {
    answers: 'it fails',
    // A failure is matched by its performance alone. It ends the wait, but ticket a still has no
    // holder, so no form follows.
    then: () => store.dispatch(Reservation.fetchError({ performanceId, error: 1 })),
    asks: 0,
  },
])('gives a ticket to a friend, and asks for a contact $asks times when $answers', async ({ then, asks }) => {
  const actions = recordActions();
  choose('choose', '40');
  const done = holders.addUser(seat('a'));
  // The choice arrives asynchronously, so the test must wait for the request before it can answer
  // it.
  await expect.poll(() => actions).toEqual([addUser]);
  expect(loading.isUp).toBe(true);
  // The service does one thing at a time, so this call must not add a form for ticket b to those
  // counted below.
  void holders.addContact(seat('b'));
  // An answer for performance 99 doesn't count, although its ticket a has the right holder, and
  // the loading overlay stays up.
  answer('99', seat('a', holdsMika));
  expect(loading.isUp).toBe(true);

  then();
  await done;
  expect(loading.isUp).toBe(false);
  // The form gets ticket a with its holder, because the service reads it from the store again
  // after the answer instead of using the one passed to addUser.
  expect(modals.create.mock.calls.map(([{ componentProps }]) => componentProps)).toEqual(
    asks ? [expect.objectContaining({ user: mika, seatReservation: seat('a', holdsMika) })] : [],
  );
});

it('gives everybody one ticket', async () => {
  // Replaces the reservation from the set-up, so that the friend already holds ticket b.
  hold(seat('a'), seat('b', holdsMika));
  const actions = recordActions();
  choose('choose', '40');
  await holders.addUser(seat('a'));
  // The full list shows that no addUser went out. Nothing is asked of the back end, so the call
  // can be awaited at once.
  expect(actions).toEqual([showToast('subscription.reservation.alreadyadded', { duration: 4000 })]);
  expect(holders.canAddCurrentUser()).toBe(true);
});

// The rows cover each source of the holder in turn: a bare address, a user, a permitter and the
// customer. The last one closes the dialog without a result, and nothing may be dispatched.
it.each([
  { closes: { email: 'new@example.test', hasPermission: false }, person: { email: 'new@example.test' } },
  { closes: { email: mika.email, user: mika }, person: mika },
  { closes: { email: mika.email, hasPermission: true, permitter: mika }, person: mika },
  { closes: { addCurrentUser: true }, person: ilva },
  { closes: undefined, person: undefined },
])(
  'gives the ticket to whom the dialog for somebody new closes with: $closes',
  async ({ closes, person }) => {
    const actions = recordActions();
    choose('new');
    modal.onDidDismiss.mockResolvedValue({ data: closes });
    const done = holders.addUser(seat('a'));
    if (person) {
      const { email } = person;
      // Only the first action is compared, as the permissions may be fetched right after it.
      await expect.poll(() => actions[0]).toEqual(Reservation.addUser({ performanceId, seatId: 'a', email }));
      // The answer names the holder by address alone, so the user expected in the form can only
      // come from the dialog's result.
      answer(performanceId, seat('a', { assignedUser: { userEmail: email } }));
    }
    await done;
    expect(actions.length > 0).toBe(!!person);
    // The first modal is the dialog for somebody new, and those after it are contact forms.
    const [, ...forms] = modals.create.mock.calls;
    expect(forms.map(([{ componentProps }]) => componentProps)).toEqual(
      person ? [expect.objectContaining({ user: person })] : [],
    );
  },
);

// A contact or a refusal is passed on, and a form closed with neither changes nothing. Contact 9
// already belongs to ticket b, so the last row shows an alert instead of saving it twice.
it.each([
  { data: { model: { id: 3 } }, more: { contact: { id: 3 }, refuse: undefined } },
  { data: { refuse: true }, more: { contact: undefined, refuse: true } },
  { data: { canContinue: false }, more: undefined },
  { data: { model: { id: 9 } }, more: undefined, isTaken: true },
])('keeps the contact that the form closes with: $data', async ({ data, more, isTaken }) => {
  hold(seat('a'), seat('b', { contact: { id: 9 } }));
  const actions = recordActions();
  modal.onWillDismiss.mockResolvedValue({ data });
  await holders.addContact(seat('a'));
  const added = more && Reservation.addContact({ performanceId, seatReservation: seat('a'), ...more });
  expect(actions).toEqual(added ? [added] : []);
  expect(alerts.show).toHaveBeenCalledTimes(isTaken ? 1 : 0);
});

it('offers to ask a friend once more at every third look', async () => {
  const actions = recordActions();
  // The quota comes from the held reservation, as the cart's address has none here.
  const fetch = Reservation.fetch({ performanceId, quotaId: 72 });
  const look = (hasPermission: boolean) => holders.refresh({ userEmail: mika.email, hasPermission });
  await look(false);
  await look(true);
  expect(alerts.confirm).not.toHaveBeenCalled();
  // This is the third look and the friend hasn't agreed, so the customer is asked. It isn't
  // awaited yet, because the request needs its answer first.
  const asked = look(false);
  const request = PermissionsActions.request({ email: mika.email });
  await expect.poll(() => actions.at(-1)).toEqual(request);
  store.dispatch(PermissionsActions.requestError());
  await asked;
  expect(actions).toContainEqual(showToast('friends.remove-friend.error'));
  // The reservation is fetched at each look, even at the one whose request failed.
  expect(actions.filter(({ type }) => type === fetch.type)).toEqual([fetch, fetch, fetch]);
  // These are looks four to six. The sixth is a multiple of three again, but the friend has agreed
  // by now, so the customer isn't asked a second time.
  for (let more = 0; more < 3; more++) await look(true);
  expect(alerts.confirm).toHaveBeenCalledOnce();
});

it('says no more of a friend once the cart has been left', async () => {
  // A child injector gives the service a life of its own, as the cart's page does, with a separate
  // count of looks.
  const cart = createEnvironmentInjector([TicketHoldersService], TestBed.inject(EnvironmentInjector));
  const look = () => cart.get(TicketHoldersService).refresh({ userEmail: mika.email, hasPermission: false });
  for (let time = 0; time < 2; time++) await look();
  // Recording starts after two looks, so their toasts and fetches don't appear and the third
  // look's request comes first.
  const actions = recordActions();
  const asked = look();
  const request = PermissionsActions.request({ email: mika.email });
  await expect.poll(() => actions).toEqual([request]);
  // Ends the service while its request is still open. The look must finish without an answer and
  // dispatch neither a toast nor a fetch.
  cart.destroy();
  await asked;
  expect(actions).toEqual([request]);
});

it('opens no dialogue on the page that somebody has gone to while it was downloaded', async () => {
  // With nobody to choose from, addUser skips the chooser and goes straight to the dialog for
  // somebody new.
  store.dispatch(PermissionsActions.fetchSuccess({ permissions: [] }));
  const naming = holders.addUser(seat('a'));
  // The address changes after addUser has started but before its dialog is created.
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
  await naming;
  expect(modals.create).not.toHaveBeenCalled();
});
