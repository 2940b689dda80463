/*
 * Lists the events on the wish list of the friend whose id is in the route. Events and friend come
 * from the store, and a fetch state derived from the three wish list actions tells why there are
 * no events. The page asks again on each entry and after each change of user, and FriendsEffects
 * answers these requests. Taps lead on to the friend's profile or to an event within the current
 * tab.
 */
import { Component, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heartOutline, personOutline } from 'ionicons/icons';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import type { EventItem } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';

/** The events that a friend would like to see. */
@Component({
  selector: 'qz-friend-wishlist',
  imports: [
    BackgroundDirective,
    CalendarEventItemComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './friend-wishlist.page.html',
  styleUrls: ['../../shared/card-grid.css', '../../shared/appear.css', './friend-wishlist.page.css'],
})
export class FriendWishlistPage implements ViewDidEnter {
  private readonly store = inject(Store);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Turned into a number because the selectors and the comparison in the fetch state work with
   * numeric ids. It must stand above the fields that use it.
   */
  private readonly id = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  protected readonly friend = this.store.selectSignal(
    FriendsSelectors.selectFriend(this.id, FriendRelation.Approved),
  );
  protected readonly events = this.store.selectSignal(FriendsSelectors.selectWishlist(this.id));
  /** Why there are no events to show. */
  protected readonly lack = injectFetchState(
    FriendsActions.fetchWishlist,
    FriendsActions.fetchWishlistSuccess,
    FriendsActions.fetchWishlistError,
    ({ id }) => id === this.id,
  );

  constructor() {
    addIcons({ heartOutline, personOutline });
    // The same action makes FriendsEffects drop a wish list call that is still running, without
    // success or error. Unless the page asked again, it would go on waiting for an answer.
    inject(Actions)
      .pipe(ofType(AuthActions.resetAfterAuth), takeUntilDestroyed())
      .subscribe(() => this.fetchWishlist());
  }

  /**
   * Ionic keeps pages alive in its stack, so the constructor doesn't run on a return. This hook
   * does, and so the list is renewed on each visit.
   */
  ionViewDidEnter(): void {
    this.fetchWishlist();
  }

  protected fetchWishlist(): void {
    this.store.dispatch(FriendsActions.fetchWishlist({ id: this.id }));
  }

  protected openProfile(): void {
    this.openInTab(['friend', this.id]);
  }

  protected openEvent({ id }: EventItem): void {
    // Event 7 becomes the path performances/7 with preloaded=true in the query.
    this.openInTab(['performances', id], { queryParams: { preloaded: true } });
  }
}
