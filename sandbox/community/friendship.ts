import { FriendRelation } from '../../src/app/core/records/enums.ts';
import type { Friend, User } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { State } from '../server/state.ts';

/** The same relation as the other side sees it. */
const mirrored: Record<FriendRelation, FriendRelation> = {
  [FriendRelation.Approved]: FriendRelation.Approved,
  [FriendRelation.InvitedByFriend]: FriendRelation.InvitedFriend,
  [FriendRelation.InvitedFriend]: FriendRelation.InvitedByFriend,
  [FriendRelation.None]: FriendRelation.None,
};

let lastPermissionId = 0;

/**
 * Each sees the other among the friends, or the request of the one who asked. Answers with the id of the permission that
 * links the two.
 */
export function introduce(account: Account, other: Account, status: FriendRelation): number {
  const permissionId = ++lastPermissionId;
  account.friends = [...(account.friends ?? []), toFriend(other, permissionId, status)];
  other.friends = [...(other.friends ?? []), toFriend(account, permissionId, mirrored[status])];
  return permissionId;
}

/** Settles a request for both sides: it becomes a friendship, or is forgotten. */
export function settle({ accounts }: State, permissionId: number, isApproved: boolean): void {
  for (const account of accounts.values()) {
    account.friends = account.friends?.flatMap((friend) => {
      if (friend.permissionId !== permissionId) return friend;
      return isApproved ? { ...friend, status: FriendRelation.Approved } : [];
    });
  }
}

export const findFriend = (account: Account, { user }: Account): Friend | undefined =>
  account.friends?.find(({ id }) => id === user.id);

/** For oneself, and for approved friends. */
export const mayBookFor = (buyer: Account, holder: Account): boolean =>
  buyer === holder || findFriend(buyer, holder)?.status === FriendRelation.Approved;

/** What friends learn of each other. */
export const toPerson = ({ id, email, firstname, lastname, profilePicture }: User): User => ({
  id,
  email,
  firstname,
  lastname,
  profilePicture,
});

const toFriend = ({ user }: Account, permissionId: number, status: FriendRelation): Friend => ({
  ...toPerson(user),
  email: user.email ?? '',
  permissionId,
  status,
});
