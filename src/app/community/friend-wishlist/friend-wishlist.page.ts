import { Component, computed, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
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
import { filter, map } from 'rxjs';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import type { EventItem } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';

/** What each step of loading a wish list means for a page that has no events to show. */
const LACK_AFTER: Record<string, ContentState> = {
  [FriendsActions.fetchWishlist.type]: 'loading',
  [FriendsActions.fetchWishlistSuccess.type]: 'empty',
  [FriendsActions.fetchWishlistError.type]: 'failed',
};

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
  private readonly actions$ = inject(Actions);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  private readonly id = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  protected readonly friend = this.store.selectSignal(
    FriendsSelectors.selectFriend(this.id, FriendRelation.Approved),
  );
  protected readonly events = this.store.selectSignal(FriendsSelectors.selectWishlist(this.id));

  private readonly lastStep = toSignal(
    this.actions$.pipe(
      ofType(
        FriendsActions.fetchWishlist,
        FriendsActions.fetchWishlistSuccess,
        FriendsActions.fetchWishlistError,
      ),
      filter(({ id }) => id === this.id),
      map(({ type }) => type),
    ),
    { initialValue: FriendsActions.fetchWishlist.type },
  );
  protected readonly lack = computed(() => LACK_AFTER[this.lastStep()]);

  constructor() {
    addIcons({ heartOutline, personOutline });
    this.actions$
      .pipe(ofType(AuthActions.resetAfterAuth), takeUntilDestroyed())
      .subscribe(() => this.fetchWishlist());
  }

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
    this.openInTab(['performances', id], { queryParams: { preloaded: true } });
  }
}
