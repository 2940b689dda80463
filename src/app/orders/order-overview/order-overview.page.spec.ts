/*
 * Checks what OrderOverviewPage shows to visitors and customers, which tab it opens on and when it
 * offers a way back. open() feeds the page through the router: the navigation state picks the tab,
 * the route's data says whether it is a root page. It starts signed out, and signIn() turns the
 * visitor into a customer while the page stays open.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RouterService } from '@app/core/routing/router.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { OrdersActions } from '@app/store/orders/orders.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { show } from '@testing/content';
import { OrderOverviewPage } from './order-overview.page';

function open({ state = {}, rootPage = false } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: ActivatedRoute, useValue: { snapshot: { data: { rootPage } } } },
      { provide: NavController, useValue: {} },
      { provide: Router, useValue: { currentNavigation: () => ({ extras: { state } }) } },
      { provide: RouterService, useValue: {} },
      { provide: ModalController, useValue: {} },
      { provide: LoginService, useValue: {} },
    ],
  });
  const store = TestBed.inject(Store);
  const page = show(OrderOverviewPage);
  return {
    ...page,
    actions: recordActions(),
    // No Ionic outlet is at work here, so the test calls the hook itself.
    enter: () => page.fixture.componentInstance.ionViewWillEnter(),
    // Sets the login and then the cookies, as the page's other spec does to start a session. The
    // tick redraws the tabs for the customer.
    signIn: () => {
      store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
      store.dispatch(CookiesActions.setCookies({ cookies: {} }));
      TestBed.tick();
    },
  };
}

describe('OrderOverviewPage', () => {
  it('invites visitors to sign in, and asks for the orders whenever a customer comes', () => {
    const { all, texts, actions, enter, signIn } = open({ rootPage: true });
    enter();
    expect(actions).toEqual([]);
    // One invitation for each of the two tabs.
    expect(texts('qz-super-tab p')).toEqual(Array(2).fill('order-overview.login-description'));
    expect(all('qz-login-button')).toHaveLength(2);

    signIn();
    expect([all('qz-login-button').length, all('qz-orders-tab').length]).toEqual([0, 2]);
    // Drops what signing in has set off, so that only the visit is measured. The array is emptied
    // in place because the recorder goes on writing to it.
    actions.length = 0;
    enter();
    // Compares the whole list: a visit asks once, for the first ten orders, and does nothing else.
    expect(actions).toEqual([OrdersActions.fetchCurrentThrottled({ offset: 0, limit: 10 })]);
  });

  it.each([
    { state: { archive: true }, selected: 'order-overview.archive' },
    { state: { archive: false }, selected: 'order-overview.current' },
  ])('opens on $selected for $state', async ({ state, selected }) => {
    const { texts } = open({ state });
    // The tab is selected some time after the first drawing, hence the poll.
    await expect.poll(() => texts('[aria-selected=true]')).toEqual([selected]);
  });

  // A page that is a tab of its own has nothing to go back to. The title is the same either way.
  it.each([
    { rootPage: true, wayBack: 0 },
    { rootPage: false, wayBack: 1 },
  ])('has a way back unless it is a tab of its own: $rootPage', ({ rootPage, wayBack }) => {
    const { all, texts } = open({ rootPage });
    expect(all('qz-back-button')).toHaveLength(wayBack);
    expect(texts('ion-title')).toEqual(['order-overview.my-tickets']);
  });
});
