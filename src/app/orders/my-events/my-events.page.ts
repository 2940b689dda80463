import { Component, computed, effect, ElementRef, inject, viewChild } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginButtonComponent } from '@app/account/login-button/login-button.component';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { FavouritesListPage } from '@app/catalogue/favourites-list/favourites-list.page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { PerformanceId } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TabTitleComponent } from '@app/shared/components/tab-title/tab-title.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SuperTabButtonComponent } from '@app/shared/tabs/super-tabs/super-tab-button.component';
import { SuperTabComponent } from '@app/shared/tabs/super-tabs/super-tab.component';
import type { SuperTabsConfig } from '@app/shared/tabs/super-tabs/super-tabs-config';
import { SuperTabsContainerComponent } from '@app/shared/tabs/super-tabs/super-tabs-container.component';
import { SuperTabsToolbarComponent } from '@app/shared/tabs/super-tabs/super-tabs-toolbar.component';
import type { SuperTabChangeEvent } from '@app/shared/tabs/super-tabs/super-tabs.component';
import { SuperTabsComponent } from '@app/shared/tabs/super-tabs/super-tabs.component';
import { SuperTabsService } from '@app/shared/tabs/super-tabs/super-tabs.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { OrdersSelectors } from '@app/store/orders/orders.selectors';
import { injectTabChange } from '../inject-tab-change';
import { OrdersTabComponent } from '../orders-tab/orders-tab.component';
import { scrollAreaOf } from '../scroll-area';
import { findImminentPerformances } from './imminent-performances';

/** The tab for what the user wishes to see, will see and has seen. */
@Component({
  selector: 'qz-my-events',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    FavouritesListPage,
    IonContent,
    IonHeader,
    LoginButtonComponent,
    OrdersTabComponent,
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
    TabbarHeaderComponent,
    TabTitleComponent,
    TranslatePipe,
  ],
  providers: [SuperTabsService],
  templateUrl: './my-events.page.html',
  styleUrl: '../orders-page.css',
})
export class MyEventsPage implements ViewWillEnter {
  private readonly superTabs = inject(SuperTabsService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly tellTabChange = injectTabChange();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly edition = computed(() => this.saleschannelConfig().APP_CONFIG);
  protected readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
  private readonly orders = inject(Store).selectSignal(OrdersSelectors.selectOrders(false));

  /** Swipes from the right edge belong to a side menu. On a phone that edge covers the whole screen. */
  protected readonly config = computed((): SuperTabsConfig => ({
    tabsButtonConfig: this.edition().pages.myEvents?.tabsButtonConfig,
    sideMenu: 'right',
    sideMenuThreshold: 400,
  }));
  private readonly ticketsTab = computed(() => (this.edition().wishlist ? 1 : 0));
  private readonly archiveTab = computed(() => this.ticketsTab() + 1);
  protected readonly scrollAreas = computed(() => {
    const tabCount = this.authenticated() ? this.archiveTab() + 1 : 1;
    return Array.from({ length: tabCount }, (_, index) => scrollAreaOf(index));
  });

  private readonly toolbar = viewChild('toolbar', { read: DynamicHeaderDirective });
  private readonly knownPerformances = new Set<PerformanceId>();
  /** Orders that come later than the page lead to the tickets too, until the user has chosen a tab. */
  private readonly awaitOrders = effect(() => this.showImminentTickets());

  ionViewWillEnter(): void {
    this.showImminentTickets();
  }

  protected segmentChange({ index }: SuperTabChangeEvent): void {
    this.awaitOrders.destroy();
    this.tellTabChange(index === this.archiveTab());
    this.toolbar()?.refreshState(scrollAreaOf(index));
  }

  /**
   * Whoever stands at the door finds the tickets at once. That happens once for each performance: Ionic keeps the page
   * alive, and a user who then turns to the wish list should stay there.
   */
  private showImminentTickets(): void {
    const performances = findImminentPerformances(this.orders(), Date.now(), this.knownPerformances);
    if (!performances.length || !this.authenticated()) return;
    performances.forEach((id) => this.knownPerformances.add(id));
    // Acts as a tap on the tab's button, which also reaches tabs that are yet to be drawn.
    this.superTabs.toolbarButtonClick(this.ticketsTab());
  }
}
