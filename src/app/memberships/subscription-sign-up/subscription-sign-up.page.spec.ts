/*
 * Drives the sign-up page in a real browser, with HTTP answered by hand and with navigation,
 * dialogs, document capture and the student check mocked. A test usually calls `open`, which
 * mounts the page and answers its first question about membership 11, then taps buttons and
 * flushes the requests that follow. Outcomes are read from the recorded store actions, the mocks'
 * calls and the text on the page. The mocks are shared by the tests and their calls are cleared
 * before each one, while `backend` is replaced by `open`, so the request helpers work only after
 * it.
 */
import { Location } from '@angular/common';
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ObtainedUser } from '@app/checkout/obtain-other-user/obtain-other-user.component';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { Question } from '@app/core/overlays/alert.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type {
  StudentVerificationFrame,
  VerificationState,
} from '@app/core/platform/student-verification.port';
import { StudentVerificationPort } from '@app/core/platform/student-verification.port';
import type {
  EventItem,
  IdDocument,
  IdDocumentType,
  SubscriptionMembershipState,
  SubscriptionSignUpState,
  UserSubscription,
  VerificationMode,
} from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { nextTask } from '@app/core/streams';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { leavePage } from '@testing/page-life';
import { waitFor, waitUntil } from '@testing/wait';
import { IdDocumentProvider } from '../id-document.provider';
import { SubscriptionSignUpPage } from './subscription-sign-up.page';

/**
 * The page compares e-mail addresses to tell whether the customer signs up in person, so ME and
 * FRIEND need different ones.
 */
const ME = { id: 9, email: 'ilva@example.test', firstname: 'Ilva', authenticated: true };
const FRIEND = { id: 10, email: 'lotte@example.test', firstname: 'Lotte' };
/**
 * With a single known proof the page selects it by itself, so tests can tap the sign-up button
 * without choosing anything first.
 */
const u27: UserSubscription = {
  id: 11,
  label: 'U27',
  subscriptionState: 'ACTIVE',
  validIDDocuments: [{ id: 2, name: 'Identity card', verificationMode: 'PICTURE' }],
};
/**
 * Navigation state of somebody who came from a performance. Its three ids should come back in
 * `QuotaActions.select` when a member leaves the page.
 */
const booking = { eventId: 918, performanceId: '91801', quotaId: 73, allRequiredSubscriptionsActive: true };
const SIGN_UP = 'ion-button:has(ion-icon[name=arrow-forward])';
const idDocs = [{ documentTypeId: 2, key: 'IDFRONT', base64Image: '/9j/' }];

describe('SubscriptionSignUpPage', () => {
  const leavePages = vi.fn<(count: number) => Promise<boolean>>(() => Promise.resolve(true));
  const navigateForward = vi.fn<(...args: unknown[]) => Promise<boolean>>(() => Promise.resolve(true));
  const ask = vi.fn(() => Promise.resolve('cancel'));
  // Has no default answer, so a call yields undefined, which is no consent. A test that wants a
  // request repeated has to queue `true` first.
  const confirm = vi.fn<(question: Question) => Promise<boolean>>();
  const createIDDocuments = vi.fn<(type: IdDocumentType) => Promise<IdDocument[]>>(() =>
    Promise.resolve(idDocs),
  );
  // Set once the student check subscribes to the frame. Calling it plays the part of the frame
  // reporting its progress.
  let tellFrame: ((state: VerificationState) => void) | undefined;
  const frame: StudentVerificationFrame = {
    setViewModel: () => undefined,
    on: (_, listener) => (tellFrame = listener),
  };
  // By default a dialog closes without data, so nobody is named and no form is filled in.
  const onDidDismiss = vi.fn<() => Promise<{ data?: ObtainedUser }>>(() => Promise.resolve({}));
  const modal = { present: () => Promise.resolve(), onDidDismiss };
  const load = () => Promise.resolve({ loadInlineIframe: () => frame });
  let backend: HttpTestingController;

  // Clears the recorded calls but keeps the default implementations given above, which later tests
  // still need.
  beforeEach(() => vi.clearAllMocks());

  /** Without an `answer` the first question fails. */
  async function open(state: SubscriptionSignUpState = {}, answer: Partial<UserSubscription> | null = {}) {
    // The page has no `subscriptionId` input here, so it falls back on this route parameter and
    // turns '11' into the number 11.
    const snapshot = { paramMap: convertToParamMap({ subscriptionId: '11' }) };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ state: { auth: { user: ME, userInitialized: true } } }),
        provideIonicAngular({ animated: false }),
        provideRouter([]),
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: Location, useValue: { getState: () => state } },
        { provide: RouterService, useValue: { leavePages } },
        { provide: NavController, useValue: { navigateForward } },
        { provide: AlertService, useValue: { ask, confirm } },
        { provide: IdDocumentProvider, useValue: { createIDDocuments } },
        { provide: ModalController, useValue: { create: () => Promise.resolve(modal) } },
        { provide: StudentVerificationPort, useValue: { load, getAddress: () => '' } },
      ],
    });
    backend = TestBed.inject(HttpTestingController);
    // Recording starts before the page exists, so that what it dispatches while starting up is
    // caught too.
    const actions = recordActions();
    const fixture = TestBed.createComponent(SubscriptionSignUpPage);
    // The helpers search the whole document, and a tap needs an attached element.
    document.body.append(fixture.nativeElement as HTMLElement);
    await fixture.whenStable();
    // No Ionic outlet runs the life cycle here, so the hook is called by hand. It needs the
    // rendered swiper, hence the wait before it, and it sends the first question.
    fixture.componentInstance.ionViewDidEnter();
    // The fields of `answer` replace those of `u27` one by one. An explicit `validIDDocuments:
    // undefined` therefore takes the proofs away, and null is sent as an empty body.
    backend.expectOne(({ url }) => url.endsWith('/subscriptions/11')).flush(answer && { ...u27, ...answer });
    await fixture.whenStable();
    return { fixture, actions };
  }

  async function tapSignUp(): Promise<void> {
    const button = await waitUntil(() => document.querySelector<HTMLElement>(SIGN_UP));
    button.click();
  }
  async function tapOthers(): Promise<void> {
    const button = page.getByText('subscription.signup.state.ACTIVE.addmore.cta.yes');
    (await waitFor(() => button.element() as HTMLElement)).click();
  }
  // `expectOne` throws while no request matches, hence the retries. It also throws when two match,
  // so a duplicate can't slip through, and it takes the match off the open list, so a later call
  // finds the next one.
  const request = () => waitFor(() => backend.expectOne(({ method }) => method === 'POST'));
  const accept = async () =>
    (await request()).flush({ ...u27, subscriptionMembership: { subscriptionState: 'PENDING' } });
  // A refusal is a 400 with a label. The same kind of label with a 500 counts as an accident
  // instead, as a test below shows.
  const refuse = async (errorStatusLabel: string) =>
    (await request()).flush({ errorStatusLabel }, { status: 400, statusText: 'Bad Request' });
  // Questions about a membership carry the person in the query, which tells the customer's from
  // the friend's although both go to the same membership.
  const look = (person: { id: number }) =>
    waitFor(() => backend.expectOne(({ params }) => params.get('userId') === String(person.id)));
  const types = (actions: Action[]) => actions.map(({ type }) => type);

  it('sends one request, however often the button is tapped', async () => {
    await open();
    await tapSignUp();
    // The first request is still unanswered, so `isLoading` is set and `whileBusy` drops this
    // second tap.
    await tapSignUp();
    const { request: sent } = await request();
    expect(sent.body).toEqual({ subscriptionId: 11, idDocs, channelKey: 'lk', userId: ME.id });
    expect(sent.timeout, 'photos take their time').toBeGreaterThan(ANSWER_TIMEOUT_MS);
    expect(createIDDocuments).toHaveBeenCalledOnce();
  });

  it('offers no proof that the app does not know', async () => {
    // VOICE is no key of `VerificationMode`, so `follow` filters it out. Of two proofs one
    // remains, which is then selected without a choice by the user.
    const voice = { id: 3, name: 'Voice', verificationMode: 'VOICE' as VerificationMode };
    await open({}, { validIDDocuments: [voice, ...u27.validIDDocuments!] });
    await tapSignUp();
    await request();
    expect(createIDDocuments).toHaveBeenCalledExactlyOnceWith(u27.validIDDocuments![0]);
  });

  it.each([
    { answer: 'how it stands', respond: () => accept() },
    { answer: 'nothing', respond: async () => (await request()).flush(null) },
  ])('follows a request that is answered with $answer, also after it has gone', async ({ respond }) => {
    const { fixture, actions } = await open();
    await tapSignUp();
    await respond();
    // Both answers must lead to the same state: for null, `keep` builds a pending membership from
    // the subscription that the page knows already.
    const pair = { subscriptionId: 11, userId: ME.id };
    await expect.poll(() => actions).toContainEqual(SubscriptionActions.startPolling(pair));
    await expect.element(page.getByText('subscription.signup.state.PENDING.subtitle')).toBeInTheDocument();

    // Polling belongs to the store and outlives the page. Only going back to the first slide,
    // through `leaveRequest`, stops it.
    fixture.destroy();
    expect(types(actions)).not.toContain(SubscriptionActions.stopPolling.type);
  });

  it('goes on following a request after another page has followed its own', async () => {
    const { fixture, actions } = await open();
    await tapSignUp();
    await accept();
    // The second slide must be reached first: on the first one, entering the page again would ask
    // the back end instead of resuming the polling.
    await expect
      .element(page.getByRole('heading', { name: 'subscription.signup.state.PENDING.subtitle' }))
      .toBeInTheDocument();

    // Serves as the expected action and, since it carries both ids, as the argument of
    // `stopPolling` further down, whose creator sets its own type over this one.
    const start = SubscriptionActions.startPolling({ subscriptionId: 11, userId: ME.id });
    const store = TestBed.inject(Store);
    const other = { subscriptionId: 12, userId: ME.id };
    store.dispatch(SubscriptionActions.startPolling(other));
    store.dispatch(SubscriptionActions.stopPolling(other));
    // Once the polling for 12 ends, that for 11 must start anew. `splice(0)` also empties the
    // record, so the last check can't be met by this earlier start.
    expect(actions.splice(0).at(-1)).toEqual(start);

    // The same request is followed, and left, in another tab.
    store.dispatch(SubscriptionActions.stopPolling(start));
    // The page is on the last slide with a pending request, so entering it dispatches
    // `startPolling` directly.
    fixture.componentInstance.ionViewDidEnter();
    expect(actions.at(-1)).toEqual(start);
  });

  it('lets people ask again when nothing has been heard of their request', async () => {
    const { actions } = await open();
    await tapSignUp();
    (await request()).flush(null);
    const pair = { subscriptionId: 11, userId: ME.id };
    await expect.poll(() => actions).toContainEqual(SubscriptionActions.startPolling(pair));
    // The polling ends while the membership still counts as pending, so the page has to offer
    // another try instead of waiting on.
    TestBed.inject(Store).dispatch(SubscriptionActions.stopPolling(pair));
    await expect.element(page.getByText('subscription.signup.state.FAILED.cta.tryagain')).toBeInTheDocument();
  });

  it('follows a request that was sent before', async () => {
    // A pending membership in the first answer takes `follow` straight to `showRequest`, without a
    // tap.
    const { actions } = await open({}, { subscriptionMembership: { subscriptionState: 'PENDING' } });
    expect(types(actions)).toContain(SubscriptionActions.startPolling.type);
  });

  it('hears once of a membership that was granted while nobody followed the request', async () => {
    const subscriptionMembership = { subscriptionState: 'ACTIVE' } as const;
    const { fixture, actions } = await open(booking, { subscriptionMembership });
    // The first answer has made the customer a member in the store. On this second one `catchUp`
    // sees that through `isMember` and returns early, so the reset isn't dispatched twice.
    fixture.componentInstance.ionViewDidEnter();
    backend
      .expectOne(({ url }) => url.endsWith('/subscriptions/11'))
      .flush({ ...u27, subscriptionMembership });
    const { type } = SubscriptionActions.resetAfterSuccess;
    expect(types(actions).filter((each) => each === type)).toHaveLength(1);

    // Leaving as a member selects the quota the customer came from: event 918, performance
    // '91801', quota 73.
    document.querySelector<HTMLElement>('qz-back-button ion-button')!.click();
    const { eventId, performanceId, quotaId } = booking;
    await expect.poll(() => actions).toContainEqual(QuotaActions.select({ eventId, performanceId, quotaId }));
  });

  it.each([
    { refusal: 'ALREADACTIVE', selectsQuota: true },
    { refusal: 'TOOMANYREQUEST', selectsQuota: false },
  ])('leaves after $refusal, with the quota: $selectsQuota', async ({ refusal, selectsQuota }) => {
    // The 2 must arrive at `leavePages`, which shows that the navigation state decides how many
    // pages are left.
    const { actions } = await open({ ...booking, numberOfPagesToPop: 2 });
    await tapSignUp();
    // ALREADACTIVE makes `requestMembership` dismiss the page as for an active member, so the
    // quota is selected. Any other refusal is dismissed without a state, and ME is no member in
    // the store.
    await refuse(refusal);
    await expect.poll(() => leavePages.mock.calls).toEqual([[2]]);
    expect(types(actions).includes(QuotaActions.select.type)).toBe(selectsQuota);
  });

  it.each<{ what: string; lose: (request: TestRequest) => void }>([
    { what: 'lost', lose: (sent) => sent.error(new ProgressEvent('error')) },
    {
      what: 'to an accident',
      lose: (sent) =>
        sent.flush({ errorStatusLabel: 'INTERNALSERVERERROR' }, { status: 500, statusText: 'Error' }),
    },
  ])('sends again what has gone $what, without asking for it anew', async ({ lose }) => {
    const { actions } = await open();
    // Must be queued before the request fails, as the question about sending again follows the
    // failure.
    confirm.mockResolvedValueOnce(true);
    await tapSignUp();
    lose(await request());
    await accept();
    await expect.poll(() => types(actions)).toContain(SubscriptionActions.startPolling.type);
    // The repeat reuses the documents collected for the first attempt, so nobody has to take the
    // photos twice.
    expect(createIDDocuments).toHaveBeenCalledOnce();
    // A tap beside the dialog must not count as an answer, since the collected documents depend on
    // it.
    expect(confirm).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ backdropDismiss: false }));
    expect(leavePages).not.toHaveBeenCalled();
  });

  it('asks no new member to join again who thinks of signing up somebody else', async () => {
    await open();
    await tapSignUp();
    await accept();
    const subscriptionMembership = { subscriptionState: 'ACTIVE' } as const;
    // `signUpOthers` makes the page offer the sign-up of another person once the membership is
    // active.
    const subscription = { ...u27, subscriptionMembership, signUpOthers: true };
    const answer = { userId: ME.id, subscription, isAuthUser: true };
    await expect
      .element(page.getByRole('heading', { name: 'subscription.signup.state.PENDING.subtitle' }))
      .toBeInTheDocument();
    // Plays the polling's answer: the request is approved while the second slide is showing.
    TestBed.inject(Store).dispatch(SubscriptionActions.checkMembershipStateSuccess(answer));
    // The dialog closes without a person, so the page stays with the customer. Going back to the
    // first slide has merged the approved membership into `subscription`, which closes the
    // sign-up.
    await tapOthers();
    await expect.poll(() => document.querySelector(SIGN_UP)).toBeNull();
  });

  it('takes a late answer for nobody else’s', async () => {
    const { fixture, actions } = await open();
    await tapSignUp();
    const sent = await request();
    // Asks again while the POST is still open. The answer to this question can then overtake the
    // one to the request.
    fixture.componentInstance.ionViewDidEnter();
    const subscription = { ...u27, signUpOthers: true };
    const state = (subscriptionState: SubscriptionMembershipState) => ({
      ...subscription,
      subscriptionMembership: { subscriptionState },
    });
    (await look(ME)).flush(state('PENDING'));
    const answer = { userId: ME.id, subscription: state('ACTIVE'), isAuthUser: true };
    TestBed.inject(Store).dispatch(SubscriptionActions.checkMembershipStateSuccess(answer));
    onDidDismiss.mockResolvedValueOnce({ data: { user: FRIEND } });
    await tapOthers();
    (await look(FRIEND)).flush(u27);
    // The answer to the customer's request arrives when the page is already about FRIEND.
    // `requestMembership` compares user 9 with user 10 and drops it; otherwise the friend would be
    // marked as pending and polled for.
    sent.flush(null);
    // Gives the late answer time to be handled, without which the negative check would prove
    // nothing.
    await nextTask();
    const pair = { subscriptionId: 11, userId: FRIEND.id };
    expect(actions).not.toContainEqual(SubscriptionActions.startPolling(pair));
  });

  it('lets people name somebody else, though the question about themselves has failed', async () => {
    let name!: (answer: { data: ObtainedUser }) => void;
    // Keeps the dialog open until `name` is called, so that the question about ME fails first.
    onDidDismiss.mockReturnValueOnce(new Promise((resolve) => (name = resolve)));
    await open({ addExternalUser: true }, null);
    // The failure is handled now, but its message waits for the dialog to settle.
    await nextTask();
    // Naming FRIEND starts a new question, and `switchMap` drops the waiting failure before its
    // message can be shown. That is why `ask` stays uncalled.
    name({ data: { user: FRIEND } });
    (await look(FRIEND)).flush(u27);
    await tapSignUp();
    expect((await request()).request.body).toMatchObject({ userId: FRIEND.id });
    expect(ask).not.toHaveBeenCalled();
  });

  it('follows a student check that was passed, though its frame is closed at once', async () => {
    const { actions } = await open(
      {},
      { validIDDocuments: [{ id: 5, name: 'University', verificationMode: 'SHEER_ID' }] },
    );
    // As the only proof, the student check opens without a tap. The listener is there once the
    // frame has loaded.
    await expect.poll(() => tellFrame).toBeDefined();
    tellFrame!({ currentStep: 'success' });
    // Follows the success in the same task, before the page could react by itself. Closing must
    // then lead on to the request, not out of the page.
    document.querySelector<HTMLElement>('qz-close-button')!.click();
    const pair = { subscriptionId: 11, userId: ME.id };
    await expect.poll(() => actions).toContainEqual(SubscriptionActions.startPolling(pair));
    expect(leavePages).not.toHaveBeenCalled();
  });

  it('keeps what may have been typed when a later question fails', async () => {
    const { fixture } = await open();
    fixture.componentInstance.ionViewDidEnter();
    backend
      .expectOne(({ url }) => url.endsWith('/subscriptions/11'))
      .flush({}, { status: 500, statusText: 'Error' });
    // Lets the failure pass through `catchError`, which swallows it because a subscription is
    // already shown.
    await nextTask();
    expect(ask).not.toHaveBeenCalled();
    expect(leavePages).not.toHaveBeenCalled();
  });

  it('tells when the membership is not on offer, and leaves', async () => {
    await open({}, { subscriptionState: 'INACTIVE' });
    expect(ask).toHaveBeenCalledOnce();
    // The navigation state names no number of pages, and one page is left.
    await expect.poll(() => leavePages.mock.calls).toEqual([[1]]);
  });

  it.each<{ state?: SubscriptionMembershipState; leadsTo: unknown[] }>([
    { leadsTo: [[['/subscription-info', 11], { replaceUrl: true }]] },
    { state: 'PENDING', leadsTo: [] },
  ])('shows the steps of a membership without a proof, unless it is $state', async ({ state, leadsTo }) => {
    // Without proofs but with a required membership, `follow` hands over to the page with the
    // steps. A pending request has to be shown here instead, so nothing is navigated.
    await open(
      {},
      {
        validIDDocuments: undefined,
        requiredSubscriptions: [{ id: 10, label: 'Member' }],
        subscriptionMembership: state && { subscriptionState: state },
      },
    );
    expect(navigateForward.mock.calls).toEqual(leadsTo);
  });

  it('leads nobody away from another tab', async () => {
    const { fixture } = await open();
    await tapSignUp();
    // Pretends that the user is in another tab when the refusal arrives. The message still
    // appears, but the page must not navigate.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/calendar');
    await refuse('TOOMANYREQUEST');
    await expect.poll(() => ask.mock.calls).toHaveLength(1);

    fixture.componentInstance.ionViewDidEnter();
    const look = backend.expectOne(({ url }) => url.endsWith('/subscriptions/11'));
    // Leaving the page ends its open question through `takeUntil`; it asks anew when entered
    // again.
    leavePage(fixture);
    expect(look.cancelled).toBe(true);
    expect(leavePages).not.toHaveBeenCalled();
  });

  describe('on the way to a purchase', () => {
    // The purchase needs membership 14, whereas the sign-up is for 11. The answer about the
    // customer's own memberships decides whether 14 still has to be bought.
    const event = {
      id: 941,
      selectedPerformance: { id: '94101' },
      additionalEventInfo: { addSubscriptionAction: { subscription: { id: 14, label: 'Season pass' } } },
    } as EventItem;
    const purchase = PerformanceReservationActions.startSimplePurchaseFlow.type;

    async function goOn(mine: object[]) {
      const opened = await open({ purchaseableThroughEvent: event });
      await tapSignUp();
      // This refusal counts as an active membership, and together with the event it leads
      // `dismiss` to `continueToPayment` instead of out of the page.
      await refuse('ALREADACTIVE');
      (await waitFor(() => backend.expectOne(({ url }) => url.endsWith('/subscriptions/my')))).flush(mine);
      return opened;
    }

    it.each<{ is: string; state?: SubscriptionMembershipState; buys: boolean; leadsTo: unknown[] }>([
      { is: 'on sale', buys: true, leadsTo: [] },
      {
        is: 'there already',
        state: 'ACTIVE',
        buys: false,
        leadsTo: [[['finishedorder-subscription', 941], { replaceUrl: true }]],
      },
    ])('goes on to the membership that is $is', async ({ state, buys, leadsTo }) => {
      // Without a state, 14 is listed but not held, so it is bought. With ACTIVE, the page goes to
      // the finished order of event 941.
      const mine = { id: 14, subscriptionMembership: state && { subscriptionState: state } };
      const { actions } = await goOn([mine]);
      await expect.poll(() => types(actions).includes(purchase)).toBe(buys);
      await expect.poll(() => navigateForward.mock.calls).toEqual(leadsTo);
      expect(leavePages).not.toHaveBeenCalled();

      // What can't be bought now is offered on the page before.
      TestBed.inject(Store).dispatch(PaymentActions.isBookableError({ error: new Error() }));
      // A failed purchase leaves one page. Where none was started, the same action must have no
      // effect.
      await expect.poll(() => leavePages.mock.calls).toHaveLength(buys ? 1 : 0);
    });

    it.each([
      { who: 'would rather not say', end: ProfileActions.requiredCustomerValuesMissing() },
      {
        who: 'is refused all the same',
        end: PerformanceReservationActions.handleError({ error: 'EMPTYCART', performanceReservation: null }),
      },
      { who: 'has lost the network since', end: PaymentActions.isBookableError({ error: new Error() }) },
    ])('stays while the customer is asked for more, and leaves with one who $who', async ({ end }) => {
      // An empty list means that 14 isn't held, so the purchase starts.
      const { actions } = await goOn([]);
      await expect.poll(() => types(actions)).toContain(purchase);
      const error = 'MISSING_REQUIRED_CUSTOMER_VALUES';
      // The same action as for a real failure, but this error means that details of the customer
      // are being asked for. The page has to stay until one of the `end` actions arrives.
      TestBed.inject(Store).dispatch(PaymentActions.isBookableError({ error }));
      await nextTask();
      expect(leavePages).not.toHaveBeenCalled();
      TestBed.inject(Store).dispatch(end);
      await expect.poll(() => leavePages.mock.calls).toHaveLength(1);
    });

    it('leads nobody away who has gone back and come again meanwhile', async () => {
      const { fixture, actions } = await goOn([]);
      await expect.poll(() => types(actions)).toContain(purchase);
      // With the page gone, whatever still waits for the purchase to end must not navigate, or it
      // would take the user away from a newer page.
      fixture.destroy();
      await nextTask();
      expect(leavePages).not.toHaveBeenCalled();
    });
  });
});
