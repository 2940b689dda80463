/*
 * Shows a list of events page by page and leaves the loading to a store that each page instance
 * gets for itself. The tile, its id and the host are read once, in ngOnInit, and go to the store
 * as a single request, so changing those inputs later opens no other list. The store's `source`
 * then drives the computed colours, picture and credits, while pulling, scrolling and taps call
 * the store or open another page.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import type { InfiniteScrollCustomEvent, RefresherCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { EmptyListNoteComponent } from '@app/catalogue/empty-list-note/empty-list-note.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, HostId, QueryItem, QueryItemId } from '@app/core/records';
import { QueryItemDisplayType, toPlainText } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { ContentItemComponent } from '../content-item/content-item.component';
import type { TileState } from '../open-tile';
import { EventListStore } from './event-list.store';

/** The events of a content tile, of a host or of a search result. */
@Component({
  selector: 'qz-event-list-page',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    ContentItemComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    EmptyListNoteComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './event-list.page.html',
  styleUrls: ['../../shared/card-grid.css', './event-list.page.css'],
  providers: [EventListStore],
  host: {
    '[style.--gradient-background-color]': 'gradient()',
    '[style.--background-img]': 'picture()',
  },
})
export class EventListPage implements OnInit {
  private readonly route = inject(ActivatedRoute);
  private readonly openInTab = injectOpenInTab();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * Has to be read during construction: the router holds the current navigation only while it runs
   * and gives null afterwards. Without state, every field counts as missing.
   */
  private readonly state: TileState = inject(Router).currentNavigation()?.extras.state ?? {};
  protected readonly store = inject(EventListStore);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Lists the events of this host. */
  readonly hostId = input<HostId>();
  /**
   * Takes precedence over the tile in the navigation state.
   */
  readonly queryItem = input<QueryItem>();
  readonly queryItemId = input<QueryItemId>();
  /** Inside another page, which has a header of its own. */
  readonly embedded = input(false);

  /**
   * Either source is enough here, whereas ngOnInit looks at the input alone when it decides on
   * `fromSearch`.
   */
  protected readonly isEmbedded = computed(() => this.embedded() || !!this.state.embedded);
  protected readonly appearance = computed(() => this.store.source()?.appearanceInApp);
  protected readonly isHostCard = computed(
    () => this.appearance()?.interstitialType === QueryItemDisplayType.QueryItemHostCard,
  );
  protected readonly credits = computed(() => toPlainText(this.store.source()?.mainImage?.credits));
  /**
   * CSS takes a gradient as an image but not a bare colour, hence two equal stops: `red` becomes
   * `linear-gradient(red, red)`.
   */
  protected readonly gradient = computed(() => {
    const color = this.appearance()?.backgroundColor;
    return color && `linear-gradient(${color}, ${color})`;
  });
  /**
   * A background colour rules the picture out. An empty `src` falls through to the first of
   * `images`, and JSON.stringify quotes the address so that a space or bracket in it can't break
   * `url()`.
   */
  protected readonly picture = computed(() => {
    const { mainImage, images } = this.store.source() ?? {};
    const address = mainImage?.src || images?.[0];
    return !this.gradient() && address ? `url(${JSON.stringify(address)})` : undefined;
  });
  protected readonly cardConfig = computed(() => this.pageConfig()?.config);
  /** `grid` counts in the twelve columns of Ionic's grid. */
  protected readonly cardsInRow = computed(() => Math.floor(12 / (this.pageConfig()?.styles?.grid || 12)));
  /**
   * May stand below its readers, since a computed runs only when it is read. For `cardsInRow`, a
   * grid of 6 gives 2 cards, 5 gives 2 as well (2.4 rounded down), and a missing grid or 0 counts
   * as 12, so 1 card.
   */
  private readonly pageConfig = computed(() => this.saleschannelConfig().APP_CONFIG.pages.eventList);

  constructor() {
    addIcons({ searchOutline });
  }

  /**
   * Inputs aren't set before this hook, so the constructor would be too early. Without an id in
   * input or route, Number(null) gives 0, which the store treats as no id.
   */
  ngOnInit(): void {
    const { item, fromSearch } = this.state;
    this.store.open({
      tile: this.queryItem() ?? item,
      queryItemId: this.queryItemId() ?? Number(this.route.snapshot.paramMap.get('queryItemId')),
      hostId: this.hostId(),
      fromSearch: !!item && fromSearch && !this.embedded(),
    });
  }

  /**
   * The store runs the callback when the request ends, failed or not, or at once if there is no
   * list yet, so the spinner can't hang.
   */
  protected refresh({ target }: RefresherCustomEvent): void {
    this.store.refresh(() => void target.complete());
  }

  /**
   * While the list is already fetching, the store asks for nothing and completes the gesture
   * straight away.
   */
  protected loadMore({ target }: InfiniteScrollCustomEvent): void {
    this.store.loadMore(() => void target.complete());
  }

  /**
   * Event 7 with selected performance 31 opens `performances/7/31`; with none selected, the last
   * segment is left out.
   */
  protected openPerformancePage({ id, selectedPerformance }: EventItem): void {
    const performanceId = selectedPerformance ? [selectedPerformance.id] : [];
    this.openInTab(['performances', id, ...performanceId], { queryParams: { preloaded: true } });
  }

  protected openSearch(): void {
    this.openInTab(['search']);
  }
}
