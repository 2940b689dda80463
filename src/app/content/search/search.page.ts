/*
 * Holds the search bar of one tab and keeps the store's single search in line with it. Input ends
 * in search(), which notes the term on the page and either starts a search or clears the store.
 * While the page is on top, an effect compares its term with the store's and searches again when
 * they differ, as after a search in another tab or a reset of the store. The enter and leave hooks
 * switch that comparison on and off. Going back reports an abandoned search, then clears and
 * navigates.
 */
import { Component, effect, ElementRef, inject, input, signal, untracked, viewChild } from '@angular/core';
import type {
  AnimationBuilder,
  SearchbarCustomEvent,
  ViewDidEnter,
  ViewWillEnter,
  ViewWillLeave,
} from '@ionic/angular';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalSearchProvider } from '@app/catalogue/global-search.provider';
import { RouterService } from '@app/core/routing/router.service';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FieldNamesDirective } from '@app/shared/forms/field-names.directive';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { SearchResultsComponent } from './search-results.component';

const SHORTEST_TERM = 3;

/** Finds events, hosts and whole lists, and opens them inside the same tab. */
@Component({
  selector: 'qz-search',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    DynamicHeaderDirective,
    FieldNamesDirective,
    IonButtons,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonToolbar,
    SearchResultsComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header qzDynamicHeader transparent [scrollContainer]="['#content']" [scope]="element">
      <ion-toolbar>
        <ion-buttons slot="start"><qz-back-button customBack (qzClick)="goHome()" /></ion-buttons>
        <ion-searchbar
          qzFieldNames
          enterkeyhint="search"
          [placeholder]="'button.search' | translate"
          (ionChange)="onInput($event)"
          (ionClear)="onClear()"
        />
      </ion-toolbar>
    </ion-header>
    <ion-content id="content" fullscreen qzBackground>
      <qz-search-results />
    </ion-content>
  `,
})
export class SearchPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave {
  private readonly store = inject(Store);
  private readonly globalSearch = inject(GlobalSearchProvider);
  private readonly routerService = inject(RouterService);
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Where the way back leads when there is no page to go back to. */
  readonly defaultHref = input('app/home');
  readonly routerAnimation = input<AnimationBuilder>();

  /** What was looked for here last. */
  private readonly term = signal('');
  /**
   * Ionic can keep a page alive after it is left, and its effect with it. Without this flag two
   * such pages would keep overwriting each other's search in the store.
   */
  private readonly isOnTop = signal(false);
  private readonly termInStore = this.store.selectSignal(SearchSelectors.selectSearchTerm);
  private readonly isSearching = this.store.selectSignal(SearchSelectors.isFetching);
  private readonly results = this.store.selectSignal(SearchSelectors.selectResults);
  private readonly searchbar = viewChild.required(IonSearchbar);
  /** The user has gone on from the page since the latest search. */
  private hasGoneOn = false;

  constructor() {
    // Each tab may have a search page, and the store holds a single search: that of the page on top.
    effect(() => {
      const term = this.term();
      // The store's term is only tracked while the page is on top. untracked() keeps signals that
      // are read inside the search from triggering this effect as well.
      if (this.isOnTop() && term !== this.termInStore()) untracked(() => this.search(term));
    });
  }

  ionViewWillEnter(): void {
    this.isOnTop.set(true);
  }

  /** The keyboard stays away from results that the user comes back to. */
  ionViewDidEnter(): void {
    if (!this.term()) void this.searchbar().setFocus();
  }

  ionViewWillLeave(): void {
    this.isOnTop.set(false);
    // Opening a result leaves the page too, so goHome() no longer reports that search as
    // cancelled. Only a new valid input resets the flag; a search repeated by the effect doesn't.
    this.hasGoneOn = true;
  }

  protected onInput({ detail }: SearchbarCustomEvent): void {
    const term = detail.value ?? '';
    // "gi" is too short and three spaces are no text: both clear the search. A valid term goes out
    // as typed, untrimmed.
    if (term.trim() && term.length >= SHORTEST_TERM) {
      this.hasGoneOn = false;
      this.search(term);
    } else {
      this.onClear();
    }
  }

  protected onClear(): void {
    this.search('');
  }

  protected goHome(): void {
    // An empty answer has been counted when it came.
    const isOpen = this.isSearching() || this.results().length > 0;
    // Has to come before onClear(), which empties the store: the report is about the term still
    // held there. A running search or one with hits counts, unless the user has left the page
    // since.
    if (isOpen && !this.hasGoneOn) this.store.dispatch(SearchActions.searchCancelled());
    this.onClear();
    this.routerService.goBack(this.routerOutlet, this.defaultHref(), this.routerAnimation());
  }

  private search(term: string): void {
    // An empty term has to be noted too; otherwise the effect would find the old one and search
    // for it again.
    this.term.set(term);
    if (term) this.globalSearch.globalSearch(term);
    else this.store.dispatch(SearchActions.clearSearch());
  }
}
