/*
 * Drives the ticket page through its rendered elements, with test doubles for navigation, popover,
 * export and loading, and with HTTP calls answered by hand. One helper builds the page from a list
 * of orders, a query and a runtime, and returns handles bound to that page. The sign-in is a
 * separate step, since the page may fetch only after it. Menu choices are set before the button is
 * tapped, because the fake popover closes at once with whatever is set. The doubles are shared by
 * the whole suite, so their recorded calls are cleared before each test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import type { SwiperContainer } from 'swiper/element';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { BranchProvider } from '@app/community/branch.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PopoverController } from '@app/core/overlays/popover-controller';
import { RUNTIME } from '@app/core/platform/runtime';
import type { EventItem, OrderItem, User } from '@app/core/records';
import { UserRole } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { initialOrdersState } from '@app/store/orders/orders.reducer';
import { showToast } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { waitFor } from '@testing/wait';
import { TicketExportService } from '../ticket-export.service';
import { TicketDetailsPage } from './ticket-details.page';
import type { TicketMenuChoice } from './ticket-menu.component';

/**
 * Only C is cancelled, so index 2 of the carousel is the one that the wallet refuses to ordinary
 * users.
 */
const tickets = ['A', 'B', 'C'].map((ticketId) => ({ ticketId, cancelled: ticketId === 'C' }));
/**
 * The numbers differ so that a mix-up shows: 9 is the order, 5 the event, 4 the host, 51 the
 * performance. The name holds an entity, which titles must show as a plain "&".
 */
const order = {
  id: 9,
  eventItem: {
    id: 5,
    basicEventInfo: { name: 'Tosca &amp; Co', hostName: 'Great Hall', hostId: 4 },
    selectedPerformance: { id: '51' },
  },
  tickets,
  deliveryOptionPhoneActive: true,
  deliveryOptionPrintActive: true,
} as OrderItem;
const ADDRESS = 'https://api.example.test/rest/order/mytickets/9';

describe('TicketDetailsPage', () => {
  const navigateForward = vi.fn();
  const createBranchUniversalObject = vi.fn();
  const loading = { present: vi.fn(), dismiss: vi.fn() };
  const ticketExport = { openICal: vi.fn(), openPassbook: vi.fn(), share: vi.fn() };
  /** What the user will choose from the menu. */
  let choice: TicketMenuChoice | undefined;
  // The answer is read when the popover is asked for its dismissal, so a choice set just before
  // the tap is the one that comes back.
  const createPopover = vi.fn<(options: unknown) => Promise<unknown>>(() =>
    Promise.resolve({ present: vi.fn(), onDidDismiss: () => Promise.resolve({ data: choice }) }),
  );

  // This clears recorded calls but keeps implementations, so the fake popover goes on working from
  // test to test.
  beforeEach(() => vi.clearAllMocks());

  // By default the order is already in the current list and the device is an iPhone. What a test
  // passes as runtime is laid over that default, field by field.
  function open({ orderList = [order], query = {}, runtime = {} } = {}) {
    const snapshot = {
      paramMap: convertToParamMap({ orderItemId: '9' }),
      queryParamMap: convertToParamMap(query),
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: {
            orders: { ...initialOrdersState, current: { ...initialOrdersState.current, orderList } },
          },
        }),
        { provide: RUNTIME, useValue: { isNative: true, platform: 'ios', isTablet: false, ...runtime } },
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { getPrefix: () => '../../' } },
        { provide: ModalController, useValue: {} },
        { provide: PopoverController, useValue: { create: createPopover } },
        { provide: BranchProvider, useValue: { createBranchUniversalObject } },
        { provide: TicketExportService, useValue: ticketExport },
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    // The providers must stand before this line, as the page reads its address and picks its order
    // while its fields are set up.
    const page = show(TicketDetailsPage);
    return {
      ...page,
      store: TestBed.inject<Store>(Store),
      http: TestBed.inject(HttpTestingController),
      actions: recordActions(),
      // Looked up anew on each call, because a carousel kept from earlier may have been destroyed
      // when the page left the document.
      carousel: () => page.element.querySelector<SwiperContainer>('swiper-container')!.swiper,
      choose: (chosen: TicketMenuChoice) => {
        choice = chosen;
        // Forgets earlier menus, so that the count below covers just these two taps. The second
        // tap comes while the first is still being handled and must not open another popover.
        createPopover.mockClear();
        const [button] = page.all('qz-toolbar ion-button[end]');
        button.click();
        button.click();
        expect(createPopover).toHaveBeenCalledOnce();
      },
    };
  }

  /** Before the sign-in the page has no right to ask for anything. */
  const signIn = (store: Store, user: User = { id: 7, authenticated: true }) => {
    store.dispatch(CookiesActions.setCookies({ cookies: {} }));
    store.dispatch(AuthActions.persistLogin({ user }));
    // Runs the pending effects, among them the one that starts the fetch, so that a test can
    // expect the request straight away.
    TestBed.tick();
  };

  it('shows the tickets that the app holds, and asks nobody', async () => {
    const { all, texts, store, http } = open();
    signIn(store);

    expect(all('qz-ticket-single')).toHaveLength(3);
    expect(texts('ion-title')).toEqual(['Tosca & Co']);
    await waitFor(() => expect(texts('.position')).toEqual(['1 / 3']));
    // Fails if any request is left open, which proves that a held order with tickets needs no
    // fetch even after the sign-in.
    http.verify();
  });

  it('fetches an order that no list has loaded, as often as it takes', async () => {
    const { all, store, http } = open({ orderList: [] });
    http.expectNone(ADDRESS);
    signIn(store);
    // A 503 is not among the answers that mean "no such order", so the page offers a button, and
    // tapping it sends the same request again.
    http.expectOne(ADDRESS).flush(null, { status: 503, statusText: '' });
    await waitFor(() => all('qz-content-state ion-button')[0].click());
    TestBed.tick();
    http.expectOne(ADDRESS).flush(order);
    await waitFor(() => expect(all('qz-ticket-single')).toHaveLength(3));

    // A list that loads later takes over from the fetched order: the page goes from the three
    // fetched tickets to the two held ones, B and C.
    const result = { items: [{ ...order, tickets: tickets.slice(1) }], resultsCount: 1, totalCount: 1 };
    store.dispatch(OrdersActions.fetchCurrentSuccess({ result }));
    TestBed.tick();
    expect(all('qz-ticket-single')).toHaveLength(2);
  });

  it('fetches the tickets of an order that came without them', async () => {
    const { id, eventItem } = order;
    // The held order has an event but no tickets, so the title is there at once while a spinner
    // stands in for the tickets.
    const { all, texts, store, http } = open({ orderList: [{ id, eventItem } as OrderItem] });
    signIn(store);
    expect([texts('ion-title'), all('ion-spinner').length]).toEqual([['Tosca & Co'], 1]);
    http.expectOne(ADDRESS).flush(order);
    await waitFor(() => expect(all('qz-ticket-single')).toHaveLength(3));
  });

  it('says when there is no such order', async () => {
    const { texts, store, http } = open({ orderList: [] });
    signIn(store);
    // A 404 becomes a null order and not an error, so the page reports that nothing was found.
    http.expectOne(ADDRESS).flush(null, { status: 404, statusText: '' });
    await waitFor(() => expect(texts('[role=status]')).toEqual(['generic.error.ENTITYNOTFOUND']));
  });

  // With three tickets, 99 ends at the last index, 2. The text x is not a number and falls back to
  // 0.
  it.each([
    { ticketIndex: '1', shown: 1 },
    { ticketIndex: '99', shown: 2 },
    { ticketIndex: 'x', shown: 0 },
  ])('comes back to the ticket that was asked for: $ticketIndex', async ({ ticketIndex, shown }) => {
    const { fixture, element, carousel } = open({ query: { ticketIndex } });
    document.body.append(element);
    // No Ionic outlet runs here, so the test calls the lifecycle hook itself.
    fixture.componentInstance.ionViewDidEnter();
    await waitFor(() => expect(carousel().activeIndex).toBe(shown));

    // Ionic takes the page out of the document, which ends the carousel.
    element.remove();
    // Entering again must bring the carousel back to life at the same ticket. Both are checked at
    // once: not destroyed, and at the index asked for.
    document.body.append(element);
    fixture.componentInstance.ionViewDidEnter();
    expect([!!carousel().destroyed, carousel().activeIndex]).toEqual([false, shown]);
  });

  // A booklet needs both the right type and a source. Missing either, there is no frame and
  // nothing to scroll to.
  it.each([
    { program: { type: 'ISSUU', src: '/booklets/1' }, booklets: 1 },
    { program: { type: 'PAPER', src: '/booklets/1' }, booklets: 0 },
    { program: { type: 'ISSUU' }, booklets: 0 },
  ])('opens at the booklet of $program', ({ program, booklets }) => {
    // Replaced on the prototype, since the element to scroll to does not exist yet. It is restored
    // at the end, because clearing mocks would leave the replacement in place.
    const scrollIntoView = vi.spyOn(Element.prototype, 'scrollIntoView').mockReturnValue();
    const eventItem = { ...order.eventItem, additionalEventInfo: { program } } as EventItem;
    const { all, fixture } = open({
      orderList: [{ ...order, eventItem }],
      query: { showProgram: 'true' },
    });
    fixture.componentInstance.ionViewDidEnter();

    expect(all('iframe').map((frame) => frame.getAttribute('src'))).toEqual(
      Array(booklets).fill('/booklets/1'),
    );
    expect(scrollIntoView).toHaveBeenCalledTimes(booklets);
    scrollIntoView.mockRestore();
  });

  it('puts the ticket in the middle into the wallet, unless it is cancelled', async () => {
    const { choose, carousel, actions, store } = open();
    // Repeated until the carousel exists. The speed of 0 skips the animation, so the active index
    // is right as soon as the call returns.
    await waitFor(() => carousel().slideTo(1, 0));
    choose('wallet');
    await waitFor(() => expect(ticketExport.openPassbook).toHaveBeenCalledExactlyOnceWith('B', order));

    carousel().slideTo(2, 0);
    choose('wallet');
    await waitFor(() => expect(actions).toContainEqual(showToast('ticket-details.cancelled')));
    // Still the one call for B: the cancelled ticket C led to a toast and never reached the
    // export.
    expect(ticketExport.openPassbook).toHaveBeenCalledOnce();

    // The same cancelled ticket goes through once the user is an admin.
    signIn(store, { id: 7, roles: [{ type: UserRole.Admin }] });
    choose('wallet');
    await waitFor(() => expect(ticketExport.openPassbook).toHaveBeenLastCalledWith('C', order));
  });

  // A tablet loses the wallet on iOS but keeps it on Android. The last row stays on the default
  // iPhone and lacks only the delivery to a phone.
  it.each([
    { runtime: { isTablet: true }, isOffered: false },
    { runtime: { isTablet: true, platform: 'android' }, isOffered: true },
    { orderList: [{ ...order, deliveryOptionPhoneActive: false }], isOffered: false },
  ])('offers the wallet where there is one: $isOffered', ({ isOffered, ...setting }) => {
    const { choose, all } = open(setting);
    choose('wallet');
    expect(createPopover).toHaveBeenCalledWith(
      expect.objectContaining({
        componentProps: expect.objectContaining({ isPassbookAvailable: isOffered }) as unknown,
      }),
    );
    // The page has a wallet icon of its own, which must follow the same condition as the menu.
    expect(!!all('ion-icon[name=wallet-outline]').length).toBe(isOffered);
  });

  it('leads on from the menu', async () => {
    const { choose } = open();
    choose('event');
    // The prefix of the stubbed router service comes first, which shows that the page opens within
    // the current tab.
    await waitFor(() => expect(navigateForward.mock.lastCall?.[0]).toEqual(['../../', 'performances', 5]));
    choose('venue');
    await waitFor(() => expect(navigateForward.mock.lastCall?.[0]).toEqual(['../../', 'hostdetails', 4]));
    choose('calendar');
    await waitFor(() => expect(ticketExport.openICal).toHaveBeenCalledWith(order));
  });

  it('lets people wait while the confirmation is sent again, and then says how it went', async () => {
    const { choose, actions, http } = open();
    // Both outcomes run on one page, so the second round also proves that the menu and the loading
    // indicator can be used again.
    for (const outcome of ['success', 'error']) {
      choose('resend');
      const request = await waitFor(() => http.expectOne(`${ADDRESS}/resend`));
      // Until the answer arrives there is no toast, and the indicator is up and stays up.
      expect(actions).toEqual([]);
      expect(loading.present).toHaveBeenCalledOnce();
      expect(loading.dismiss).not.toHaveBeenCalled();

      if (outcome === 'success') request.flush('');
      else request.error(new ProgressEvent('offline'));
      // Taking the actions out empties the record, so the next round can again start by expecting
      // none.
      expect(actions.splice(0)).toEqual([showToast(`ticket-details.resend.${outcome}`)]);
      expect(loading.dismiss).toHaveBeenCalledOnce();
      vi.clearAllMocks();
    }
  });

  it('shares a ticket with a link to its event, and without one when that fails', async () => {
    const { all, store } = open();
    // The second share icon belongs to the second ticket, hence B in what follows.
    const share = () => all('ion-icon[name=share-outline]')[1].click();
    // A failed link must not stop the sharing: the service is still called, with undefined in its
    // place.
    createBranchUniversalObject.mockRejectedValueOnce(new Error('no network'));
    share();
    await waitFor(() => expect(ticketExport.share).toHaveBeenLastCalledWith('B', order, undefined));

    signIn(store);
    createBranchUniversalObject.mockResolvedValueOnce('link');
    share();
    await waitFor(() => expect(ticketExport.share).toHaveBeenLastCalledWith('B', order, 'link'));
    // The link names event 5 and performance 51, not the ticket. The user id is there because of
    // the sign-in, and the picture is undefined as the event has none.
    expect(createBranchUniversalObject).toHaveBeenLastCalledWith(
      {
        canonicalIdentifier: 'lk/ticket',
        title: 'Tosca & Co',
        contentDescription: 'Great Hall',
        contentImageUrl: undefined,
        contentMetadata: {
          userId: 7,
          deeplink_url: 'performances/5/51',
          $deeplink_path: 'performances/5/51',
          $android_deeplink_path: 'performances/5/51',
          $ios_deeplink_path: 'performances/5/51',
        },
      },
      true,
    );
  });
});
