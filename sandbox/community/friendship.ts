import { FriendRelation } from '../../src/app/core/records/enums.ts';
import type { Friend } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';

/** The same relation as the other side sees it. */
const mirrored: Record<FriendRelation, FriendRelation> = {
  [FriendRelation.Approved]: FriendRelation.Approved,
  [FriendRelation.InvitedByFriend]: FriendRelation.InvitedFriend,
  [FriendRelation.InvitedFriend]: FriendRelation.InvitedByFriend,
  [FriendRelation.None]: FriendRelation.None,
};

/** Each sees the other among the friends, or the request of the one who asked. */
export function introduce(account: Account, other: Account, permissionId: number, status: FriendRelation) {
  account.friends = [...(account.friends ?? []), toFriend(other, permissionId, status)];
  other.friends = [...(other.friends ?? []), toFriend(account, permissionId, mirrored[status])];
}

const toFriend = ({ user }: Account, permissionId: number, status: FriendRelation): Friend => ({
  id: user.id,
  permissionId,
  firstname: user.firstname,
  lastname: user.lastname,
  email: user.email ?? '',
  profilePicture: user.profilePicture,
  status,
});
