/*
 * Holds friends in three maps, one for each relation, and their wish lists by user id. An answer
 * with a list replaces the map of its own relation, while an answer about one friend goes through
 * all three. Both use changeRelations, which hands each map to a callback together with its
 * relation. A reset after authentication drops everything.
 */
import { createReducer, on } from '@ngrx/store';
import { Map, OrderedMap } from 'immutable';
import type { EventItem, Friend, UserId } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { FriendsActions } from './friends.actions';

/** In the back end's order. */
export type Friends = OrderedMap<UserId, Friend>;

export interface FriendsState {
  fetching: boolean;
  approvedFriends: Friends;
  invitedFriends: Friends;
  invitedByFriends: Friends;
  /**
   * An entry means at least one wish, since an empty answer deletes it. Selecting the friends with
   * a wish list relies on this and checks for the key only.
   */
  wishlists: Map<UserId, EventItem[]>;
}

export const initialFriendsState: FriendsState = {
  fetching: false,
  approvedFriends: OrderedMap(),
  invitedFriends: OrderedMap(),
  invitedByFriends: OrderedMap(),
  wishlists: Map(),
};

export const friendsReducer = createReducer(
  initialFriendsState,
  on(FriendsActions.fetch, (state) => ({ ...state, fetching: true })),
  on(FriendsActions.fetchSuccess, (state, { friends, status }) => ({
    ...changeRelations(state, (people, relation) =>
      relation === status ? OrderedMap(friends.map((friend) => [friend.id, friend])) : people,
    ),
    fetching: false,
  })),
  // Nobody stands in two relations at once: who has accepted or left is no longer among the others.
  on(FriendsActions.fetchSingleSuccess, (state, { friend, status }) => ({
    ...changeRelations(state, (people, relation) =>
      relation === status ? people.set(friend.id, friend) : people.delete(friend.id),
    ),
    fetching: false,
  })),
  on(FriendsActions.fetchError, (state) => ({ ...state, fetching: false })),
  on(FriendsActions.fetchWishlistSuccess, (state, { id, events }) => ({
    ...state,
    wishlists: events?.length ? state.wishlists.set(id, events) : state.wishlists.delete(id),
  })),
  on(AuthActions.resetAfterAuth, () => initialFriendsState),
);

/**
 * The callback has to see every map: when friend 7 arrives as approved, they are set in
 * approvedFriends and deleted from the two others. A map that the callback returns as it is keeps
 * its reference, so selectors of that relation keep their result.
 */
function changeRelations(
  state: FriendsState,
  change: (people: Friends, relation: FriendRelation) => Friends,
): FriendsState {
  return {
    ...state,
    approvedFriends: change(state.approvedFriends, FriendRelation.Approved),
    invitedFriends: change(state.invitedFriends, FriendRelation.InvitedFriend),
    invitedByFriends: change(state.invitedByFriends, FriendRelation.InvitedByFriend),
  };
}
