/*
 * Declares the actions that load friends and their wish lists. A fetch may name several relations,
 * but each success carries the friends of just one, so two stati need two successes to fill both
 * lists. The wish list actions name the friend concerned, as the lists are held by user id.
 */
import { createAction, props } from '@ngrx/store';
import type { EventItem, Friend, FriendRelation } from '@app/core/records';

export const FriendsActions = {
  fetch: createAction('[Friends] Fetch', props<{ stati: FriendRelation[]; fetchWishlist: boolean }>()),
  fetchSuccess: createAction(
    '[Friends] Fetch Success',
    props<{ friends: Friend[]; status: FriendRelation }>(),
  ),
  fetchError: createAction('[Friends] Fetch Error'),
  fetchSingle: createAction('[Friends] Fetch Single', props<{ id: Friend['id'] }>()),
  fetchSingleSuccess: createAction(
    '[Friends] Fetch Single Success',
    props<{ friend: Friend; status: FriendRelation }>(),
  ),
  fetchWishlist: createAction('[Friends] Fetch Wishlist', props<{ id: Friend['id'] }>()),
  fetchWishlistSuccess: createAction(
    '[Friends] Fetch Wishlist Success',
    props<{ id: Friend['id']; events: EventItem[] }>(),
  ),
  /** Lets the page offer another try, instead of saying that there are no wishes. */
  fetchWishlistError: createAction('[Friends] Fetch Wishlist Error', props<{ id: Friend['id'] }>()),
  rejectSuccess: createAction('[Friends] Reject Success'),
};
