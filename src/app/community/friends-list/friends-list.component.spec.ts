/*
 * Tests the list of friends together with the real friends and permissions effects and the shared
 * dialogs. Only the login, the modals and the back end are played. A test usually signs in, shows
 * the component, answers the open requests by relation, and then looks at buttons and alerts as a
 * user would. The helpers take requests out of the testing controller when they find them, so the
 * order of these calls decides what a later one sees.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import type { ObtainedUser } from '@app/checkout/obtain-other-user/obtain-other-user.component';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Friend, FriendRelation } from '@app/core/records';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { FriendsEffects } from '../friends.effects';
import { PermissionsEffects } from '../permissions.effects';
import { FriendsListComponent } from './friends-list.component';

/**
 * The permission's id is ten times the person's, so the two never coincide here: Elin is 3 and her
 * permission 30. A call that used the wrong id would miss the expected address.
 */
const person = (id: number, status: FriendRelation, fields: Partial<Friend> = {}): Friend => ({
  id,
  permissionId: id * 10,
  email: `${id}@example.test`,
  status,
  ...fields,
});
/**
 * One person for each relation: a friend, somebody who has asked, and somebody who has been asked.
 * Emil has no last name.
 */
const mika = person(1, 'APPROVED', { firstname: 'Mika', lastname: 'Weidenlicht' });
const elin = person(3, 'INVITEDBYFRIEND', { firstname: 'Elin', lastname: 'Moosberg' });
const emil = person(4, 'INVITEDFRIEND', { firstname: 'Emil' });

const alert = page.getByRole('alertdialog');
const button = (name: string | RegExp) => page.getByRole('button', { name });

describe('FriendsListComponent', () => {
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  const onDidDismiss = vi.fn<() => Promise<{ data?: ObtainedUser }>>();
  const create = vi.fn();
  let store: Store;
  let backend: HttpTestingController;

  // The mocks are shared by all tests, so calls and results of the one before have to go. The
  // reset also takes away what create resolves to, which is why that is set again.
  beforeEach(() => {
    loginWithModal.mockReset();
    onDidDismiss.mockReset();
    create.mockReset().mockResolvedValue({ present: () => Promise.resolve(), onDidDismiss });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [FriendsEffects, PermissionsEffects] }),
        provideIonicAngular({ animated: false }),
        { provide: LoginService, useValue: { loginWithModal } },
        { provide: ModalController, useValue: { create } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    store.dispatch(CookiesActions.setCookies({ cookies: {} }));
  });

  // First the user is stored, then the change of user is announced. FriendsEffects listens for the
  // second action.
  const signIn = (id: number) => {
    store.dispatch(AuthActions.persistLogin({ user: { id, authenticated: true } }));
    store.dispatch(AuthActions.resetAfterAuth());
  };

  // Inputs are set before the first wait, as the component reads fetchWishlist at the moment it
  // loads its list.
  async function show(inputs: object = {}) {
    const fixture = TestBed.createComponent(FriendsListComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    return fixture;
  }

  // Unlike expectOne, match accepts any number of requests, none included. It removes what it
  // returns, so a second call yields just those that have come since.
  const requests = (path: string) => backend.match(({ urlWithParams }) => urlWithParams.includes(path));
  // Answers each open list request with the people of its relation and returns the relations in
  // the order asked. answer(mika, elin) sends Mika for APPROVED, nobody for INVITEDFRIEND and Elin
  // for INVITEDBYFRIEND. The question mark in the path leaves out wish list calls such as
  // /friends/1/wishlist.
  const answer = (...people: Friend[]) =>
    requests('/friends?').map((call) => {
      const status = call.request.params.get('status');
      call.flush(people.filter((friend) => friend.status === status));
      return status;
    });

  it('shows a visitor their friends as soon as they have signed in, and new ones after a night', async () => {
    const fixture = await show();
    // Without the question mark this covers every call about friends: a visitor causes none.
    expect(requests('/friends')).toEqual([]);
    signIn(7);
    await fixture.whenStable();
    expect(answer(mika)).toEqual(['APPROVED', 'INVITEDFRIEND', 'INVITEDBYFRIEND']);
    await expect.element(button(/Mika W\./)).toBeVisible();

    store.dispatch(NativeShellActions.renewLists());
    await fixture.whenStable();
    answer(mika, elin);
    await expect.element(button(/Elin/)).toBeVisible();
  });

  it('believes no list that was asked for before a request was answered', async () => {
    signIn(7);
    await show();
    // All three calls are held, and only the last is answered before Elin's request is approved.
    // The other two are still under way at that moment.
    const [approved, pending, received] = requests('/friends?');
    received.flush([elin]);
    await button(/Elin/).click();
    await alert.getByRole('button', { name: 'friends.request.approve' }).click();
    // The user, 7, permits Elin, 3. Her permission has the id 30.
    const permission = { id: 30, permissionState: 'APPROVED', permitter: { id: 7 }, permittee: { id: 3 } };
    (await waitUntil(() => requests('/approve')[0])).flush(permission);

    // The approval changes two relations, so those are asked for again and the older call for
    // APPROVED is given up. Its answer wouldn't have contained Elin.
    expect(approved.cancelled).toBe(true);
    // The approval doesn't touch this relation, so its first call goes on. Flushing would throw
    // had it been cancelled.
    pending.flush([emil]);
    expect(answer({ ...elin, status: 'APPROVED' })).toEqual(['APPROVED', 'INVITEDBYFRIEND']);
    await expect.element(button(/Elin M\./)).toBeVisible();
    await expect.element(button(/Emil/)).toBeVisible();
  });

  it('shows requests although another page has just asked for friends alone', async () => {
    signIn(7);
    store.dispatch(FriendsActions.fetch({ stati: ['APPROVED'], fetchWishlist: false }));
    // Taken out here, so that answer() below doesn't come across it: a cancelled request can't be
    // flushed.
    const [former] = requests('/friends?');
    await show();
    // The component's own call for APPROVED has replaced the former one, and the other relations
    // are asked for beside it.
    expect(former.cancelled).toBe(true);
    answer(mika, elin, emil);
    for (const name of [/Mika/, /Elin/, /Emil/]) await expect.element(button(name)).toBeVisible();
  });

  it('hides what its host has no use for, and names everybody', async () => {
    signIn(7);
    await show({ showAddFriend: false, showFriendRequests: false });
    // Elin and Emil are delivered all the same. The inputs hide the requests but don't keep them
    // from being fetched.
    answer(mika, person(2, 'APPROVED'), elin, emil);
    await expect.element(button(/Mika W\./)).toBeVisible();
    const names = page
      .getByRole('button')
      .elements()
      .map((each) => each.ariaLabel ?? each.textContent);
    // Mika's button reads as the initials 'M W' followed by 'Mika W.'. Person 2 has given no name,
    // so the e-mail address stands in. Line breaks from the template are folded into single spaces
    // first.
    expect(names.map((name) => name.replace(/\s+/g, ' ').trim())).toEqual(['M W Mika W.', '2@example.test']);
  });

  // An undefined choice means that the alert is dismissed by its backdrop. An undefined call means
  // that nothing may be sent: closing or keeping changes nothing.
  it.each([
    { of: elin, choose: 'friends.request.approve', call: '/permission/30/approve' },
    { of: elin, choose: 'friends.request.reject', call: '/permission/30/reject' },
    { of: elin, choose: undefined, call: undefined },
    { of: emil, choose: 'friends.pendingRequest.delete', call: '/permission/40/reject' },
    { of: emil, choose: 'friends.pendingRequest.keep', call: undefined },
    { of: emil, choose: undefined, call: undefined },
  ])('asks about the request of $of.firstname, and "$choose" leads to $call', async (row) => {
    signIn(7);
    await show();
    answer(elin, emil);
    const request = button(RegExp(row.of.firstname!));
    await expect.element(request).toBeVisible();
    // Both clicks are made directly on the element, with nothing awaited between them, so the
    // second arrives before an alert can cover the button.
    for (let tap = 0; tap < 2; tap++) (request.element() as HTMLElement).click();
    await expect.element(alert).toBeVisible();
    expect(document.querySelectorAll('ion-alert').length).toBe(1);

    // Recording starts once the dialog is open, so what loaded the list doesn't count.
    const actions = recordActions();
    if (row.choose) await alert.getByRole('button', { name: row.choose }).click();
    else await document.querySelector('ion-alert')!.dismiss(undefined, 'backdrop');
    await expect.element(alert).not.toBeInTheDocument();
    if (!row.call) {
      // An answer would have been dispatched by now. Its call comes later, as the code for it loads on demand.
      await new Promise((resolve) => setTimeout(resolve));
      return expect(actions).toEqual([]);
    }
    const call = await waitFor(() => backend.expectOne(({ url }) => url.endsWith(row.call)));
    call.flush(null, { status: 500, statusText: 'failed' });
    // The failed call is followed by one for the permissions, which says that the request is still
    // open. The toast is expected after that.
    const held = [{ id: row.of.permissionId, permissionState: 'REQUESTED' }];
    backend.expectOne(({ url }) => url.endsWith('/permission')).flush(held);
    await expect.poll(() => actions).toContainEqual(showToast('friends.remove-friend.error'));
  });

  // Where stati is missing, the two lists that may have changed are expected. Cancelling has an
  // empty array instead, which ?? keeps, so no request at all is expected there.
  it.each([
    { what: 'cancelled', result: undefined, stati: [], isTold: false },
    { what: 'a friend', result: { email: 'a@b', hasPermission: true }, isTold: false },
    { what: 'asked', result: { email: 'a@b', hasPermission: false }, isTold: true },
    { what: 'registered', result: { email: 'a@b', user: { id: 5 } }, isTold: true },
  ])('says that somebody is invited: $isTold, when $what', async ({ result, stati, isTold }) => {
    onDidDismiss.mockResolvedValue({ data: result });
    signIn(7);
    await show({ fetchWishlist: false });
    // Clears away the three calls of the first load, or they would be counted with those that
    // adding causes.
    answer();
    await button('button.add').click();
    await expect.poll(() => onDidDismiss.mock.calls.length).toBe(1);
    await expect.poll(() => answer()).toEqual(stati ?? ['APPROVED', 'INVITEDFRIEND']);
    // The alert waits for its button, so it has to be answered before its absence can be checked.
    if (isTold) await alert.getByRole('button', { name: 'Ok' }).click();
    await expect.element(alert).not.toBeInTheDocument();
  });

  it('lets a visitor sign in before they add a friend', async () => {
    onDidDismiss.mockResolvedValue({});
    await show();
    // The first attempt ends at the login: refused, it must not lead to the dialog that asks for a
    // person. The second goes through, although the mock changes nothing in the store, because the
    // result of the login is what counts.
    loginWithModal.mockResolvedValueOnce(false);
    await button('button.add').click();
    await expect.poll(() => loginWithModal.mock.calls.length).toBe(1);
    expect(create).not.toHaveBeenCalled();

    loginWithModal.mockResolvedValueOnce(true);
    await button('button.add').click();
    await expect.poll(() => create.mock.calls.length).toBe(1);
  });
});
