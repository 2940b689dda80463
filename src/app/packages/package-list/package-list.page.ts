import { Component, computed, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Store } from '@ngrx/store';
import { first, firstValueFrom } from 'rxjs';
import type { TileState } from '@app/content/open-tile';
import { QueryItemProvider } from '@app/content/query-item.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { Package, QueryItem } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { firstInTime } from '@app/core/streams';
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

/** The packages behind a content tile. They are fetched once, and anew when the user pulls the page down. */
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
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(Store);
  private readonly packageProvider = inject(PackageProvider);
  private readonly queryItemProvider = inject(QueryItemProvider);
  private readonly openInTab = injectOpenInTab();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  private readonly queryItemId = Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));
  private readonly state: TileState = inject(Router).currentNavigation()?.extras.state ?? {};
  protected readonly queryItem = signal(this.state.item);
  private readonly storedPackages = this.store.selectSignal(
    PackageSelectors.selectPackageForQueryItem(this.queryItemId),
  );
  protected readonly packages = computed(() => [...this.storedPackages().values()]);
  /** Why there are no packages to show, if there are none. */
  protected readonly lack = signal<ContentState>('loading');

  constructor() {
    // A link may open the page before there is a session.
    this.store
      .select(RegionsSelectors.selectSessionRegionId)
      .pipe(
        first((regionId) => regionId !== undefined),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.open());
  }

  /** Does nothing if the network's return has already started another try. */
  protected retry(): void {
    if (this.lack() !== 'failed') return;
    this.lack.set('loading');
    const queryItem = this.queryItem();
    void (queryItem ? this.fetchPackages(queryItem) : this.open());
  }

  protected async refresh({ target }: RefresherCustomEvent): Promise<void> {
    const queryItem = this.queryItem();
    if (queryItem) await this.fetchPackages(queryItem);
    await target.complete();
  }

  protected openPackage({ id }: Package): void {
    this.openInTab(['package', id]);
  }

  private async open(): Promise<void> {
    const queryItem = this.queryItem() ?? (await this.fetchQueryItem());
    if (!queryItem) return this.lack.set('failed');
    this.queryItem.set(queryItem);
    this.store.dispatch(QueryItemActions.clicked({ queryItem }));
    if (!this.packages().length) await this.fetchPackages(queryItem);
  }

  private fetchQueryItem(): Promise<QueryItem | null | undefined> {
    const queryItem$ = this.queryItemProvider.fetchQueryItemBypassStore$(this.queryItemId);
    return firstInTime(queryItem$, { owner: this.destroyRef, limit: ANSWER_TIMEOUT_MS });
  }

  private async fetchPackages(queryItem: QueryItem): Promise<void> {
    const packages = await firstValueFrom(this.packageProvider.fetchPackages$(queryItem));
    this.lack.set(packages ? 'empty' : 'failed');
  }
}
