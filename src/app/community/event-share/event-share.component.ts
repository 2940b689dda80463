/*
 * Prepares what the sharing template needs: a link for the event, the targets that the edition
 * offers and the user's approved friends. The link follows the `eventItem` input, and the friends
 * come from the store, which the constructor asks to fill. When a friend is chosen, the id is
 * looked up among those friends, and the sharing service gets the friend, the event and the
 * current link.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, UserId } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { loadForCustomer } from '@app/store/auth/load-for-customer';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';
import { FriendsListComponent } from '../friends-list/friends-list.component';
import { injectEventLink } from '../inject-event-link';
import { ShareButtonComponent } from '../share-button/share-button.component';
import { SHARE_TARGETS } from '../share-target';
import type { ShareTemplateType } from '../share-template-type';
import { SocialSharingService } from '../social-sharing.service';

/** Shares an event: with the edition's targets, or by e-mail with one of the user's friends. */
@Component({
  selector: 'qz-event-share',
  imports: [FriendsListComponent, ShareButtonComponent, TranslatePipe],
  templateUrl: './event-share.component.html',
  styleUrl: './event-share.component.css',
})
export class EventShareComponent {
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly socialSharing = inject(SocialSharingService);

  readonly eventItem = input<EventItem>();
  /**
   * The transform lets a bare attribute count as true and the text "false" as false.
   */
  readonly shareButton = input(true, { transform: booleanAttribute });
  /** Whether a button to add friends stands before the user's friends. Without any friends, neither is shown. */
  readonly showAddFriend = input(true, { transform: booleanAttribute });
  readonly templateType = input<ShareTemplateType>();

  /**
   * Takes the input itself, not its value: inputs are not set yet while the fields are
   * initialised.
   */
  protected readonly branchUniversalObject = injectEventLink(this.eventItem);
  protected readonly friends = this.store.selectSignal(
    FriendsSelectors.selectFriends(FriendRelation.Approved),
  );
  /**
   * The configuration decides which targets appear, `SHARE_TARGETS` in which order. A configured
   * name that is not in `SHARE_TARGETS` is ignored, and without a configured list there are no
   * targets.
   */
  protected readonly targets = computed(() => {
    const { shareTargets = [] } = this.saleschannelConfig().APP_CONFIG;
    return SHARE_TARGETS.filter(({ name }) => shareTargets.includes(name));
  });

  constructor() {
    loadForCustomer(this.store.selectSignal(AuthSelectors.selectInitialized), () =>
      this.store.dispatch(FriendsActions.fetch({ stati: [FriendRelation.Approved], fetchWishlist: false })),
    );
  }

  /**
   * Does nothing without an event, or when the id is no longer among the approved friends.
   */
  protected shareWithFriend(id: UserId): void {
    const eventItem = this.eventItem();
    const friend = this.friends().get(id);
    if (!eventItem || !friend) return;
    void this.socialSharing.shareWithFriend(friend, eventItem, this.branchUniversalObject());
  }
}
