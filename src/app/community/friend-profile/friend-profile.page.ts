/*
 * Shows one friend, named by the route's id, and can end the friendship. The friend is read from
 * the store, while a separate state says why there is none to show: still loading, failed, or
 * gone. Loading dispatches an action whose answer comes back through the stream of actions, not as
 * a return value. Removal asks for confirmation, sends the rejection of the permission, then
 * leaves for the community or reports a failure. Store and id have to be set before the friend's
 * signal, since the fields are initialised in order.
 */
import { Component, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { peopleOutline } from 'ionicons/icons';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { Friend } from '@app/core/records';
import { asHtml, FriendRelation } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { createRunAlone } from '@app/core/streams';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { loadForCustomer } from '@app/store/auth/load-for-customer';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendsSelectors } from '@app/store/friends/friends.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { showToast } from '@app/store/overlays/toast.actions';
import { PermissionsActions } from '@app/store/permission/permissions.actions';

/** A friend, with the way to their wish list and the end of the friendship. */
@Component({
  selector: 'qz-friend-profile',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    ImageComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './friend-profile.page.html',
  styleUrl: './friend-profile.page.css',
})
export class FriendProfilePage {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly alerts = inject(AlertService);
  private readonly whileLoading = injectWhileLoading();
  private readonly navController = inject(NavController);
  private readonly text = injectText();
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The route gives text, and the id is compared with === further down: '12' would never equal 12.
   * It is read once, so an instance of the page stays with one friend.
   */
  private readonly id = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  protected readonly friend = this.store.selectSignal(
    FriendsSelectors.selectFriend(this.id, FriendRelation.Approved),
  );
  /** Why there is no friend to show. Whoever is one now may be removed in another tab of the app. */
  protected readonly lack = signal<ContentState>('loading');
  /**
   * Keeps a second tap from opening another question while the first removal is still under way.
   */
  private readonly runAlone = createRunAlone();

  constructor() {
    addIcons({ peopleOutline });
    // The load is handed over with the signal for initialised cookies, instead of being started
    // here directly.
    loadForCustomer(this.store.selectSignal(CookiesSelectors.cookiesInitialized), () => this.fetch());
    // takeUntilDestroyed without an argument needs an injection context, so this has to stay in
    // the constructor.
    inject(Actions)
      .pipe(ofType(FriendsActions.fetchSingleSuccess, FriendsActions.fetchError), takeUntilDestroyed())
      .subscribe((answer) => {
        // A failure carries no id and can't be matched with this friend, whereas a success can. A
        // success means 'empty' because this state counts when the selector finds no approved
        // friend: somebody fetched with another relation isn't shown.
        if (answer.type === FriendsActions.fetchError.type) this.lack.set('failed');
        else if (answer.friend.id === this.id) this.lack.set('empty');
      });
  }

  protected fetch(): void {
    // Set before the dispatch, so that an answer overwrites 'loading' and not the other way round.
    // It also clears an earlier 'failed'.
    this.lack.set('loading');
    this.store.dispatch(FriendsActions.fetchSingle({ id: this.id }));
  }

  protected openWishlist(): void {
    this.openInTab(['friend-wishlist', this.id]);
  }

  protected removeFriend({ firstname = '', permissionId }: Friend): Promise<void> {
    return this.runAlone(async () => {
      // The name goes through asHtml because it becomes part of the alert's message.
      const isSure = await this.alerts.confirm({
        header: 'friends.remove-friend.title',
        message: this.text('friends.remove-friend.alert.message', { firstname: asHtml(firstname) }),
        no: 'button.no',
        yes: 'button.yes',
      });
      // The permission is what ends, so its id is passed on and not that of the friend.
      if (isSure) await this.endFriendship(permissionId);
    });
  }

  private async endFriendship(permissionId: Friend['permissionId']): Promise<void> {
    // The two outcomes come from different groups of actions: success from the friends, failure
    // from the permissions.
    const { rejectSuccess } = FriendsActions;
    const { fetchError } = PermissionsActions;
    this.lack.set('loading');
    const request = PermissionsActions.reject({ id: permissionId });
    // The answer may be undefined, hence the ?. below. Then the page neither navigates nor shows a
    // toast.
    const answer = await this.whileLoading(this.ask(request, [rejectSuccess, fetchError]));
    // Awaited, so that the state stays 'loading' until the navigation is over and turns 'empty'
    // afterwards.
    if (answer?.type === rejectSuccess.type) await this.navController.navigateBack('/app/community');
    if (answer?.type === fetchError.type) this.store.dispatch(showToast('friends.remove-friend.error'));
    // In another tab than that of the community, the page stays.
    this.lack.set('empty');
  }
}
