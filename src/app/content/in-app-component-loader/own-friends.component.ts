import { Component } from '@angular/core';
import { FriendsListComponent } from '@app/community/friends-list/friends-list.component';
import type { UserId } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';

/** The user's friends. A tap opens the page of one. */
@Component({
  selector: 'qz-own-friends',
  imports: [FriendsListComponent],
  template: `
    <qz-friends-list
      [showFriendRequests]="true"
      [fetchWishlist]="false"
      (qzSelectFriend)="openFriendProfile($event)"
    />
  `,
})
export class OwnFriendsComponent {
  private readonly openInTab = injectOpenInTab();

  protected openFriendProfile(friendId: UserId): void {
    this.openInTab(['friend', friendId]);
  }
}
