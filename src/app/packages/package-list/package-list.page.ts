/*
 * Shows the packages that the store holds for one tile, and fetches the tile and its packages
 * where they are missing. `open` serves the first load and each further try: it settles the tile,
 * then asks for packages if the store has none. The constructor calls it once the session has a
 * region, and again after each reset of the tiles. `refresh` skips the look into the store and
 * fetches whenever the tile is known. A reset also cuts off a request for packages that is still
 * on its way.
 */
import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { first, firstValueFrom, map, startWith, switchMap, take, takeUntil } from 'rxjs';
import type { TileState } from '@app/content/open-tile';
import { QueryItemProvider } from '@app/content/query-item.provider';
import type { Package, QueryItem } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { filterNotNull } from '@app/core/streams';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { PackageLargeComponent } from '../package-large/package-large.component';
import { PackageProvider } from '../package.provider';

/**
 * The packages behind a content tile. They are fetched once, and anew when the user pulls the page down. The store forgets
 * them with all other tiles, since another region or a member may be offered others.
 */
@Component({
  selector: 'qz-page-package-list',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    PackageLargeComponent,
    SafeHtmlPipe,
    ToolbarComponent,
  ],
  templateUrl: './package-list.page.html',
  styleUrls: ['../../shared/card-grid.css', './package-list.page.css'],
})
export class PackageListPage {
  private readonly store = inject(Store);
  private readonly packageProvider = inject(PackageProvider);
  private readonly queryItemProvider = inject(QueryItemProvider);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  private readonly queryItemId = Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));
  /**
   * Has to be read during construction, as the router's current navigation is null once it has
   * ended. A page opened by a link has no state, and its tile is fetched by the id in the route.
   */
  private readonly state: TileState = inject(Router).currentNavigation()?.extras.state ?? {};
  protected readonly queryItem = signal(this.state.item);
  private readonly storedPackages = this.store.selectSignal(
    PackageSelectors.selectPackageForQueryItem(this.queryItemId),
  );
  /**
   * Copied into an array because an iterator can be run through only once, and `open` needs a
   * length.
   */
  protected readonly packages = computed(() => [...this.storedPackages().values()]);
  /** Why there are no packages to show, if there are none. */
  protected readonly lack = signal<ContentState>('loading');
  private readonly forgotten$ = inject(Actions).pipe(ofType(QueryItemActions.resetToDefaultState));

  /**
   * `startWith` opens the page with the tile that the navigation handed over. Each later reset
   * passes on undefined instead, which makes the page fetch its tile again.
   */
  constructor() {
    // A link may open the page before there is a session.
    this.store
      .select(RegionsSelectors.selectSessionRegionId)
      .pipe(
        first((regionId) => regionId !== undefined),
        // The query of a tile names the region that the tile was fetched for.
        switchMap(() =>
          this.forgotten$.pipe(
            map(() => undefined),
            startWith(this.state.item),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((queryItem) => {
        // Must come before `open`, which fetches the tile only if this signal is empty. With the
        // old tile left in place, the query of the region before would be used again.
        this.queryItem.set(queryItem);
        void this.open();
      });
    // Waits for the first tile from either source, so a tile fetched after a reset isn't counted
    // as another tap.
    toObservable(this.queryItem)
      .pipe(filterNotNull(), take(1), takeUntilDestroyed())
      .subscribe((queryItem) => this.store.dispatch(QueryItemActions.clicked({ queryItem })));
  }

  /** Does nothing if the network's return has already started another try. */
  protected retry(): void {
    if (this.lack() === 'failed') void this.open();
  }

  protected async refresh({ target }: RefresherCustomEvent): Promise<void> {
    const queryItem = this.queryItem();
    // Without a tile there is no query to send, and the refresher simply closes.
    if (queryItem) await this.fetchPackages(queryItem);
    // Also reached after a null answer or a request cut off by a reset, so the spinner doesn't
    // stay open.
    await target.complete();
  }

  protected openPackage({ id }: Package): void {
    this.openInTab(['package', id]);
  }

  private async open(): Promise<void> {
    this.lack.set('loading');
    const queryItem =
      this.queryItem() ??
      (await firstValueFrom(this.queryItemProvider.fetchQueryItemBypassStore$(this.queryItemId)));
    if (!queryItem) return this.lack.set('failed');
    // Kept before the packages are asked for, so that a try after their failure needn't fetch the
    // tile again.
    this.queryItem.set(queryItem);
    // Packages from an earlier visit are shown without a request. A tile whose stored list is
    // empty is asked about again each time.
    if (!this.packages().length) await this.fetchPackages(queryItem);
  }

  /** An answer for the region before would take the place of those for the new one. */
  private async fetchPackages(queryItem: QueryItem): Promise<void> {
    const packages$ = this.packageProvider.fetchPackages$(queryItem).pipe(takeUntil(this.forgotten$));
    // Without a default value, `firstValueFrom` would reject when a reset ends the stream early.
    // Undefined thus marks a dropped request, apart from null for a failure and a list for
    // success.
    const packages = await firstValueFrom(packages$, { defaultValue: undefined });
    // After a reset the state belongs to the new `open` and is left alone. A list of any length
    // sets 'empty', since even an empty array is truthy; this matters only while there are no
    // packages to show.
    if (packages !== undefined) this.lack.set(packages ? 'empty' : 'failed');
  }
}
