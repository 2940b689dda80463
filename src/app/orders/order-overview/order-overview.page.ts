/*
 * Shows the booked performances in two tabs and asks for fresh orders when it is entered. Entering
 * dispatches a throttled request for the first page of the current list, once a session exists. A
 * tab change is passed on to the function from injectTabChange, and the header is then pointed at
 * the scroll area of the new tab. The page holds no orders itself: its tabs read them from the
 * store.
 */
import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginButtonComponent } from '@app/account/login-button/login-button.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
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
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { injectTabChange } from '../inject-tab-change';
import { OrdersTabComponent } from '../orders-tab/orders-tab.component';
import { scrollAreaOf } from '../scroll-area';

const ARCHIVE_TAB = 1;

/** All booked performances: those to come, and the archive. */
@Component({
  selector: 'qz-order-overview',
  imports: [
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LoginButtonComponent,
    OrdersTabComponent,
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  providers: [SuperTabsService],
  templateUrl: './order-overview.page.html',
  styleUrl: '../orders-page.css',
})
export class OrderOverviewPage implements ViewWillEnter {
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly tellTabChange = injectTabChange();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Read once from the snapshot; a route without this data gives false.
   */
  protected readonly rootPage = !!inject(ActivatedRoute).snapshot.data['rootPage'];
  /**
   * The router knows a current navigation only while it runs, so its state has to be read during
   * construction. Later the value would be null and the page would open on the first tab. A
   * navigation with a truthy archive in its state gives 1, anything else 0.
   */
  protected readonly initialTab = inject(Router).currentNavigation()?.extras.state?.['archive']
    ? ARCHIVE_TAB
    : 0;

  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);
  /**
   * An edition without an orderOverview section, or with one that lacks tabsButtonConfig, ends up
   * with an empty button configuration instead of undefined.
   */
  protected readonly config = computed((): SuperTabsConfig => {
    const { tabsButtonConfig = {} } = this.saleschannelConfig().APP_CONFIG.pages.orderOverview ?? {};
    return { tabsButtonConfig };
  });
  /**
   * The read of authenticated looks idle but is the dependency that makes this run again. Each run
   * returns a new array, so readers are notified even if its entries are the same.
   */
  protected readonly scrollAreas = computed(() => {
    // Signing in brings other content.
    this.authenticated();
    return [scrollAreaOf(0), scrollAreaOf(ARCHIVE_TAB)];
  });
  private readonly toolbar = viewChild.required(DynamicHeaderDirective);

  ionViewWillEnter(): void {
    // Ionic calls this on each entry, also when it has kept the page in its stack. The throttle in
    // the effects turns quick re-entries into one request.
    if (this.hasSession()) this.store.dispatch(OrdersActions.fetchCurrentThrottled(FIRST_PAGE));
  }

  protected tabChange({ index }: SuperTabChangeEvent): void {
    this.tellTabChange(index === ARCHIVE_TAB);
    // Each tab scrolls by itself, so the header must take its state from the area that is now
    // visible.
    this.toolbar().refreshState(scrollAreaOf(index));
  }
}
