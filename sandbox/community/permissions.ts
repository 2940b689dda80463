/*
 * Lets customers ask each other for permission to book, answer such requests, list them and block
 * users. A request is an entry among the friends of both accounts, tied together by one permission
 * id, and its status tells each side who has asked. Asking creates or reuses that entry and mails
 * an invitation, unless the other side has asked already or agreed. Approving and rejecting share
 * answerRequest, and toPermission turns an entry into the record that the app reads.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { PermissionState } from '../../src/app/core/records/community.ts';
import { FriendRelation } from '../../src/app/core/records/enums.ts';
import type { Friend, Permission } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { notFound } from '../server/errors.ts';
import { email, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findByEmail } from '../server/state.ts';
import { findFriend, introduce, settle, toPerson } from './friendship.ts';
import { openInvitation } from './invitation-pages.ts';

/** Friends let each other book tickets in their name. The app changes all of this by GET requests. */
export function permissionCalls(state: State): Hono {
  function answerRequest(c: Context, permissionState: PermissionState): Permission {
    const account = customerOf(state, c);
    const id = wholeNumber(c.req.param(), 'id');
    // Only the caller's own entries are searched, so the id of a request between two other people
    // is refused like one that does not exist.
    const friend = account.friends?.find(({ permissionId }) => permissionId === id);
    const isApproved = permissionState === PermissionState.APPROVED;
    // Only the other side can grant a request.
    if (!friend || (isApproved && friend.status === FriendRelation.InvitedFriend)) {
      throw notFound(`There is no request ${id} to you.`);
    }
    settle(state, id, isApproved);
    // The given state has to override the one from toPermission, which knows only approved and
    // requested and could not report a rejection.
    return { ...toPermission(account, friend), permissionState };
  }

  return new Hono()
    .get('/permission', (c) => {
      const account = customerOf(state, c);
      return c.json((account.friends ?? []).map((friend) => toPermission(account, friend)));
    })
    .get('/permission/request', (c) => {
      const account = customerOf(state, c);
      const address = email(readQuery(c), 'userEmail');
      const other = findByEmail(state, address);
      // The customer's own address is refused in the same way as an unknown one.
      if (!other || other === account) throw notFound(`Nobody else has the address ${address}.`);
      const friend = findFriend(account, other);
      if (friend?.status === FriendRelation.InvitedByFriend) {
        // The other has asked first. To ask back is to agree.
        settle(state, friend.permissionId, true);
      } else if (friend?.status !== FriendRelation.Approved) {
        // A pending request keeps its id, so asking again sends another mail but adds no second
        // entry.
        const id = friend?.permissionId ?? introduce(account, other, FriendRelation.InvitedFriend);
        state.sendMail({
          to: address,
          text: `${account.user.firstname} would like to book tickets in your name:`,
          link: openInvitation(state, id),
        });
      }
      return c.body(null, 204);
    })
    .get('/permission/:id/approve', (c) => c.json(answerRequest(c, PermissionState.APPROVED)))
    .get('/permission/:id/reject', (c) => c.json(answerRequest(c, PermissionState.REJECTED)))
    .get('/permission/:userId/block', (c) => {
      // The number in this path is a user's id, not that of a permission as in the two calls
      // above. The ratings leave out authors on this list, and an id that is on it twice has no
      // further effect there.
      const account = customerOf(state, c);
      account.blockedUsers = [...(account.blockedUsers ?? []), wholeNumber(c.req.param(), 'userId')];
      return c.body(null, 204);
    });
}

/** The one who has asked is the one who wants to book for the other. */
function toPermission({ user }: Account, { permissionId, status, ...friend }: Friend): Permission {
  const me = toPerson(user);
  // When Ilva asks Emil, his entry says InvitedByFriend and makes him the permitter. Hers says
  // InvitedFriend, which also puts Emil first, so both see the same roles. Once approved, each
  // side sees the friend as the permitter.
  const [permitter, permittee] = status === FriendRelation.InvitedByFriend ? [me, friend] : [friend, me];
  return {
    id: permissionId,
    permissionState:
      status === FriendRelation.Approved ? PermissionState.APPROVED : PermissionState.REQUESTED,
    permitter,
    permittee,
  };
}
