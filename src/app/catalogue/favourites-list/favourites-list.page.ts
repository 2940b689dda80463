/*
 * Shows the favourites from the store in groups of twelve and starts the fetches that fill them.
 * Whether a fetch is pending or has failed isn't kept in a field of its own: both are derived from
 * the fetch actions that pass through the action stream. The first fetch waits until the auth
 * state is initialised. Entering the page later repeats it if the list is empty and no answer is
 * awaited. Events and friends that are opened go through the shared openInTab function.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, scan } from 'rxjs';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { FriendsListComponent } from '@app/community/friends-list/friends-list.component';
import type { EventItem, UserId } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { InvitationCardComponent } from '@app/shared/components/invitation-card/invitation-card.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FavouritesSelectors } from '@app/store/favourites/favourites.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { injectRead } from '@app/store/inject-read';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { CalendarEventItemComponent } from '../calendar-event-item/calendar-event-item.component';

/** The user's wish list: a tab, a page opened from a tile, or a part of another page. */
@Component({
  selector: 'qz-page-favourites-list',
  imports: [
    BackgroundDirective,
    CalendarEventItemComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    FriendsListComponent,
    InvitationCardComponent,
    IonContent,
    IonHeader,
    NgTemplateOutlet,
    TabbarHeaderComponent,
    TabTitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './favourites-list.page.html',
  styleUrl: './favourites-list.page.css',
  host: { '[class.embedded]': 'embedded()' },
})
export class FavouritesListPage implements ViewWillEnter {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly navController = inject(NavController);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The router holds a current navigation just while it is running, so its state has to be read
   * during construction. Without a navigation or without extras this is undefined, and the lookups
   * below then count as false. The field must stay above those that read it.
   */
  private readonly navigationState = inject(Router).currentNavigation()?.extras.state;

  /**
   * The navigation state supplies the default; a value bound by a parent replaces it.
   */
  readonly embedded = input(!!this.navigationState?.['embedded'], { transform: booleanAttribute });
  readonly showFriendsWishlist = input(false, { transform: booleanAttribute });
  readonly showHeader = input(true, { transform: booleanAttribute });
  /** Opened from a tile or by a tile's address. The header then has room for a way back only. */
  protected readonly noSearchbar =
    !!this.navigationState?.['noSearchbar'] || inject(ActivatedRoute).snapshot.paramMap.has('queryItemId');

  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  protected readonly favourites = this.store.selectSignal(FavouritesSelectors.selectFavourites);
  /** Hundreds of cards at once would freeze a phone, so each dozen is drawn when it is about to be seen. */
  protected readonly dozens = computed(() => {
    const events = this.favourites().toArray();
    // With 30 events the length is ceil(30 / 12) = 3, and the slices are 0 to 12, 12 to 24 and 24
    // to 30, the last with six events. An empty list gives no groups at all.
    return Array.from({ length: Math.ceil(events.length / 12) }, (_, index) =>
      events.slice(index * 12, (index + 1) * 12),
    );
  });

  /** A new try forgets a failure. */
  private readonly lastAnswer = toSignal(
    inject(Actions).pipe(
      ofType(
        PerformanceAlertsActions.fetchPerformanceAlertCustomer,
        PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess,
        PerformanceAlertsActions.fetchPerformanceAlertCustomerError,
      ),
      scan<{ type: string }, string | undefined>((last, { type }) => {
        // An answer, good or bad, becomes the new state by its type. Just the request itself goes
        // on to the next line.
        if (type !== PerformanceAlertsActions.fetchPerformanceAlertCustomer.type) return type;
        // After an error the request resets the state to undefined, so hasFailed turns false and
        // isPending true again. After a success the state stays, so fetching anew doesn't make a
        // list that is already there pending.
        return last === PerformanceAlertsActions.fetchPerformanceAlertCustomerError.type ? undefined : last;
      }, undefined),
    ),
  );
  /** No answer has come yet, so an empty list says nothing. */
  protected readonly isPending = computed(() => this.authenticated() && !this.lastAnswer());
  protected readonly hasFailed = computed(
    () => this.lastAnswer() === PerformanceAlertsActions.fetchPerformanceAlertCustomerError.type,
  );

  constructor() {
    // The store hands over its current value on subscribing, so the fetch starts at once if auth
    // is initialised already, and otherwise as soon as it is. The field lastAnswer has subscribed
    // to the actions before this body runs, so it can't miss the answer. takeUntilDestroyed
    // without an argument needs the injection context of the constructor.
    this.store
      .select(AuthSelectors.selectInitialized)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.fetchFavourites());
  }

  /**
   * Ionic can keep a page alive and enter it again without constructing it, so this hook refreshes
   * what the constructor fetched just once.
   */
  ionViewWillEnter(): void {
    if (!this.read(AuthSelectors.selectInitialized)) return;
    this.store.dispatch(FriendsActions.fetch({ stati: [FriendRelation.Approved], fetchWishlist: true }));
    // For a signed-in user the first request is still pending here, and the check avoids sending
    // it twice. After a failure isPending is false, so coming back to an empty list tries again.
    if (!this.favourites().size && !this.isPending()) this.fetchFavourites();
  }

  protected openPerformancePage({ id, selectedPerformance }: EventItem): void {
    // An event with a chosen performance gives the path performances, event id, performance id;
    // without one the path ends after the event id.
    const performanceId = selectedPerformance ? [selectedPerformance.id] : [];
    this.openInTab(['performances', id, ...performanceId], { queryParams: { preloaded: true } });
  }

  protected showWishlist(friendId: UserId): void {
    this.openInTab(['friend-wishlist', friendId]);
  }

  protected navigateHome(): void {
    void this.navController.navigateForward('/app/home');
  }

  protected fetchFavourites(): void {
    this.store.dispatch(PerformanceAlertsActions.fetchPerformanceAlertCustomer({ reset: true }));
  }
}
