import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderedMap } from 'immutable';
import { FavouriteArtistsComponent } from '@app/catalogue/favourite-artists/favourite-artists.component';
import { FavouritesListPage } from '@app/catalogue/favourites-list/favourites-list.page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { QueryItem, QueryItemId } from '@app/core/records';
import { MEMBERSHIP_CARDS } from '@app/memberships/subscription-visualisation-loader/membership-cards';
import { SubscriptionVisualisationLoaderComponent } from '@app/memberships/subscription-visualisation-loader/subscription-visualisation-loader.component';
import { WordsOnCardPipe } from '@app/memberships/subscription-visualisation-loader/words-on-card.pipe';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DownloadAgainComponent } from '@app/shared/components/download-again/download-again.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectSelect } from '@app/store/inject-select';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { CategoryGroupComponent } from '../category-group/category-group.component';
import { DrawingQueue } from '../drawing-queue';
import { OwnFriendsComponent } from './own-friends.component';

/** A feed: tiles one below the other. Some stand for a part of the app, whose code loads only then. */
@Component({
  selector: 'qz-in-app-component-loader',
  imports: [
    CategoryGroupComponent,
    ContentStateComponent,
    DownloadAgainComponent,
    FavouriteArtistsComponent,
    FavouritesListPage,
    OwnFriendsComponent,
    SubscriptionVisualisationLoaderComponent,
    TranslatePipe,
    WordsOnCardPipe,
  ],
  templateUrl: './in-app-component-loader.component.html',
  styleUrls: ['../../shared/skeleton.css', '../section-heading.css'],
  styles: `
    :host {
      display: block;
    }

    section {
      padding: 16px var(--qz-platform-spacing) 12px;
    }

    .subtitle {
      margin-bottom: 12px;
    }

    /* These are as high as what takes their place, so that nothing below moves. */
    .friends-place {
      padding: 4px 0;
      font-size: 0.8125rem;

      .skeleton {
        width: 64px;
        height: 64px;
        margin-bottom: 6px;
        border-radius: 50%;
      }
    }

    .search-place {
      height: 44px;
      border-radius: var(--qz-button-radius);
    }

    .card-place {
      padding-block: 8px 16px;
      padding-inline: var(--qz-platform-spacing);

      .skeleton {
        max-width: 390px;
        height: 228px;
        border-radius: 16px;
      }
    }
  `,
  host: { '[style.--gap.px]': 'gap()' },
})
export class InAppComponentLoaderComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly categories = input.required<OrderedMap<QueryItemId, QueryItem>>();

  protected readonly loadFriends = async () => (await import('./own-friends.component')).OwnFriendsComponent;
  protected readonly loadArtists = async () =>
    (await import('@app/catalogue/favourite-artists/favourite-artists.component')).FavouriteArtistsComponent;
  protected readonly loadMembership = async () =>
    (
      await import('@app/memberships/subscription-visualisation-loader/subscription-visualisation-loader.component')
    ).SubscriptionVisualisationLoaderComponent;

  private readonly tiles = computed(() => [...this.categories().values()]);
  private readonly drawn = signal(1);
  protected readonly drawnTiles = computed(() => this.tiles().slice(0, this.drawn()));
  /** Each tile is a list that turns out to be empty. */
  protected readonly isEmpty = this.select(
    () => (state) => this.tiles().every(({ id }) => QueryItemsSelectors.isEmpty(id)(state)),
  );
  protected readonly gap = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.dynamicContentPage?.styles?.gap ?? 0,
  );
  /** The edition lk has the wish list in a tab instead. */
  protected readonly showsWishlist = this.saleschannelConfig().SALESCHANNEL !== 'lk';
  /** Editions without a membership card name the membership in a line. */
  protected readonly hasMembershipCard = this.saleschannelConfig().SALESCHANNEL in MEMBERSHIP_CARDS;
  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  private readonly subscriptionIds = computed(() =>
    this.tiles().flatMap(({ validSubscriptionIds }) => validSubscriptionIds ?? []),
  );
  private readonly namedSubscriptions = this.select(() =>
    SubscriptionsSelectors.selectMyFilteredSubscriptions(this.subscriptionIds()),
  );
  /** Only members have a card. The back end also lists memberships that have ended, and those on offer. */
  protected readonly subscriptions = computed(() =>
    [...this.namedSubscriptions().values()].filter(({ membershipIsActive }) => membershipIsActive),
  );

  constructor() {
    const { turn$ } = inject(DrawingQueue);
    // A whole feed at once would keep a phone busy for a second. The first tile comes at once, the others in turn.
    effect((onCleanup) => {
      if (this.drawn() >= this.tiles().length) return;
      const turn = turn$.subscribe(() => this.drawn.update((count) => count + 1));
      onCleanup(() => turn.unsubscribe());
    });
  }
}
