/*
 * Runs QuotaEffects with a real store, router and Ionic modal against a fake back end; only the
 * sign-in and the loading overlay are mocked. Tests dispatch actions, answer the requests by hand
 * and look at the selected quota, the known lists and the recorded actions. They cover plain
 * fetches, the check that precedes a selection, the quota sheet, answers that arrive after the
 * page was left and a refusal by the back end. Where several requests are open, the order of the
 * answers is part of the test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { firstValueFrom, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { EventItem, Quota, SeatState } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { pressBack } from '@testing/page-life';
import { waitUntil } from '@testing/wait';
import { QuotaEffects } from './quota.effects';

const FAILED = { status: 500, statusText: 'failed' };

/**
 * Has no membership, so a visitor can take it without signing in.
 */
const open = { id: 7, label: 'Open', eligible: true } as Quota;
/**
 * A visitor has to sign in for this one, and a member without membership 3 is led to its sign-up.
 */
const forMembers = { id: 8, label: 'Members', eligible: false, subscription: { id: 3 } } as Quota;
/**
 * The same quota as the back end lists it for a user who holds the membership.
 */
const forThisMember = { ...forMembers, eligible: true };

const show = (id: string, nonQuotaSeatState: SeatState) => ({
  id,
  nonQuotaSeatState,
  quotaSeatStates: [{ quotaId: 7, seatState: 'FULL' }],
});
/**
 * Quota 7 is sold out in both performances. Regular seats are left in 12 but not in 13, which
 * decides what closing the sheet means.
 */
const opera = { id: 1, relevantPerformances: [show('12', 'LOW'), show('13', 'FULL')] } as EventItem;

describe('QuotaEffects', () => {
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  const dismissLoading = vi.fn(() => Promise.resolve());
  let store: Store;
  let backend: HttpTestingController;
  let actions: Action[];

  beforeEach(() => {
    // The mocks are shared by the tests, so their calls have to be forgotten for the counts to
    // hold.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: { eventItems: { ...initialEventItemsState, events: Map([[1, opera]]) } },
          effects: [QuotaEffects],
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        provideRouter([{ path: '**', children: [] }]),
        { provide: LoginService, useValue: { loginWithModal } },
        { provide: LoadingProvider, useValue: { dismiss: dismissLoading } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // Starts before a test dispatches anything, so that the last entry is the latest action.
    actions = recordActions();
  });

  const ids = (performanceId = '12') => ({ eventId: 1, performanceId });
  // Puts a signed-in user into the store. It is not loginSuccess, which a test below uses to have
  // the known quotas fetched again.
  const signIn = () => store.dispatch(AuthActions.persistLogin({ user: { id: 5, authenticated: true } }));
  // Fills the store as a finished fetch would, without a request.
  const know = (quotas: Quota[], performanceId?: string) =>
    store.dispatch(QuotaActions.fetchSuccess({ ...ids(performanceId), quotas }));
  // Judges by the quotas at hand unless a test asks for fetchQuotas. The options come last and can
  // override the rest.
  const check = (quotaId: number, options = {}) =>
    store.dispatch(QuotaActions.checkEligibility({ ...ids(), quotaId, fetchQuotas: false, ...options }));
  // Waits for the next request for a performance's quotas. match removes what it finds and only
  // the first is returned, so no two requests for the same performance may be waiting at once.
  const nextCall = (performanceId = '12') =>
    waitUntil(() => backend.match(({ url }) => url.endsWith(`/performances/${performanceId}/quotas`))[0]);
  const selected = () => store.selectSignal(QuotaSelectors.selectSelectedQuotaId('12'))();
  const isFetching = () => store.selectSignal(QuotaSelectors.selectQuotasFetching('12'))();
  const known = (performanceId = '12') =>
    store.selectSignal(QuotaSelectors.selectQuotasPerPerformance(performanceId))();
  const sheet = page.getByRole('dialog');

  it('fetches the quotas of several performances at a time, and says so when that fails', async () => {
    // Asked first and answered last: a fetch for another performance must not cancel this one.
    store.dispatch(QuotaActions.fetch(ids('13')));
    const slow = await nextCall('13');
    store.dispatch(QuotaActions.fetch(ids()));
    (await nextCall()).flush({ items: [open] });
    slow.flush({ items: [forMembers] });
    expect([known(), known('13')]).toEqual([[open], [forMembers]]);

    store.dispatch(QuotaActions.fetch(ids()));
    (await nextCall()).flush(null, FAILED);
    expect(actions.at(-1)).toEqual(
      AlertActions.create({
        options: { header: 'quotas.error.header', message: 'quotas.error.message', buttons: ['OK'] },
      }),
    );
    // The failed fetch leaves the list from the earlier answer in place.
    expect(known()).toEqual([open]);
  });

  it('takes no answer for no quotas', async () => {
    know([open]);
    store.dispatch(QuotaActions.fetch(ids()));
    // An empty body is read as an empty list, which replaces the quota known before. For prices
    // the same answer counts as a failure.
    (await nextCall()).flush(null);
    expect(actions.at(-1)).toEqual(QuotaActions.fetchSuccess({ ...ids(), quotas: [] }));
  });

  it('gives up on quotas that never come, for the seat plan waits for them', async () => {
    // The fake clock has to be in place before the fetch starts its timeout, or advancing it would
    // have no effect.
    vi.useFakeTimers();
    store.dispatch(QuotaActions.fetch(ids()));
    await vi.advanceTimersByTimeAsync(ANSWER_TIMEOUT_MS);
    expect(store.selectSignal(QuotaSelectors.selectQuotasFetching('12'))()).toBe(false);
  });

  it('asks again for all performances once somebody has signed in', async () => {
    know([forMembers], '12');
    know([forMembers], '13');
    // Gives performance 14 an entry in the store without a list of quotas, so it has nothing to
    // ask for again.
    store.dispatch(QuotaActions.resetSelectedQuota({ performanceId: '14' }));
    store.dispatch(AuthActions.loginSuccess());
    const [first, second] = [await nextCall('12'), await nextCall('13')];
    second.flush({ items: [forThisMember] });
    // One failure must not hold up the other performance, nor leave its own fetch running.
    first.flush(null, FAILED);
    expect(known('13')).toEqual([forThisMember]);
    expect(store.selectSignal(QuotaSelectors.selectQuotasFetching('12'))()).toBe(false);
    // Neither a second try for 12 nor a request for 14 may have been sent.
    backend.expectNone(() => true);
  });

  describe('before a quota is selected', () => {
    it('asks a visitor to sign in, and looks up what they may book as a member', async () => {
      // Keeps the sign-in open until the test answers it, so that something can happen in between.
      const answer$ = new Subject<boolean>();
      loginWithModal.mockReturnValue(firstValueFrom(answer$));
      know([open, forMembers]);
      check(8);
      // Comes while the first choice still waits for the sign-in, and must not take its place:
      // quota 8 is the one selected in the end.
      check(7);
      await waitUntil(() => loginWithModal.mock.calls.length);
      // The loading overlay has to be gone by the time the user is asked to sign in.
      expect(dismissLoading).toHaveBeenCalled();

      // The user must be in the store before the sign-in reports success, because the check then
      // goes on with what the store says.
      signIn();
      answer$.next(true);
      // The list known so far was a visitor's, with quota 8 not eligible. Only this new one allows
      // the selection.
      (await nextCall()).flush({ items: [forThisMember] });
      await expect.poll(selected).toBe(8);
      expect(known()).toEqual([forThisMember]);
    });

    it.each([
      { willing: true, choice: 8 },
      { willing: false, choice: undefined },
    ])('asks once for a quota that was unknown: willing $willing', async ({ willing, choice }) => {
      loginWithModal.mockImplementation(() => {
        if (willing) signIn();
        return Promise.resolve(willing);
      });
      check(8, { fetchQuotas: true });
      (await nextCall()).flush({ items: [forMembers] });
      // A willing visitor causes a second request, as the first list was made for somebody not
      // signed in. An unwilling one causes none.
      if (willing) (await nextCall()).flush({ items: [forThisMember] });
      // Marks the end of the check in both cases, also where nothing gets selected.
      await expect.poll(isFetching).toBe(false);
      expect([selected(), loginWithModal.mock.calls.length]).toEqual([choice, 1]);
    });

    it('asks no member to sign in while their session is on its way', async () => {
      const { request } = TestBed.inject(SessionStatus);
      request.set('running');
      check(8, { fetchQuotas: true });
      // Serves as a marker: once this request is out, one for performance 12 would be out too if
      // the check did not wait for the session.
      store.dispatch(QuotaActions.fetch(ids('13')));
      await nextCall('13');
      backend.expectNone(() => true);

      // The user is stored before the session request ends, so the check goes on as a member's and
      // opens no sign-in.
      signIn();
      request.set('none');
      (await nextCall()).flush({ items: [forThisMember] });
      await expect.poll(selected).toBe(8);
      expect(loginWithModal).not.toHaveBeenCalled();
    });

    it('selects nothing for who would rather not sign in, and offers the sheet again', async () => {
      loginWithModal.mockResolvedValue(false);
      know([forMembers]);
      // Made outside the sheet, so a declined sign-in ends in a plain error and opens nothing.
      check(8);
      await expect
        .poll(() => actions.at(-1))
        .toEqual(QuotaActions.checkEligibilityError({ performanceId: '12' }));

      check(8, { forceQuotaSelection: true });
      // The sign-in is declined again, and as the choice now comes from the sheet, the sheet
      // returns and can be closed.
      await page.getByRole('button', { name: 'Members: quotas.getaccess' }).click();
      await page.getByRole('button', { name: 'button.close' }).click();
      // Performance 12 still has regular seats, so closing the sheet selects them.
      await expect.poll(selected).toBe(-1);
    });

    it('selects it as soon as the quotas are there, before a page loads the seats of another one', async () => {
      check(7, { fetchQuotas: true });
      (await nextCall()).flush({ items: [open] });
      // Read at once and not polled: the selection has to happen in the same turn as the answer.
      expect(selected()).toBe(7);
    });

    it('takes the list that came with the choice, and leads to the missing membership', async () => {
      signIn();
      // The store knows no quotas here, so the check can only judge by the list in the action.
      check(8, { quotas: [forMembers] });
      await expect
        .poll(() => actions.at(-1))
        .toMatchObject({ type: '[Router] Navigate', commands: ['subscription-sign-up', 3] });
      expect(selected()).toBeUndefined();
    });

    it('tries three times to get the latest list, and after 30 seconds or a failure leaves the regular seats', async () => {
      vi.useFakeTimers();
      know([open]);
      check(7, { fetchQuotas: true });
      // Each failure is followed by a pause of one second before the next try. After the third the
      // check gives up, although the list held in the store still contains quota 7.
      for (let attempt = 1; attempt <= 3; attempt++) {
        (await nextCall()).flush(null, FAILED);
        vi.advanceTimersByTime(1000);
      }
      await expect.poll(selected).toBe(-1);

      check(7, { fetchQuotas: true });
      (await nextCall()).flush(null, FAILED);
      vi.advanceTimersByTime(1000);
      // A single failure is made good by the second try, and the quota is selected after all.
      (await nextCall()).flush({ items: [open] });
      await expect.poll(selected).toBe(7);

      check(7, { fetchQuotas: true });
      await nextCall();
      // This request stays unanswered, so it is the time limit that ends the check here.
      vi.advanceTimersByTime(30_000);
      await expect.poll(selected).toBe(-1);
      // Once for each of the three checks, whether it succeeded, failed or ran out of time.
      expect(dismissLoading).toHaveBeenCalledTimes(3);
    });
  });

  describe('the quota sheet', () => {
    const openSheet = (performanceId: string) =>
      store.dispatch(
        QuotaActions.showQuotaSelection({ ...ids(performanceId), availableQuotas: [open, forThisMember] }),
      );

    it('opens once, offers what is left, and passes the choice on', async () => {
      signIn();
      know([open, forThisMember]);
      openSheet('12');
      // A second sheet would double the buttons, and the lookups by name below would no longer be
      // unique.
      openSheet('12');
      // The list says that quota 7 may be booked, while the event says that it is sold out. The
      // seat state wins and disables the button.
      const soldOut = page.getByRole('button', { name: 'Open: performance.seat-states.FULL' });
      await expect.element(soldOut).toBeDisabled();
      await page.getByRole('button', { name: 'Members: quotas.getaccess' }).click();
      await expect.poll(selected).toBe(8);
      await expect.element(sheet).not.toBeInTheDocument();
    });

    it.each([
      { performanceId: '12', chosen: [-1], why: 'regular seats are left' },
      { performanceId: '13', chosen: [], why: 'nothing is left' },
    ])('leads to $chosen when it is closed while $why', async ({ performanceId, chosen }) => {
      // The button and the back button go through the component, which sends a quotaId. The
      // gesture dismisses the modal with no data, and has to lead to the same result.
      const close: (() => unknown)[] = [
        () => page.getByRole('button', { name: 'button.close' }).click(),
        () => document.querySelector('ion-modal')!.dismiss(undefined, 'gesture'),
        pressBack,
      ];
      for (const leave of close) {
        openSheet(performanceId);
        await expect.element(sheet).toBeVisible();
        await leave();
        // The sheet must be gone before the next round, since a sheet that is still open keeps
        // another from opening.
        await expect.element(sheet).not.toBeInTheDocument();
      }
      const checked = actions.filter(({ type }) => type === QuotaActions.checkEligibility.type);
      // For performance 12 that makes three checks for regular seats, one for each way of closing;
      // for 13 it makes none.
      expect(checked).toEqual(
        close.flatMap(() =>
          chosen.map((quotaId) =>
            QuotaActions.checkEligibility({
              ...ids(performanceId),
              quotaId,
              forceQuotaSelection: true,
              fetchQuotas: false,
            }),
          ),
        ),
      );
    });
  });

  describe('an answer that comes when another page is on top', () => {
    const goTo = (url: string) => TestBed.inject(Router).navigateByUrl(url);
    // Picks the actions that a user would notice: a navigation, an alert or a toast.
    const shown = () => actions.filter(({ type }) => /^\[(Router|Alert|Toast)\]/.test(type));
    // The starting page names the quota in its URL, and coming back to this URL is what lets a
    // postponed choice go through.
    beforeEach(() => goTo('/seats/12?quotaId=7'));

    it('chooses the quota once its own page is back, which nobody waits for until then', async () => {
      check(7, { fetchQuotas: true });
      const slow = await nextCall();
      await goTo('/seats/13');
      slow.flush({ items: [open] });
      // The list is stored and the fetch ends although the page is away; just the selection is
      // held back.
      expect([selected(), known(), isFetching()]).toEqual([undefined, [open], false]);
      // The overlay may belong to the page now on top, so the late answer leaves it alone.
      expect(dismissLoading).not.toHaveBeenCalled();
      await goTo('/seats/12?quotaId=7');
      expect(selected()).toBe(7);
    });

    it('chooses nothing any more where somebody has chosen since', async () => {
      check(7, { fetchQuotas: true });
      const slow = await nextCall();
      await goTo('/seats/12');
      // A newer choice for the same performance cancels the request that is under way, and with it
      // the postponed selection.
      store.dispatch(QuotaActions.resetSelectedQuota({ performanceId: '12' }));
      expect([slow.cancelled, isFetching()]).toEqual([true, false]);
      await goTo('/seats/12?quotaId=7');
      // Coming back to the first URL must not revive quota 7; the regular seats of the reset stay.
      expect(selected()).toBe(-1);
    });

    it('leads to no membership, and shows no alert', async () => {
      signIn();
      check(8, { fetchQuotas: true });
      const refusal = await nextCall();
      // Two answers are open when the page is left: one that would lead to a sign-up, and one
      // whose failure would raise an alert.
      store.dispatch(QuotaActions.fetch(ids('13')));
      const failure = await nextCall('13');
      await goTo('/');
      refusal.flush({ items: [forMembers] });
      failure.flush(null, FAILED);
      expect(shown()).toEqual([]);
      // Staying quiet must not mean staying busy: the failed fetch is still marked as finished.
      expect(store.selectSignal(QuotaSelectors.selectQuotasFetching('13'))()).toBe(false);
    });
  });

  it('lets no other answer end a check', async () => {
    store.dispatch(QuotaActions.fetch(ids()));
    const other = await nextCall();
    check(7, { fetchQuotas: true });
    // Contains the wanted quota, but belongs to the plain fetch. The check goes on waiting for its
    // own request.
    other.flush({ items: [open] });
    expect([selected(), isFetching()]).toEqual([undefined, true]);
    (await nextCall()).flush({ items: [open] });
    expect([selected(), isFetching()]).toEqual([7, false]);
  });

  it('goes back to regular seats when the back end refuses the chosen quota', () => {
    const refuse = (errorStatusLabel: string, selectedQuotaId?: number) =>
      store.dispatch(
        SeatplanActions.handleError({
          error: { error: { errorStatusLabel } },
          performanceId: '12',
          eventItem: opera,
          selectedQuotaId,
        }),
      );
    store.dispatch(QuotaActions.select({ ...ids(), quotaId: 7 }));
    // Another error with the quota chosen, then the right error without a quota: neither is enough
    // to drop the selection. It takes both together, as in the last call.
    refuse('SEATPLANFULL', 7);
    refuse('ACCESS_DENIED');
    expect(selected()).toBe(7);
    refuse('ACCESS_DENIED', 7);
    expect(selected()).toBe(-1);
  });
});
