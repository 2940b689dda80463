import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, leavePage, pressBack } from '@testing/page-life';
import { waitFor, waitUntil } from '@testing/wait';
import { ReferralLandingPage } from './referral-landing.page';

const CALLS = 'https://api.example.test/rest/deeplinking';
const NOWHERE: string[] = [];

describe('ReferralLandingPage', () => {
  const ask = vi.fn<(options: { subHeader: string }) => Promise<string | undefined>>();
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  let moves: string[];
  let actions: Action[];
  let element: HTMLElement;
  let fixture: ReturnType<typeof TestBed.createComponent<ReferralLandingPage>>;

  beforeEach(() => {
    ask.mockReset().mockResolvedValue(undefined);
    // By default a login succeeds, and the store knows the user before the promise resolves. The
    // page may therefore leave before `register` goes on.
    loginWithModal.mockReset().mockImplementation(() => Promise.resolve(signIn()));
    moves = [];
  });
  afterEach(() => fixture.destroy());

  function open({ clickId = 77, authenticated = false } = {}): void {
    // Notes direction and address, such as "forward /app/home". The extras are left out of the
    // record.
    const move = (direction: string) => (address: string) => {
      moves.push(`${direction} ${address}`);
      return Promise.resolve(true);
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: {
            auth: { user: { id: 1, authenticated }, userInitialized: true },
            referral: { referralActive: true, referralLinkClickId: clickId },
          },
        }),
        provideIonicAngular(),
        { provide: AlertService, useValue: { ask } },
        { provide: LoginService, useValue: { loginWithModal } },
        {
          provide: NavController,
          useValue: { navigateForward: move('forward'), navigateBack: move('back') },
        },
      ],
    });
    // Started before the page exists, so that actions from its constructor and its first entering
    // are recorded as well.
    actions = recordActions();
    fixture = TestBed.createComponent(ReferralLandingPage);
    element = fixture.nativeElement as HTMLElement;
    enterPage(fixture);
    // Runs the pending effects, among them the one that leaves the page after a sign-in.
    TestBed.tick();
  }
  function signIn(): true {
    TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    return true;
  }
  /** Until it is answered, the page is not stable. */
  const nextRequest = () =>
    waitUntil(() => TestBed.inject(HttpTestingController).match(`${CALLS}/app/campaign/info/lk`).at(0));
  // Answers the campaign request and waits for a button that is enabled, as a tap on a disabled
  // one would do nothing.
  async function offer(rewardReceiver: number, rewardSender: number): Promise<void> {
    (await nextRequest()).flush({ rewardReceiver, rewardSender, currency: 'EUR' });
    await waitUntil(() => element.querySelector('ion-button:not([disabled])'));
    await fixture.whenStable();
  }
  // Both clicks happen in one go, so the second falls into the run that the first has started and
  // has to be ignored.
  const doubleTap = (selector: string) => {
    const button = element.querySelector<HTMLElement>(`${selector} ion-button`)!;
    button.click();
    button.click();
  };

  it('leads to the registration, once', async () => {
    open();
    await offer(10, 10);
    doubleTap('qz-footer');
    // The action follows only after the awaited login, hence the waiting.
    await waitFor(() => expect(actions.at(-1)).toEqual(ReferralActions.register()));
    // This move comes from the effect that watches the sign-in, not from the registration code. A
    // single entry shows that the page leaves once.
    expect(moves).toEqual(['forward /app/home']);
    expect(loginWithModal).toHaveBeenCalledOnce();
  });

  it('ends without a word for somebody who signs in elsewhere, once it is on top', () => {
    open();
    // While the page is covered, its effect must hold the navigation back, or it would move the
    // page that lies on top.
    leavePage(fixture);
    signIn();
    TestBed.tick();
    expect(moves).toEqual([]);
    enterPage(fixture);
    TestBed.tick();
    expect(moves).toEqual(['forward /app/home']);
    // Nothing but the sign-in itself was dispatched: this way out counts neither as a skip nor as
    // a registration.
    expect(actions.map(({ type }) => type)).toEqual([AuthActions.persistLogin.type]);
  });

  it('thanks for the invitation that was opened last', async () => {
    open();
    await offer(10, 10);
    const backend = TestBed.inject(HttpTestingController);
    const store = TestBed.inject<Store>(Store);
    // 77 is in the store since `open`, and selecting an unchanged value emits nothing new. The
    // request answered first is thus the one from the page's start, and 78 brings a second.
    for (const referralLinkClickId of [77, 78]) {
      store.dispatch(ReferralActions.setReferralLinkClick({ referralLinkClickId }));
      backend.expectOne(`${CALLS}/link/get/byclickid/${referralLinkClickId}`).flush({ createdBy: 'Ida' });
    }
    await fixture.whenStable();
    expect(element.querySelector('ion-content p')).not.toBeNull();

    store.dispatch(ReferralActions.setReferralLinkClick({ referralLinkClickId: 79 }));
    // An answer without a name has to take the text away again, although the link before it named
    // somebody.
    backend.expectOne(`${CALLS}/link/get/byclickid/79`).flush({});
    await fixture.whenStable();
    expect(element.querySelector('ion-content p'), 'nobody is named').toBeNull();
  });

  it('stays when nobody has signed in', async () => {
    loginWithModal.mockResolvedValue(false);
    open();
    await offer(10, 10);
    doubleTap('qz-footer');
    // Waits for the login's own answer. Without it, the check for nothing could pass before the
    // page had a chance to act.
    await loginWithModal.mock.results[0].value;
    await fixture.whenStable();
    expect([...moves, ...actions]).toEqual([]);
  });

  it('says when there is no invitation', async () => {
    // 0 is falsy, so the page treats it as no invitation at all.
    open({ clickId: 0 });
    await offer(10, 10);
    doubleTap('qz-footer');
    // The whole list of calls is compared, so a second alert from the second tap would fail here.
    expect(ask.mock.calls).toEqual([[expect.objectContaining({ subHeader: 'referral.error.unknown' })]]);
    expect(loginWithModal).not.toHaveBeenCalled();
  });

  // A reward for the receiver decides the warning first, then one for the sender: 10 and 0 warns
  // about the receiver, 0 and 10 about the sender. With 0 and 0 nothing is lost, so the page
  // leaves without asking. An answer that is neither "yes" nor "no", like "backdrop", keeps the
  // reader here.
  it.each([
    { receiver: 10, sender: 10, answer: 'no', warning: 'receiver', left: ['forward /app/home'] },
    { receiver: 0, sender: 10, answer: 'no', warning: 'sender', left: ['forward /app/home'] },
    { receiver: 10, sender: 0, answer: 'backdrop', warning: 'receiver', left: NOWHERE },
    { receiver: 0, sender: 0, answer: undefined, warning: undefined, left: ['forward /app/home'] },
  ])('warns who loses $receiver and $sender by leaving', async (each) => {
    ask.mockResolvedValue(each.answer);
    open();
    await offer(each.receiver, each.sender);
    doubleTap('qz-toolbar');
    await waitFor(() => expect(moves).toEqual(each.left));
    const warnings = each.warning ? [`referral.skipwarn.message.no-credit-${each.warning}`] : [];
    expect(ask.mock.calls.map(([{ subHeader }]) => subHeader)).toEqual(warnings);
    // One skip for one departure: where `left` is empty, no action is expected either.
    expect(actions).toEqual(each.left.map(() => ReferralActions.skip()));
  });

  it('has nothing for a customer who is signed in', () => {
    open({ authenticated: true });
    expect(actions.map(({ type }) => type)).toContain(AlertActions.create.type);
    // The move comes from entering the page. The effect must not add a second one, as it ignores
    // users who were signed in from the start.
    expect(moves).toEqual(['forward /app/home']);
  });

  it('lets its reader try again where the campaign is missing', async () => {
    open();
    (await nextRequest()).flush(null, { status: 500, statusText: 'failed' });
    // The button appears with the error state, and tapping it sends the campaign request that
    // `offer` then answers.
    (await waitUntil(() => element.querySelector<HTMLElement>('qz-content-state ion-button'))).click();
    await offer(10, 10);
    expect(element.querySelector('qz-content-state')).toBeNull();
  });

  it("takes the phone's back button before the pages below", () => {
    open();
    pressBack();
    // There is no outlet here that could go back, so the page falls back to the current tab.
    expect(moves).toEqual(['back /app/home']);
  });
});
