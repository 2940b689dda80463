/*
 * Reads friends by relation, and wish lists by friend. The relation picks one of three maps, and
 * the selectors for a single friend and for friends with wishes build on that choice.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import type { UserId } from '@app/core/records';
import { FriendRelation, memoizeByArgs } from '@app/core/records';
import type { Friends, FriendsState } from './friends.reducer';

const selectFriendsState = createFeatureSelector<FriendsState>('friends');
const selectWishlists = createSelector(selectFriendsState, ({ wishlists }) => wishlists);
/**
 * One shared map, so that the default case gives the same reference each time.
 */
const noFriends: Friends = OrderedMap();

const selectFriends = memoizeByArgs((relation: FriendRelation) =>
  createSelector(selectFriendsState, ({ approvedFriends, invitedFriends, invitedByFriends }) => {
    switch (relation) {
      case FriendRelation.Approved:
        return approvedFriends;
      case FriendRelation.InvitedFriend:
        return invitedFriends;
      case FriendRelation.InvitedByFriend:
        return invitedByFriends;
      default:
        return noFriends;
    }
  }),
);

/**
 * selectWishlist works in two steps for the sake of its fallback. The inner selector narrows the
 * state to one friend's list, and the outer one runs again only when that list changes. A friend
 * without wishes thus keeps the same empty array while the lists of others arrive.
 */
export const FriendsSelectors = {
  isFetching: createSelector(selectFriendsState, ({ fetching }) => fetching),
  selectFriends,
  selectFriend: memoizeByArgs((friendId: UserId, relation: FriendRelation) =>
    createSelector(selectFriends(relation), (friends) => friends.get(friendId)),
  ),
  selectWishlist: memoizeByArgs((friendId: UserId) =>
    createSelector(
      createSelector(selectWishlists, (wishlists) => wishlists.get(friendId)),
      (events) => events ?? [],
    ),
  ),
  selectFriendsWithWishlist: memoizeByArgs((relation: FriendRelation) =>
    createSelector(selectFriends(relation), selectWishlists, (friends, wishlists) =>
      friends.filter((_, id) => wishlists.has(id)),
    ),
  ),
};
