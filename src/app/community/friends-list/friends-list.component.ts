import { Component, computed, effect, inject, output } from '@angular/core';
import { Store } from '@ngrx/store';
import type { UserId } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { valuesOf } from '@app/shared/pipes/values-of';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';

/** The user's friends side by side, each a button. Empty while there are none. */
@Component({
  selector: 'qz-friends-list',
  imports: [ImageComponent],
  templateUrl: './friends-list.component.html',
  styleUrl: './friends-list.component.css',
})
export class FriendsListComponent {
  private readonly store = inject(Store);
  private readonly isSignedIn = this.store.selectSignal(AuthSelectors.selectInitialized);
  private readonly approvedFriends = this.store.selectSignal(
    FriendsSelectors.selectFriends(FriendRelation.Approved),
  );

  readonly qzSelectFriend = output<UserId>();

  protected readonly friends = computed(() =>
    valuesOf(this.approvedFriends()).map(({ id, firstname, email, profilePicture }) => ({
      id,
      name: firstname || email,
      picture: profilePicture?.src,
    })),
  );

  constructor() {
    effect(() => {
      if (!this.isSignedIn()) return;
      const { Approved, InvitedFriend, InvitedByFriend } = FriendRelation;
      this.store.dispatch(
        FriendsActions.fetch({ stati: [Approved, InvitedFriend, InvitedByFriend], fetchWishlist: true }),
      );
    });
  }
}
