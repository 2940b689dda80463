import type { OnInit } from '@angular/core';
import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { InfiniteScrollCustomEvent, RefresherCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import type { Observable, Subscription } from 'rxjs';
import { EMPTY, filter, finalize, first, switchMap } from 'rxjs';
import { EmptyListNoteComponent } from '@app/catalogue/empty-list-note/empty-list-note.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventFilter, EventItem, HostId, QueryItem, QueryItemId } from '@app/core/records';
import { defaultEventListFilter, QueryItemDisplayType, stripTags } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { LoadingStateComponent } from '@app/shared/components/loading-state/loading-state.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { ContentItemComponent } from '../content-item/content-item.component';
import { QueryItemProvider } from '../query-item.provider';
import type { EventList } from './event-list';
import { EventLists } from './event-list';

/** What a content tile or a search result hands over with the navigation. */
interface EventListState {
  item?: QueryItem;
  embedded?: boolean;
  fromSearch?: boolean;
}

/** The kit's element that shows what the user has set going. */
interface Gesture {
  complete: () => Promise<void>;
}

/** The events of a content tile, of a host or of a search result. */
@Component({
  selector: 'qz-event-list-page',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    ContentItemComponent,
    DynamicHeaderDirective,
    EmptyListNoteComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    LoadingStateComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './event-list.page.html',
  styleUrl: './event-list.page.css',
  host: {
    '[style.--gradient-background-color]': 'gradient()',
    '[style.--background-img]': 'picture()',
  },
})
export class EventListPage implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(Store);
  private readonly route = inject(ActivatedRoute);
  private readonly navController = inject(NavController);
  private readonly openInTab = injectOpenInTab();
  private readonly queryItemProvider = inject(QueryItemProvider);
  private readonly lists = inject(EventLists);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly state: EventListState = inject(Router).currentNavigation()?.extras.state ?? {};
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Lists the events of this host. */
  readonly hostId = input<HostId>();
  readonly queryItem = input<QueryItem>();
  readonly queryItemId = input<QueryItemId>();
  /** Inside another page, which has a header of its own. */
  readonly embedded = input(false);

  protected readonly isEmbedded = computed(() => this.embedded() || !!this.state.embedded);
  protected readonly source = signal<QueryItem | undefined>(undefined);
  protected readonly list = signal<EventList | undefined>(undefined);
  /** Tries again what has failed. */
  protected readonly retry = signal<(() => void) | undefined>(undefined);
  /** The user has pulled or scrolled, which shows by itself that something is loading. */
  private readonly isRefreshing = signal(false);
  private readonly isExhausted = signal(false);

  protected readonly events = computed(() => this.list()?.events() ?? []);
  protected readonly count = computed(() => (this.state.fromSearch ? 0 : this.list()?.totalCount()));
  protected readonly isLoading = computed(() => {
    const list = this.list();
    return !list || list.isForgotten?.() || (list.isFetching() && !this.isRefreshing());
  });
  protected readonly canLoadMore = computed(() => {
    const list = this.list();
    return !!list && !this.retry() && !this.isExhausted() && list.loadedItems() < list.totalCount();
  });
  protected readonly appearance = computed(() => this.source()?.appearanceInApp);
  protected readonly isHostCard = computed(
    () => this.appearance()?.interstitialType === QueryItemDisplayType.QueryItemHostCard,
  );
  protected readonly credits = computed(() => stripTags(this.source()?.mainImage?.credits));
  protected readonly gradient = computed(() => {
    const color = this.appearance()?.backgroundColor;
    return color && `linear-gradient(${color}, ${color})`;
  });
  protected readonly picture = computed(() => {
    const { mainImage, images } = this.source() ?? {};
    const address = mainImage?.src || images?.[0];
    return !this.gradient() && address ? `url(${JSON.stringify(address)})` : undefined;
  });
  protected readonly cardConfig = computed(() => this.pageConfig()?.config);
  /** The grid of the UI kit has twelve columns. */
  protected readonly cardsInRow = computed(() => Math.floor(12 / (this.pageConfig()?.styles?.grid || 12)));
  private readonly pageConfig = computed(() => this.saleschannelConfig().APP_CONFIG.pages.eventList);

  private eventFilter: EventFilter = defaultEventListFilter();
  private loading?: Subscription;

  constructor() {
    addIcons({ searchOutline });
    effect(() => {
      if (this.list()?.isForgotten?.()) untracked(() => this.fetchFirstPage());
    });
    // The query of a tile names the region that the tile was fetched for.
    inject(Actions)
      .pipe(
        ofType(QueryItemActions.resetToDefaultState),
        switchMap(() => {
          const tile = this.list()?.isForgotten && this.source();
          return tile ? this.queryItemProvider.fetchQueryItem$(tile.id) : EMPTY;
        }),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((tile) => {
        this.loading?.unsubscribe();
        this.source.set(withListId(tile));
        this.fetchFirstPage();
      });
  }

  ngOnInit(): void {
    this.store
      .select(RegionsSelectors.selectSessionRegionId)
      .pipe(
        first((regionId) => regionId !== undefined),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.start());
  }

  /** The list stays in the store: who comes back finds it as it was. */
  private loadEvents(queryItem: QueryItem): void {
    const source = withListId(queryItem);
    const { queryItemId } = source.queryData;
    const hostId = this.hostId();
    this.showSource(source);
    this.list.set(
      hostId ? this.lists.ofHost(hostId, queryItemId) : this.lists.ofQueryItem(queryItemId, source),
    );
    if (!this.events().length) this.fetchFirstPage();
  }

  private loadOtherEvents(searchResult: QueryItem): void {
    this.showSource(searchResult);
    this.list.set(this.lists.ofSearchResult());
    this.fetchFirstPage();
  }

  protected refresh({ target }: RefresherCustomEvent): void {
    this.isRefreshing.set(true);
    this.fetchFirstPage(target);
  }

  protected loadMore(scroll?: InfiniteScrollCustomEvent): void {
    const list = this.list();
    if (!list || list.isFetching()) return void scroll?.target.complete();
    this.isRefreshing.set(true);
    this.eventFilter = { ...this.eventFilter, offset: list.loadedItems() };
    this.load(list.fetchNext$(this.queryOptions), () => this.loadMore(), scroll?.target);
  }

  private fetchFirstPage(refresher?: Gesture): void {
    const list = this.list();
    if (!list) return void refresher?.complete();
    const regionId = this.store.selectSignal(RegionsSelectors.selectSelectedRegionId)();
    this.eventFilter = {
      ...defaultEventListFilter(),
      regions: regionId === undefined ? [] : [regionId],
      hostId: this.hostId(),
    };
    this.load(list.fetchFirst$(this.queryOptions), () => this.fetchFirstPage(), refresher);
  }

  private load(page$: Observable<EventItem[] | null>, again: () => void, gesture?: Gesture): void {
    this.retry.set(undefined);
    this.loading = page$
      .pipe(
        finalize(() => {
          this.isRefreshing.set(false);
          void gesture?.complete();
        }),
      )
      .subscribe((items) => {
        this.retry.set(items ? undefined : again);
        this.isExhausted.set(items?.length === 0);
      });
  }

  protected openPerformancePage({ id, selectedPerformance }: EventItem): void {
    const performanceId = selectedPerformance ? [selectedPerformance.id] : [];
    this.openInTab(['performances', id, ...performanceId], { queryParams: { preloaded: true } });
  }

  protected openSearch(): void {
    this.openInTab(['search']);
  }

  private start(): void {
    const { item, fromSearch } = this.state;
    if (item && fromSearch && !this.embedded()) return this.loadOtherEvents(item);

    const id = this.queryItemId() ?? Number(this.route.snapshot.paramMap.get('queryItemId'));
    const known = this.queryItem() ?? item ?? this.store.selectSignal(QueryItemsSelectors.select(id))();
    if (known) return this.loadEvents(known);
    if (!id) return void this.navController.navigateRoot('app/home');

    this.queryItemProvider
      .fetchQueryItem$(id)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((queryItem) => {
        if (queryItem) this.loadEvents(queryItem);
        else void this.navController.navigateRoot('app/home');
      });
  }

  private showSource(queryItem: QueryItem): void {
    this.source.set(queryItem);
    this.store.dispatch(QueryItemActions.clicked({ queryItem }));
  }

  private get queryOptions() {
    const { queryData, queryUri } = this.source() ?? {};
    return { eventFilter: this.eventFilter, queryData, queryUri, defaultUri: '/events' };
  }
}

/** The store keeps a list under the id in its query, which is the tile's own unless it names another. */
function withListId(tile: QueryItem) {
  return { ...tile, queryData: { ...tile.queryData, queryItemId: tile.queryData?.queryItemId ?? tile.id } };
}
