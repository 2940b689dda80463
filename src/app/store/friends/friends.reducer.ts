import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { EventItem, Friend, UserId } from '@app/core/records';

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

export const friendsReducer = createReducer(initialFriendsState);
