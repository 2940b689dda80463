/*
 * Drives the friend's profile page through its dialog and the store, with loading indicator and
 * navigation mocked. Each test sets the cookies to let the page fetch the friend, then dispatches
 * the answers that a back end would cause. The first test follows a removal through no, failure
 * and success. The others check the text shown when there is no friend to display.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { FriendRelation } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { FriendProfilePage } from './friend-profile.page';

/**
 * The two ids differ on purpose of the checks: the profile is fetched by 1, the friendship
 * rejected by 10. The markup in the name must reach the screen as plain text, although the alert
 * is set to read HTML.
 */
const friend = { id: 1, permissionId: 10, firstname: '<b>Mika</b>', email: '', status: 'APPROVED' } as const;
const found = (status: FriendRelation) =>
  FriendsActions.fetchSingleSuccess({ friend: { ...friend, status }, status });
const reject = PermissionsActions.reject({ id: 10 });
const failure = showToast('friends.remove-friend.error');
const navigateBack = vi.fn(() => Promise.resolve(true));
const loading = { isUp: false, present: vi.fn(), dismiss: vi.fn() };

beforeEach(() => {
  navigateBack.mockClear();
  // `isUp` follows the latest call, so a test can ask whether the indicator is showing at a given
  // moment instead of counting calls.
  loading.present.mockImplementation(() => Promise.resolve(void (loading.isUp = true)));
  loading.dismiss.mockImplementation(() => Promise.resolve(void (loading.isUp = false)));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ lang: 'de' }),
      provideIonicAngular({ animated: false, innerHTMLTemplatesEnabled: true }),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ id: '1' }) } } },
      { provide: LoadingProvider, useValue: loading },
      { provide: NavController, useValue: { navigateBack } },
      { provide: RouterService, useValue: {} },
    ],
  });
});

it('removes a friend only after a yes, and listens to the answer to that alone', async () => {
  const store = TestBed.inject<Store>(Store);
  // Only this message gets a translation, as the name has to be filled in. The other texts are
  // found by their keys.
  TestBed.inject(TranslateService).setTranslation('de', {
    friends: { 'remove-friend': { alert: { message: 'Remove {{firstname}}?' } } },
  });
  // Must stand before the page is created, or an early fetch would be missed.
  const actions = recordActions();
  const fixture = TestBed.createComponent(FriendProfilePage);
  store.dispatch(CookiesActions.setCookies({ cookies: {} }));
  await fixture.whenStable();
  expect(actions).toContainEqual(FriendsActions.fetchSingle({ id: 1 }));
  store.dispatch(FriendsActions.fetchSingleSuccess({ friend, status: 'APPROVED' }));
  await fixture.whenStable();

  // Waits until the dialog has gone, so that the next round finds one dialog and not also the
  // closing one.
  const answer = async (name: string) => {
    (page.getByText('friends.remove-friend.title').element() as HTMLElement).click();
    await expect.element(page.getByText('Remove <b>Mika</b>?')).toBeVisible();
    await page.getByRole('alertdialog').getByRole('button', { name }).click();
    await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
  };
  await answer('button.no');
  // After a no, neither answer concerns this page. The count of toasts at the end also covers this
  // error.
  store.dispatch(PermissionsActions.fetchError());
  store.dispatch(FriendsActions.rejectSuccess());
  expect(actions).not.toContainEqual(reject);

  await answer('button.yes');
  await expect.poll(() => actions).toContainEqual(reject);
  expect(loading.isUp).toBe(true);
  store.dispatch(PermissionsActions.fetchError());
  // A failure takes the indicator down, shows the toast and leaves the user on the page, where the
  // removal can be tried again.
  await expect.poll(() => actions.at(-1)).toEqual(failure);
  expect(loading.isUp).toBe(false);
  expect(navigateBack).not.toHaveBeenCalled();

  await answer('button.yes');
  // Looks at the last action, since the list already contains the `reject` of the previous round.
  await expect.poll(() => actions.at(-1)).toEqual(reject);
  store.dispatch(FriendsActions.rejectSuccess());
  await expect.poll(() => navigateBack.mock.calls).toEqual([['/app/community']]);
  // The removal is over, so this error must not be taken for its answer.
  store.dispatch(PermissionsActions.fetchError());
  await fixture.whenStable();
  expect(loading.isUp).toBe(false);
  // Three errors were dispatched: after the no, during the first removal and after the second.
  // Only the middle one may have led to a toast.
  expect(actions.filter(({ type }) => type === failure.type)).toEqual([failure]);
});

// In the third case the friend is found at first, then a newly fetched list of approved friends
// comes without them. That must read the same as somebody who was never approved.
it.each([
  { who: 'can not be loaded', answers: [FriendsActions.fetchError()], text: 'loading.failed-or-gone' },
  { who: 'is no friend', answers: [found('INVITEDFRIEND')], text: 'generic.error.ENTITYNOTFOUND' },
  {
    who: 'is no friend any more',
    answers: [found('APPROVED'), FriendsActions.fetchSuccess({ friends: [], status: 'APPROVED' })],
    text: 'generic.error.ENTITYNOTFOUND',
  },
])('says so when somebody $who', async ({ answers, text }) => {
  const store = TestBed.inject<Store>(Store);
  await TestBed.createComponent(FriendProfilePage).whenStable();
  store.dispatch(CookiesActions.setCookies({ cookies: {} }));
  // Runs pending effects now, so that the page reacts to the cookies before the answers arrive.
  TestBed.tick();
  for (const answer of answers) store.dispatch(answer);
  await expect.element(page.getByText(text)).toBeVisible();
});
