/*
 * Shows the tiles behind one tile, fetching whatever the store lacks. Two triggers, the time to
 * fetch and a retry, run the same pipeline: ask for the tile if it is missing, wait until it is in
 * the store, then fetch its list unless tiles are already there. Pulling the page down skips the
 * pipeline and fetches the list directly. The tiles come from the store, while the page's own
 * signals only record how its requests went, from which lack derives what to say when there are no
 * tiles.
 */
import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Store } from '@ngrx/store';
import { filter, first, merge, Subject, switchMap, tap } from 'rxjs';
import { EmptyListNoteComponent } from '@app/catalogue/empty-list-note/empty-list-note.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { QueryItemId } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { CategoryGridSizePipe } from '@app/shared/pipes/category-grid-size.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventsActions } from '@app/store/event-items/events.actions';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { ContentItemComponent } from '../content-item/content-item.component';
import { injectRequest, injectTimeToFetch$ } from '../fetching';

/** Editors can lead any tile here, also one with events or hosts behind it. */
const ANSWERS = [
  QueryItemActions.fetchSubcategoriesSuccess,
  EventsActions.fetchByQueryItemIdSuccess,
  HostsActions.fetchByQueryItemIdSuccess,
];

/** The tiles behind a tile, as a grid. */
@Component({
  selector: 'qz-page-category-list',
  imports: [
    BackgroundDirective,
    CategoryGridSizePipe,
    ContentItemComponent,
    ContentStateComponent,
    DynamicHeaderDirective,
    EmptyListNoteComponent,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    SafeHtmlPipe,
    ToolbarComponent,
  ],
  templateUrl: './category-list.page.html',
  styleUrl: './category-list.page.css',
})
export class CategoryListPage {
  private readonly store = inject(Store);
  private readonly request = injectRequest();
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Has to be read while the page is being created, as the router only knows the current
   * navigation until it ends. Without one, or without state, it is an empty object.
   */
  protected readonly state: { queryItemId?: QueryItemId; embedded?: boolean } =
    inject(Router).currentNavigation()?.extras.state ?? {};
  /**
   * An id handed over by the navigation wins over the one in the path. The path's id is text and
   * becomes a number; a missing parameter gives 0.
   */
  private readonly queryItemId =
    this.state.queryItemId ?? Number(inject(ActivatedRoute).snapshot.paramMap.get('queryItemId'));

  /**
   * The id is read once and stays the same for the life of the page, so the selectors can be bound
   * to it here.
   */
  protected readonly queryItem = this.store.selectSignal(QueryItemsSelectors.select(this.queryItemId));
  private readonly children = this.store.selectSignal(
    QueryItemsSelectors.selectSubcategories(this.queryItemId),
  );
  protected readonly categories = computed(() => [...this.children().values()]);
  /**
   * This flag is the store's and is not bound to an id, whereas the next one covers just this
   * page's own request for the list.
   */
  private readonly isFetchingTile = this.store.selectSignal(QueryItemsSelectors.isFetching);
  private readonly isFetchingChildren = signal(false);
  /**
   * Tells how the latest finished request for the list ended: true for any kind of list, false for
   * an error.
   */
  private readonly hasAnswer = signal(false);
  /**
   * Before the first request nothing is being fetched and no tile may be there, which would look
   * like a failure. Until this is set, lack says loading.
   */
  private readonly hasAsked = signal(false);
  /** Why there are no tiles to show, if there are none. */
  protected readonly lack = computed((): ContentState => {
    const tile = this.queryItem();
    if (!this.hasAsked() || (tile ? this.isFetchingChildren() : this.isFetchingTile())) return 'loading';
    // A tile without a queryUri is empty without asking. One with a queryUri is empty after an
    // answer and failed after an error. No tile at all, once its fetch has ended, is failed as
    // well.
    return tile && (this.hasAnswer() || !tile.queryUri) ? 'empty' : 'failed';
  });
  private readonly retry$ = new Subject<void>();

  constructor() {
    const { queryItemId } = this;
    // The wait for the tile ends at once if the store has it already. If a trigger comes while an
    // earlier one still waits, switchMap drops the earlier wait, so the tile's arrival starts one
    // request for the list and not two. The filter spares the request when tiles are already in
    // the store.
    merge(injectTimeToFetch$(), this.retry$)
      .pipe(
        tap(() => {
          this.hasAsked.set(true);
          // A tile that is in the store is not fetched again, so a retry after a failed list
          // repeats just the list.
          if (!this.queryItem()) this.store.dispatch(QueryItemActions.fetchById({ queryItemId }));
        }),
        switchMap(() =>
          this.store.select(QueryItemsSelectors.hasQueryItem(queryItemId)).pipe(first(Boolean)),
        ),
        filter(() => !this.categories().length),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.fetchChildren());
  }

  /** Does nothing if the network's return has already started another try. */
  protected retry(): void {
    if (this.lack() === 'failed') this.retry$.next();
  }

  protected async refresh({ target }: RefresherCustomEvent): Promise<void> {
    // Fetches even if tiles are shown. A failed request also ends the wait, so the refresher is
    // released either way.
    await this.fetchChildren();
    await target.complete();
  }

  private async fetchChildren(): Promise<void> {
    const { queryData, queryUri } = this.queryItem() ?? {};
    // Reached with no tile in the store or with one that has no list. The flags stay untouched,
    // and a refresh completes right away.
    if (!queryUri) return;
    // Set before the request goes out, so that lack turns to loading during a retry.
    this.isFetchingChildren.set(true);
    // Waits for whichever of these actions answers the request. The error is among them because
    // the wait would otherwise outlast a failure, leaving the page loading and the refresher open.
    const answer = await this.request(
      QueryItemActions.fetchSubcategories({
        queryItemId: this.queryItemId,
        queryData,
        queryUri,
        // Editors may have removed a tile.
        resetQueryItemEntitiesList: true,
      }),
      [QueryItemActions.fetchSubcategoriesError, ...ANSWERS],
    );
    // Overwrites the previous outcome, so an error after an earlier success counts as failed. If
    // events arrive, this is true though no tiles were added, and lack says empty.
    this.hasAnswer.set(ANSWERS.some(({ type }) => type === answer?.type));
    this.isFetchingChildren.set(false);
  }
}
