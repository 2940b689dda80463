/*
 * Draws one search hit as a tappable row and turns a tap into navigation. The labels of the
 * required item feed two computed signals, one for the heading and one for the lines below it, so
 * the row redraws when the item changes. A tap first tells the store about the item, then works
 * out a path relative to the current route and hands it to Ionic's controller.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { SearchResultItem } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SearchActions } from '@app/store/search/search.actions';
import { isWholePath, resolveAppRoute } from '../app-route';

/** A result of the search. A tap remembers it and opens what it stands for. */
@Component({
  selector: 'qz-search-result-item',
  imports: [IonItem, IonLabel, SafeHtmlPipe],
  template: `
    <ion-item button [detail]="false" (click)="handleClick()">
      <ion-label class="ion-text-wrap">
        @if (eventName(); as name) {
          <h3 [innerHTML]="name | safeHtml"></h3>
        }
        @for (line of lines(); track $index) {
          <p [innerHTML]="line | safeHtml"></p>
        }
      </ion-label>
    </ion-item>
  `,
  styles: `
    ion-item {
      --min-height: 56px;
    }

    h3 {
      font-weight: 700;
    }
  `,
})
export class SearchResultItemComponent {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly item = input.required<SearchResultItem>();

  protected readonly eventName = computed(() => this.item().subLabels?.[0]);
  /** Subtitle, host and whatever else the server tells. */
  protected readonly lines = computed(() => {
    // The labels are told apart by position, so blanks may only go after the split: ['Giselle',
    // 'Ballett', 'Seeoper'] leaves ['Ballett'] when host names are off.
    const [, subtitle, hostName, ...others] = this.item().subLabels ?? [];
    const showHostName = this.saleschannelConfig().APP_CONFIG.pages.search?.showHostName;
    return [subtitle, showHostName ? hostName : '', ...others].filter((line) => line);
  });

  protected handleClick(): void {
    const item = this.item();
    this.store.dispatch(SearchActions.rememberSearch({ searchItem: item }));
    this.store.dispatch(SearchActions.searchSuccessful({ resultItem: item }));

    // It starts from the tab, even with a slash in front.
    const appRoute = item.appRoute.replace(/^\//, '');
    // Only a leading "hostdetails" with a slash behind it is renamed, so "/hostdetails/7" ends up
    // as "../host/7". The check for a whole path and the navigation state get the route without
    // this renaming.
    const path = resolveAppRoute(appRoute.replace(/^hostdetails(?=\/)/, 'host'), '../');
    void this.navController.navigateForward([path], {
      relativeTo: this.route,
      // A whole list is opened with the result as its content tile.
      ...(!isWholePath(appRoute) && { state: { item, appRoute, fromSearch: true } }),
    });
  }
}
