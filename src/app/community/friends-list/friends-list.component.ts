import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserId } from '@app/core/records';
import { FRIEND_RELATIONS, FriendRelation } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { valuesOf } from '@app/shared/pipes/values-of';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';

/** The user's friends side by side, each a button, and below them the open requests. Empty while there are none. */
@Component({
  selector: 'qz-friends-list',
  imports: [ImageComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './friends-list.component.html',
  styleUrl: './friends-list.component.css',
})
export class FriendsListComponent {
  private readonly store = inject(Store);
  private readonly isSignedIn = this.store.selectSignal(AuthSelectors.selectInitialized);

  readonly showFriendRequests = input(true);
  readonly fetchWishlist = input(true);
  readonly qzSelectFriend = output<UserId>();

  protected readonly friends = this.selectPeople(FriendRelation.Approved);
  protected readonly requests = [
    { heading: 'friends.requests', people: this.selectPeople(FriendRelation.InvitedByFriend) },
    { heading: 'friends.pendingRequests', people: this.selectPeople(FriendRelation.InvitedFriend) },
  ];

  constructor() {
    effect(() => {
      if (!this.isSignedIn()) return;
      this.store.dispatch(
        FriendsActions.fetch({ stati: FRIEND_RELATIONS, fetchWishlist: this.fetchWishlist() }),
      );
    });
  }

  private selectPeople(relation: FriendRelation) {
    const people = this.store.selectSignal(FriendsSelectors.selectFriends(relation));
    return computed(() =>
      valuesOf(people()).map(({ id, firstname, email, profilePicture }) => ({
        id,
        name: firstname || email,
        picture: profilePicture?.src,
      })),
    );
  }
}
