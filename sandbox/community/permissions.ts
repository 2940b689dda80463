import { Hono } from 'hono';
import { FriendRelation, PermissionState } from '../../src/app/core/records/enums.ts';
import type { Friend, Permission } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { notFound } from '../server/errors.ts';
import { email, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findByEmail } from '../server/state.ts';
import { introduce } from './friendship.ts';

/** Friends let each other book tickets in their name. The app changes all of this by GET requests. */
export function permissionCalls(state: State): Hono {
  let lastId = 100;

  /** Settles a request, for both sides if both have an account. */
  function settle(account: Account, permissionId: number, state: PermissionState): Permission {
    const friend = account.friends?.find((known) => known.permissionId === permissionId);
    const isApproved = state === PermissionState.APPROVED;
    // Nobody grants a request of their own.
    if (!friend || (isApproved && friend.status === FriendRelation.InvitedFriend)) {
      throw notFound(`There is no request ${permissionId} to you.`);
    }
    for (const each of accounts.values()) {
      each.friends = each.friends?.flatMap((known) => {
        if (known.permissionId !== permissionId) return known;
        return isApproved ? { ...known, status: FriendRelation.Approved } : [];
      });
    }
    return { ...toPermission(account, friend), permissionState: state };
  }

  const { accounts } = state;
  return new Hono()
    .get('/permission', (c) => {
      const account = customerOf(state, c);
      return c.json((account.friends ?? []).map((friend) => toPermission(account, friend)));
    })
    .get('/permission/request', (c) => {
      const account = customerOf(state, c);
      const address = email(readQuery(c), 'userEmail');
      const other = findByEmail(state, address);
      if (!other || other === account) throw notFound(`Nobody else has the address ${address}.`);
      if (!account.friends?.some(({ id }) => id === other.user.id)) {
        lastId++;
        introduce(account, other, lastId, FriendRelation.InvitedFriend);
      }
      return c.body(null, 204);
    })
    .get('/permission/:id/approve', (c) =>
      c.json(settle(customerOf(state, c), wholeNumber(c.req.param(), 'id'), PermissionState.APPROVED)),
    )
    .get('/permission/:id/reject', (c) =>
      c.json(settle(customerOf(state, c), wholeNumber(c.req.param(), 'id'), PermissionState.REJECTED)),
    )
    .get('/permission/:userId/block', (c) => {
      const account = customerOf(state, c);
      account.blockedUsers = [...(account.blockedUsers ?? []), wholeNumber(c.req.param(), 'userId')];
      return c.body(null, 204);
    });
}

/** Whoever asks wants to book for the other. */
function toPermission({ user }: Account, { permissionId, status, ...friend }: Friend): Permission {
  const { id, email, firstname, lastname, profilePicture } = user;
  const me = { id, email, firstname, lastname, profilePicture };
  const [permitter, permittee] = status === FriendRelation.InvitedByFriend ? [me, friend] : [friend, me];
  return {
    id: permissionId,
    permissionState:
      status === FriendRelation.Approved ? PermissionState.APPROVED : PermissionState.REQUESTED,
    permitter,
    permittee,
  };
}
