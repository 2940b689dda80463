import { createReducer, on } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventItem, Friend, UserId } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { FriendsActions } from './friends.actions';

export interface FriendsState {
  fetching: boolean;
  approvedFriends: Map<UserId, Friend>;
  invitedFriends: Map<UserId, Friend>;
  invitedByFriends: Map<UserId, Friend>;
  wishlists: Map<UserId, EventItem[]>;
}

export const initialFriendsState: FriendsState = {
  fetching: false,
  approvedFriends: Map(),
  invitedFriends: Map(),
  invitedByFriends: Map(),
  wishlists: Map(),
};

const MAP_OF_RELATION = {
  [FriendRelation.Approved]: 'approvedFriends',
  [FriendRelation.InvitedFriend]: 'invitedFriends',
  [FriendRelation.InvitedByFriend]: 'invitedByFriends',
} as const;

export const friendsReducer = createReducer(
  initialFriendsState,
  on(FriendsActions.fetch, (state) => ({ ...state, fetching: true })),
  on(FriendsActions.fetchSuccess, (state, { friends, status }) => ({
    ...state,
    fetching: false,
    ...(status !== FriendRelation.None && {
      [MAP_OF_RELATION[status]]: Map(friends.map((friend) => [friend.id, friend])),
    }),
  })),
  on(FriendsActions.fetchError, (state) => ({ ...state, fetching: false })),
);
