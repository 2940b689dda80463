/*
 * Drives PermissionsEffects with a store and a fake HTTP backend. A test dispatches actions, takes
 * the requests that come out one at a time, answers them in a chosen order and then looks at the
 * recorded actions or the selected state. The list of recorded actions is shared by the tests
 * through `beforeEach` and emptied in the middle of a test, so that the comparison starts at the
 * answer under test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { Permission } from '@app/core/records';
import { FRIEND_RELATIONS } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { PermissionSelectors } from '@app/store/permission/permission.selectors';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PermissionsEffects } from './permissions.effects';

const { fetchError, fetchSingleSuccess } = PermissionsActions;
const FAILED = { status: 500, statusText: 'failed' };
const permission: Permission = {
  id: 3,
  permissionState: 'APPROVED',
  permitter: { id: 1 },
  permittee: { id: 2 },
};

describe('PermissionsEffects', () => {
  let store: Store;
  let actions: Action[];

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [PermissionsEffects] })] });
    store = TestBed.inject<Store>(Store);
    actions = recordActions();
  });

  // Matching takes the requests out of the controller, so a second look finds just those opened
  // since. `nextCall` keeps the first one and drops others found in the same look, which suits
  // effects that send one at a time.
  const pending = () => TestBed.inject(HttpTestingController).match(() => true);
  const nextCall = () => waitUntil(() => pending()[0]);
  // The keys are the ids of the permissions, not of the people: the fixture yields 3, while its
  // users are 1 and 2.
  const permitted = () => store.selectSignal(PermissionSelectors.selectPermittedUsers)().keySeq().toArray();

  it.each([
    {
      action: PermissionsActions.approve({ id: 3 }),
      path: '/permission/3/approve?',
      looks: true,
      answer: permission,
      success: [
        fetchSingleSuccess({ permission }),
        FriendsActions.fetch({ stati: ['APPROVED', 'INVITEDBYFRIEND'], fetchWishlist: true }),
      ],
      failure: fetchError(),
    },
    {
      action: PermissionsActions.reject({ id: 3 }),
      path: '/permission/3/reject?',
      looks: true,
      answer: permission,
      success: [
        fetchSingleSuccess({ permission }),
        FriendsActions.rejectSuccess(),
        FriendsActions.fetch({ stati: FRIEND_RELATIONS, fetchWishlist: false }),
      ],
      failure: fetchError(),
    },
    {
      action: PermissionsActions.blockUser({ userId: 8 }),
      path: '/permission/8/block?',
      answer: 'OK',
      success: [PermissionsActions.blockUserSuccess()],
      failure: PermissionsActions.blockUserError(),
    },
    {
      action: PermissionsActions.request({ email: 'ida+1@example.test' }),
      path: '/permission/request?userEmail=ida%2B1@example.test&',
      answer: 'OK',
      success: [PermissionsActions.requestSuccess()],
      failure: PermissionsActions.requestError(),
    },
  ])('lets "$action.type" wait for the one before, even if that fails', async (row) => {
    const { action, path, looks, answer, success, failure } = row;
    store.dispatch(action);
    // The same action again, to stand in the queue behind the first.
    store.dispatch(action);
    const first = await nextCall();
    // With a string, `toMatch` looks for a part, so the host in front doesn't matter. The plus of
    // the mail address has to arrive as %2B, because a bare plus in a query is commonly read as a
    // space.
    expect(first.request.urlWithParams).toMatch(`/rest${path}salesChannelKey=lk`);
    // The second action must not have sent anything while the first is unanswered.
    expect(pending()).toEqual([]);
    // Emptied in place, as the recorder goes on writing to this same array. It drops the two
    // dispatched actions.
    actions.length = 0;
    first.flush(null, FAILED);
    // After a failed approve or reject, the permissions are read to see whether it took effect
    // after all. Permission 3 is still REQUESTED here, so the failure stands.
    if (looks) (await nextCall()).flush([{ ...permission, permissionState: 'REQUESTED' }]);
    (await nextCall()).flush(answer);
    // The error of the first action comes before the successes of the second, which shows that the
    // effect outlived the failure.
    expect(actions).toEqual([failure, ...success]);
  });

  it.each([
    { action: PermissionsActions.approve({ id: 3 }), held: [permission], state: 'APPROVED' },
    { action: PermissionsActions.reject({ id: 3 }), held: [], state: 'REJECTED' },
  ])('knows that "$action.type" is done, though the answer got lost', async ({ action, held, state }) => {
    store.dispatch(action);
    // An error without a status leaves open whether the back end has done the work.
    (await nextCall()).error(new ProgressEvent('error'));
    actions.length = 0;
    // For approve, finding permission 3 as APPROVED proves the success. For reject, its absence
    // from the list does.
    (await nextCall()).flush(held);
    expect(actions[0]).toMatchObject({
      type: fetchSingleSuccess.type,
      permission: { id: 3, permissionState: state },
    });
  });

  it('keeps the list when a request fails, until somebody signs in', async () => {
    store.dispatch(PermissionsActions.fetch());
    (await nextCall()).flush([permission]);
    expect(permitted()).toEqual([3]);

    store.dispatch(PermissionsActions.fetch());
    (await nextCall()).flush(null, FAILED);
    expect(permitted()).toEqual([3]);
    // A single permission that is no longer approved leaves the selection.
    store.dispatch(fetchSingleSuccess({ permission: { ...permission, permissionState: 'REJECTED' } }));
    expect(permitted()).toEqual([]);

    // Puts the permission back, so that the empty list below can be due to the reset alone.
    store.dispatch(fetchSingleSuccess({ permission }));
    store.dispatch(AuthActions.resetAfterAuth());
    expect(permitted()).toEqual([]);
  });
});
