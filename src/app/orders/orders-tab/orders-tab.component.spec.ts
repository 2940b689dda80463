/*
 * Tests the tab with a real store but without the orders effects, so the tests play the back end
 * themselves by dispatching success and error actions. The function open prepares the app and
 * renders the tab, and hands back helpers. Most checks compare the output of shown, which boils
 * the page down to a list of texts, or the recorded actions.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { OrderItem } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { OrdersTabComponent } from './orders-tab.component';

/**
 * The dates lie far ahead, so these evenings are not over. The id sets the day: 1 gives 11 March,
 * 12 gives 22 March. An id above 21 would make an invalid date.
 */
const order = (id: number, date = `2091-03-${10 + id}T19:30:00Z`) =>
  ({
    id,
    ticketCount: 1,
    eventItem: {
      basicEventInfo: { name: `Event ${id}`, timeZoneId: 'Europe/Berlin' },
      selectedPerformance: { date },
    },
  }) as OrderItem;
/**
 * The total stays at 50 whatever is listed. It is the number of results, compared with the limit
 * of 10, that tells whether more can be loaded.
 */
const listed = (...items: OrderItem[]) =>
  OrdersActions.fetchCurrentSuccess({ result: { items, resultsCount: items.length, totalCount: 50 } });
const answer = (...ids: number[]) => listed(...ids.map((id) => order(id)));
const failure = OrdersActions.fetchCurrentError();
const firstPage = { offset: 0, limit: 10 };
/**
 * Exactly one full page, which is what brings up the button for more.
 */
const TEN = Array.from({ length: 10 }, (_, index) => index + 1);

function open({ archive = false, edition = {}, hasSession = true } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: edition } }),
      { provide: NavController, useValue: {} },
    ],
  });
  const store = TestBed.inject(Store);
  store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
  // The tick runs the pending change detection, so the page can be checked right after the call.
  const dispatch = (...actions: Action[]) => {
    for (const action of actions) store.dispatch(action);
    TestBed.tick();
  };
  // This action is what marks the session as initialised. Without it the tab keeps showing its
  // spinner.
  if (hasSession) dispatch(CookiesActions.setCookies({ cookies: {} }));
  const { all, pull, texts } = show(OrdersTabComponent, { archive });
  const actions = recordActions();
  return {
    dispatch,
    actions,
    pull,
    // Looked up anew on each call, because the button leaves the page while a request runs.
    button: () => all('.more ion-button, qz-content-state ion-button')[0],
    /** The events on the cards, then whatever else there is. */
    shown: () => [
      ...texts('h3 button > :first-child'),
      ...all('ion-spinner').map(() => 'spinner'),
      ...texts('.more ion-button, [role=status], [role=alert]'),
    ],
  };
}

describe('OrdersTabComponent', () => {
  // Only the refresh test fakes the timers, and the polling in the focus test needs real ones.
  afterEach(() => void vi.useRealTimers());

  it('loads page after page, and keeps its cards on the way', () => {
    const { dispatch, actions, button, shown } = open();
    dispatch(OrdersActions.fetchCurrent(firstPage));
    expect(shown()).toEqual(['spinner']);
    dispatch(answer(...TEN));
    // The first nine cards are cut off, which leaves the last card of the page and whatever
    // follows it.
    expect(shown().slice(9)).toEqual(['Event 10', 'button.more']);

    actions.length = 0;
    button().click();
    TestBed.tick();
    expect(actions).toEqual([OrdersActions.fetchCurrent()]);
    expect(shown().slice(9)).toEqual(['Event 10', 'spinner']);
    dispatch(failure);
    expect(shown().slice(9)).toEqual(['Event 10', 'button.more']);
    // One result is less than the limit of 10, so the list is complete and the button stays away.
    dispatch(OrdersActions.fetchCurrent(), answer(11));
    expect(shown().slice(9)).toEqual(['Event 10', 'Event 11']);
  });

  it.each([
    { then: answer(11, 12), focused: 'Event 11' },
    { then: failure, focused: 'button.more' },
  ])('goes on with the focus at $focused', async ({ then, focused }) => {
    const { dispatch, button } = open();
    dispatch(answer(...TEN));
    // Ionic renders the inner button asynchronously, and there is nothing to focus before that.
    await expect.poll(() => button().shadowRoot?.querySelector('button')).toBeTruthy();
    button().shadowRoot!.querySelector('button')!.focus();
    button().click();
    TestBed.tick();
    dispatch(then);
    // For focus inside a shadow root the document reports the host, so the search has to accept an
    // ion-button as well as a plain button.
    await expect
      .poll(() => document.activeElement?.closest('button, ion-button')?.textContent)
      .toContain(focused);
  });

  it.each<{ of: string; given?: Parameters<typeof open>[0]; then?: Action[]; expected: string[] }>([
    { of: 'none to come', then: [answer()], expected: ['order-no-item.current'] },
    { of: 'an empty archive', given: { archive: true }, expected: ['order-no-item.archive'] },
    { of: 'a failure', then: [failure], expected: ['loading.failed'] },
    {
      of: 'a failure of the other list',
      then: [answer(), OrdersActions.fetchArchiveError()],
      expected: ['order-no-item.current'],
    },
    { of: 'no session yet', given: { hasSession: false }, expected: ['spinner'] },
    {
      of: 'tickets that lie in a wallet',
      given: { edition: { externalTicketWallet: { type: 'TRUE_TICKET' } } },
      then: [answer()],
      expected: [],
    },
  ])('tells of $of', ({ given, then = [], expected }) => {
    const { dispatch, shown } = open(given);
    dispatch(...then);
    expect(shown()).toEqual(expected);
  });

  it('puts the next evening above one that is over', () => {
    const { dispatch, shown } = open();
    // Listed with the past evening first, so the expected order can only come from the tab's own
    // sorting.
    dispatch(listed(order(1, '2021-03-20T19:30:00Z'), order(2)));
    expect(shown()).toEqual(['Event 2', 'Event 1']);
  });

  it('tries again after a failure', () => {
    const { dispatch, actions, button } = open();
    dispatch(failure);
    actions.length = 0;
    button().click();
    // A retry names the first page, whereas the button for more sends the action without a page.
    expect(actions).toEqual([OrdersActions.fetchCurrent(firstPage)]);
  });

  it.each<[string, (dispatch: (...actions: Action[]) => void) => unknown]>([
    ['an answer', (dispatch) => dispatch(answer(1, 2))],
    ['a failure', (dispatch) => dispatch(failure)],
    ["the other list's answer", (dispatch) => dispatch(OrdersActions.fetchArchiveError())],
    ['no answer at all', () => vi.advanceTimersByTime(120_000)],
  ])('ends a refresh after %s, and shows the list meanwhile', async (_, end) => {
    const { dispatch, actions, pull, shown } = open();
    dispatch(answer(1));
    actions.length = 0;
    // Faked only now, after the set-up, so that the time limit of the refresh can be run through.
    vi.useFakeTimers();
    const complete = pull();
    TestBed.tick();
    expect(actions).toEqual([OrdersActions.fetchCurrent(firstPage)]);
    // The request is under way, yet the card stays and no spinner takes its place.
    expect(shown()).toEqual(['Event 1']);
    await vi.advanceTimersByTimeAsync(1000);
    expect(complete).not.toHaveBeenCalled();

    end(dispatch);
    // Advancing by zero lets the pending promises settle, as the refresher is completed only after
    // an await.
    await vi.advanceTimersByTimeAsync(0);
    expect(complete).toHaveBeenCalledOnce();
  });
});
