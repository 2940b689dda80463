import { Component, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, skip } from 'rxjs';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { FRIEND_RELATIONS } from '@app/core/records';
import { injectShown$ } from '@app/core/routing/is-shown';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { followGroup } from '../follow-group';
import { InAppComponentLoaderComponent } from '../in-app-component-loader/in-app-component-loader.component';

/** The tab for friends, favourite artists and whatever else the editors put there. */
@Component({
  selector: 'qz-community-page',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    InAppComponentLoaderComponent,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    TabbarHeaderComponent,
    TabTitleComponent,
    TranslatePipe,
  ],
  templateUrl: './community.page.html',
  styles: `
    ion-content {
      --padding-bottom: 16px;
    }
  `,
})
export class CommunityPage {
  private readonly store = inject(Store);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly feed = followGroup('community');
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  constructor() {
    // The list of friends asks for them only once, when it is drawn. That may have failed, and others may follow.
    injectShown$()
      .pipe(filter(Boolean), skip(1), takeUntilDestroyed())
      .subscribe(() => this.fetchFriends());
  }

  protected async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    this.fetchFriends();
    await this.feed.refresh();
    await target.complete();
  }

  private fetchFriends(): void {
    if (!this.authenticated()) return;
    this.store.dispatch(FriendsActions.fetch({ stati: FRIEND_RELATIONS, fetchWishlist: false }));
  }
}
