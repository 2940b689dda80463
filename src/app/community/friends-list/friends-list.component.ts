/*
 * Offers the user's friends and open requests as data for the template, and passes taps on to the
 * dialogs. The lists come from the store by relation, and one action asks for all relations at
 * once. What a dialog changes isn't returned here: it reaches the list through the store.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import type { Friend, UserId } from '@app/core/records';
import { FRIEND_RELATIONS, FriendRelation } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { valuesOf } from '@app/shared/pipes/values-of';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { loadForCustomer } from '@app/store/auth/load-for-customer';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';
import { FriendshipDialogsService } from '../friendship-dialogs.service';

/** The user's friends side by side, after the button that adds one. Below them stand the open requests. */
@Component({
  selector: 'qz-friends-list',
  imports: [ImageComponent, IonIcon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './friends-list.component.html',
  styleUrl: './friends-list.component.css',
})
export class FriendsListComponent {
  private readonly store = inject(Store);
  private readonly dialogs = inject(FriendshipDialogsService);

  /**
   * booleanAttribute lets a host write the bare attribute for true, and the text "false" for
   * false.
   */
  readonly showFriendRequests = input(true, { transform: booleanAttribute });
  readonly showAddFriend = input(true, { transform: booleanAttribute });
  readonly fetchWishlist = input(true, { transform: booleanAttribute });
  readonly qzSelectFriend = output<UserId>();

  protected readonly friends = this.selectPeople(FriendRelation.Approved);
  /**
   * Both kinds of request have the same shape, so they can be drawn alike and differ in the dialog
   * that a tap opens.
   */
  protected readonly requests = [
    {
      heading: 'friends.requests',
      people: this.selectPeople(FriendRelation.InvitedByFriend),
      open: (friend: Friend) => this.dialogs.answerRequest(friend),
    },
    {
      heading: 'friends.pendingRequests',
      people: this.selectPeople(FriendRelation.InvitedFriend),
      open: (friend: Friend) => this.dialogs.withdrawRequest(friend),
    },
  ];

  constructor() {
    addIcons({ add });
    // The input is read within the callback: in the constructor itself it would still have its
    // default, not the host's value.
    loadForCustomer(this.store.selectSignal(AuthSelectors.selectInitialized), () =>
      this.store.dispatch(
        FriendsActions.fetch({ stati: FRIEND_RELATIONS, fetchWishlist: this.fetchWishlist() }),
      ),
    );
  }

  protected addFriend(): void {
    // The promise can be dropped, because the service reports a failed dialog by itself.
    void this.dialogs.addFriend({ fetchWishlist: this.fetchWishlist() });
  }

  /**
   * Called while the fields are initialised, so the store has to be injected above them. The
   * computed builds the entries anew when the relation's friends change.
   */
  private selectPeople(relation: FriendRelation) {
    const friends = this.store.selectSignal(FriendsSelectors.selectFriends(relation));
    return computed(() =>
      valuesOf(friends()).map((friend) => {
        const { firstname, lastname, email } = friend;
        // Mika Weidenlicht gives 'M' and 'W', thus 'M W' with 'W' as the last initial. With a last
        // name alone the join leaves a space in front, which trim removes.
        const initials = [firstname, lastname].map(initialOf);
        return {
          friend,
          initials: initials.join(' ').trim(),
          lastInitial: initials[1],
          /** A button needs a name even for somebody who has given none. */
          label: firstname || lastname ? undefined : email,
        };
      }),
    );
  }
}

/** The first character, which may be longer than one unit of the text. */
const initialOf = ([initial = '']: Iterable<string> = '') => initial;
