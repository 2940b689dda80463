/*
 * Loads the hosts of one tile and shows them as a grid, or, as a tab, hands several tiles to the
 * template as rows. The tile comes from the route's id, from the navigation state or from the
 * group, in that order. Every signal to fetch, and every retry, runs findTile$ and then load$,
 * whose result lands in the hosts signal. Failures set a flag instead of ending the stream, so a
 * later signal can start again. A change of the region empties hosts by itself, before the new
 * list arrives.
 */
import { Component, computed, ElementRef, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, identity, map, merge, of, Subject, switchMap, takeLast, tap } from 'rxjs';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { HostProvider } from '@app/catalogue/host.provider';
import type { Host, QueryItem, RegionId } from '@app/core/records';
import { defaultHostFilter, isHostItem } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { injectTimeToFetch$ } from '../fetching';
import { followGroup } from '../follow-group';
import { HostItemLargeComponent } from '../host-cards/host-item-large.component';
import { SkeletonHostItemLargeComponent } from '../host-cards/skeleton-host-item-large.component';
import { InAppComponentLoaderComponent } from '../in-app-component-loader/in-app-component-loader.component';
import type { TileState } from '../open-tile';
import { QueryItemProvider } from '../query-item.provider';

/** The hosts of a tile or a search result as a grid. As a tab it shows its group: several tiles as rows, one as a grid. */
@Component({
  selector: 'qz-page-host-list',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    HostItemLargeComponent,
    InAppComponentLoaderComponent,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    SkeletonHostItemLargeComponent,
    TabbarHeaderComponent,
    TabTitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './host-list.page.html',
  styleUrls: ['../../shared/card-grid.css', '../section-heading.css', './host-list.page.css'],
})
export class HostListPage {
  private readonly hostProvider = inject(HostProvider);
  private readonly queryItemProvider = inject(QueryItemProvider);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The router knows the current navigation only while it is under way, so the state has to be
   * read as the page is created. Afterwards it would be null.
   */
  protected readonly state: TileState = inject(Router).currentNavigation()?.extras.state ?? {};
  /**
   * A missing parameter becomes 0, which the checks below treat as no id.
   */
  private readonly queryItemId = Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));
  protected readonly hasWayBack = !!(this.state.fromSearch || this.state.noSearchbar || this.queryItemId);

  /**
   * Only a tab follows the group. With an id or a handed tile, feed stays undefined, and so does
   * everything derived from it.
   */
  private readonly feed = this.queryItemId || this.state.item ? undefined : followGroup('hosts');
  private readonly group = this.feed?.categories;
  protected readonly categories = computed(() =>
    (this.group?.().size ?? 0) > 1 ? this.group?.() : undefined,
  );
  /**
   * Emits undefined while the group is empty and also when it has several tiles, because then the
   * rows load their own hosts and the grid has nothing to fetch.
   */
  private readonly onlyTile$ = toObservable(
    computed(() => (this.group?.().size === 1 ? this.group().first() : undefined)),
  );

  protected readonly queryItem = signal(this.state.item);
  /** Unknown while they load. A row hands over those that it shows; they are good until the region changes. */
  protected readonly hosts = linkedSignal<RegionId | undefined, Host[] | undefined>({
    source: inject(Store).selectSignal(RegionsSelectors.selectSelectedRegionId),
    // before is missing only on the first run, which takes the hosts handed over. It is an object
    // even when its value was undefined, so each later change of the region gives undefined: hosts
    // handed over for region 1 are gone once region 2 is selected.
    computation: (_, before) => (before ? undefined : hostsAmong(this.state.items)),
  });
  protected readonly placeholders = Array.from({ length: 10 }, (_, index) => index);
  private readonly hasFailed = signal(false);
  /** Why there are no hosts to show, if there are none. */
  protected readonly lack = computed((): ContentState => {
    // While the group has no tiles, its own state decides, be it loading, failed or empty. Only
    // after that do the hosts count.
    if (this.feed && !this.feed.categories().size) return this.feed.state();
    if (this.hasFailed()) return 'failed';
    return this.hosts() ? 'empty' : 'loading';
  });
  private readonly retry$ = new Subject<void>();

  constructor() {
    // The outer switchMap drops a load that is still running when a new signal comes, so an old
    // region's answer can't overwrite the new one. The inner one does the same when the group's
    // only tile changes. The flag is cleared first, which turns a failure message back into the
    // loading state.
    merge(injectTimeToFetch$(), this.retry$)
      .pipe(
        tap(() => this.hasFailed.set(false)),
        switchMap(() => this.findTile$().pipe(switchMap((tile) => this.load$(tile)))),
        takeUntilDestroyed(),
      )
      .subscribe((hosts) => this.hosts.set(hosts));
  }

  /**
   * Repeats the step that is lacking: without tiles the group has to be fetched again, and
   * otherwise the tile's hosts.
   */
  protected retry(): void {
    if (this.feed && !this.feed.categories().size) this.feed.retry();
    else this.retry$.next();
  }

  protected showHostPage({ id }: Host): void {
    this.openInTab(['host', id], { state: { route: 'events' } });
  }

  /** Null when it can't be had, undefined while the tab's group is on its way. */
  private findTile$(): Observable<QueryItem | null | undefined> {
    // The id wins over a handed tile, since fetching again gives the tile for the region that is
    // selected now. The tile of a search has no id in the route and is used as it stands.
    if (this.queryItemId) return this.queryItemProvider.fetchQueryItem$(this.queryItemId);
    return this.state.item ? of(this.state.item) : this.onlyTile$;
  }

  /**
   * Turns a tile into lists of hosts. Undefined passes through and leaves the hosts unknown, while
   * null counts as a failure.
   */
  private load$(tile: QueryItem | null | undefined): Observable<Host[] | undefined> {
    if (tile === undefined) return of(undefined);
    if (!tile) return this.fail$();

    this.queryItem.set(tile);
    const { queryData, queryUri } = tile;
    // Read before the request starts, as the answers themselves fill hosts. On a first load each
    // emission is shown as it comes; with hosts on show, takeLast(1) waits for the stream to
    // complete and passes on only the last list.
    const isRenewal = !!this.hosts();
    return this.hostProvider
      .fetchHosts$({ hostFilter: defaultHostFilter(), queryData, queryUri, defaultUri: '/hostscache' })
      .pipe(
        // The first page of a new list would be shorter than what is there.
        isRenewal ? takeLast(1) : identity,
        map(({ items }) => items.filter(isHostItem)),
        catchError(() => this.fail$()),
      );
  }

  /** After a failure the page keeps what it shows. */
  private fail$(): Observable<never> {
    // Completing without a value means that hosts isn't set, so the old list survives. An error
    // let through here would end the constructor's subscription, and no retry would work any more.
    this.hasFailed.set(true);
    return EMPTY;
  }
}

/** A card hands over the tiles beside it, which are no hosts. */
function hostsAmong(items: TileState['items']): Host[] | undefined {
  // An empty array would be truthy and make the page say that it is empty before anything was
  // fetched. Undefined keeps it in the loading state.
  const hosts = items?.filter(isHostItem);
  return hosts?.length ? hosts : undefined;
}
