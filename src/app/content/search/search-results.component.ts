/*
 * Picks what the area below the search bar shows from a handful of store signals: loading or
 * failure, an empty answer, the hits, or the recently opened items. It keeps no search state of
 * its own, so whatever fills the store's single search shows up here. The count element stands
 * outside all conditions and stays in the document while its number comes and goes. A retry
 * repeats the term held in the store.
 */
import { Component, computed, inject } from '@angular/core';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { GlobalSearchProvider } from '@app/catalogue/global-search.provider';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ResultCountComponent } from '@app/shared/components/result-count/result-count.component';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { SearchResultItemComponent } from './search-result-item.component';

/** What the search has found; before the first search, what the user has opened lately. */
@Component({
  selector: 'qz-search-results',
  imports: [ContentStateComponent, IonList, ResultCountComponent, SearchResultItemComponent, TranslatePipe],
  template: `
    <qz-result-count [count]="count()" />
    @if (isFetching() || hasFailed()) {
      <qz-content-state [state]="hasFailed() ? 'failed' : 'loading'" (retry)="searchAgain()" />
    } @else if (hasSearched() && !results().length) {
      <qz-content-state
        state="empty"
        icon="search-outline"
        heading="search.noresults"
        text="search.noresults-hint"
      />
    } @else if (!hasSearched()) {
      <h2>{{ 'search.recently' | translate }}</h2>
      @if (!recentItems().length) {
        <qz-content-state state="empty" icon="search-outline" text="search.explainer" />
      }
    }
    @if (!isFetching()) {
      <ion-list>
        @for (item of hasSearched() ? results() : recentItems(); track item.id) {
          <qz-search-result-item [item]="item" />
        }
      </ion-list>
    }
  `,
  styles: `
    h2 {
      margin: 16px var(--qz-platform-spacing) 0;
    }
  `,
})
export class SearchResultsComponent {
  private readonly store = inject(Store);
  private readonly globalSearch = inject(GlobalSearchProvider);

  protected readonly isFetching = this.store.selectSignal(SearchSelectors.isFetching);
  protected readonly hasFailed = this.store.selectSignal(SearchSelectors.hasFailed);
  private readonly searchTerm = this.store.selectSignal(SearchSelectors.selectSearchTerm);
  protected readonly hasSearched = this.store.selectSignal(SearchSelectors.selectUserHasSearched);
  protected readonly results = this.store.selectSignal(SearchSelectors.selectResults);
  /**
   * Undefined means that there is nothing to count, which differs from 0, an answered search
   * without hits. It also covers a search that is running or has failed.
   */
  protected readonly count = computed(() =>
    this.hasSearched() && !this.isFetching() && !this.hasFailed() ? this.results().length : undefined,
  );
  private readonly previousItems = this.store.selectSignal(SearchSelectors.selectPreviousSearchTerm);
  /**
   * Copied before reversing, since reverse() works in place and would change the array held by the
   * store. What was stored last comes first.
   */
  protected readonly recentItems = computed(() => [...this.previousItems()].reverse());

  constructor() {
    // The template refers to this icon by name only, so it has to be registered before it can be
    // drawn.
    addIcons({ searchOutline });
  }

  protected searchAgain(): void {
    this.globalSearch.globalSearch(this.searchTerm());
  }
}
