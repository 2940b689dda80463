/*
 * Runs the wish list page in a browser against the real friends effects, with the back end played
 * by Angular's HTTP testing controller. One long test leads a single page through several visits:
 * failure and retry, an empty list, a list with an event, and a change of user in the middle of a
 * call. Each visit is started by calling the Ionic hook by hand, and its request has to be
 * answered before the next.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RouterService } from '@app/core/routing/router.service';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { provideTestApp } from '@testing/app';
import { event, listOf } from '@testing/content';
import { FriendsEffects } from '../friends.effects';
import { FriendWishlistPage } from './friend-wishlist.page';

it('calls a wish list empty only when it knows, and leads to its events', async () => {
  const navigateForward = vi.fn();
  // The id is text, as in a real route, so the page's conversion to a number is covered too.
  const route = { snapshot: { paramMap: convertToParamMap({ id: '1' }) } };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ effects: [FriendsEffects] }),
      { provide: ActivatedRoute, useValue: route },
      { provide: ModalController, useValue: {} },
      { provide: NavController, useValue: { navigateForward } },
      { provide: RouterService, useValue: { getPrefix: () => '../../' } },
      { provide: SubscriptionProvider, useValue: {} },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // expectOne throws unless exactly one open request matches, and takes that one out. Each call
  // therefore also proves that the page hasn't asked twice.
  const wishlist = () =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/1/wishlist'));
  const mika = { id: 1, permissionId: 10, firstname: 'Mika', email: '', status: 'APPROVED' } as const;
  const isEmpty = page.getByText('favourites.empty-friend');

  const fixture = TestBed.createComponent(FriendWishlistPage);
  // As high as a phone, or the header would lie over what is tapped.
  (fixture.nativeElement as HTMLElement).style.cssText = 'position: fixed; inset: 0';
  // Dispatched directly and not through fetchSingle, whose effect would ask for the wish list as
  // well and spoil the count of requests.
  store.dispatch(FriendsActions.fetchSingleSuccess({ friend: mika, status: 'APPROVED' }));
  fixture.componentInstance.ionViewDidEnter();
  await expect.element(page.getByLabelText('loading.labels.wait')).toBeVisible();
  wishlist().error(new ProgressEvent('offline'));
  await page.getByText('button.retry').click();
  wishlist().flush(listOf());
  await expect.element(isEmpty).toBeVisible();

  fixture.componentInstance.ionViewDidEnter();
  wishlist().flush(listOf(event(7)));
  await page.getByText('Event 7').click();
  // One tap has to give one navigation: the prefix, the path and the event's id 7, relative to the
  // page's own route.
  expect(navigateForward.mock.calls).toEqual([
    [['../../', 'performances', 7], { relativeTo: route, queryParams: { preloaded: true } }],
  ]);

  // A list that had an event has to become empty again, so the new answer must replace the old
  // one.
  fixture.componentInstance.ionViewDidEnter();
  wishlist().flush(listOf());
  await expect.element(isEmpty).toBeVisible();

  fixture.componentInstance.ionViewDidEnter();
  wishlist().flush(listOf(event(7)));
  await expect.element(page.getByText('Event 7')).toBeVisible();
  fixture.componentInstance.ionViewDidEnter();
  // Held open on purpose, so that the change of user finds a call to cancel. As it is already
  // taken out of the controller, the next wishlist() finds the repeated call alone.
  const forVisitor = wishlist();
  store.dispatch(AuthActions.resetAfterAuth());
  expect(forVisitor.cancelled).toBe(true);
  await expect.element(page.getByText('Event 7')).not.toBeInTheDocument();
  wishlist().flush(listOf());
  // The friend isn't known any more, as after a reload of the page.
  await expect.element(page.getByText('favourites.noselected.chip')).toBeVisible();
  await expect.element(isEmpty).not.toBeInTheDocument();
});
