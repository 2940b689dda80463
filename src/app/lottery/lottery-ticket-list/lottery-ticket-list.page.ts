/*
 * Lists the user's lottery entries in two tabs, one for active and one for expired entries, and
 * leads from a tapped entry to the place that suits its state. The entries come from the store as
 * signals. An effect asks for them at each entry to the page, as soon as the session is
 * initialized and a user is known. A tap goes through entryPage, whose result onClickItem turns
 * into a navigation or a notice.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LegalTextService } from '@app/account/legal-text/legal-text.service';
import { LoginButtonComponent } from '@app/account/login-button/login-button.component';
import { injectOpenInfoPage } from '@app/content/generic-info/open-info-page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectNotice } from '@app/core/overlays/inject-notice';
import type { PreOrder } from '@app/core/records';
import { LegalTextType, LoadingState } from '@app/core/records';
import { OnEnterPageBase } from '@app/core/routing/on-enter-page-base';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SuperTabButtonComponent } from '@app/shared/tabs/super-tabs/super-tab-button.component';
import { SuperTabComponent } from '@app/shared/tabs/super-tabs/super-tab.component';
import { SuperTabsContainerComponent } from '@app/shared/tabs/super-tabs/super-tabs-container.component';
import { SuperTabsToolbarComponent } from '@app/shared/tabs/super-tabs/super-tabs-toolbar.component';
import { SuperTabsComponent } from '@app/shared/tabs/super-tabs/super-tabs.component';
import { SuperTabsService } from '@app/shared/tabs/super-tabs/super-tabs.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { LotteryEntryComponent } from '../lottery-entry/lottery-entry.component';
import { entryPage } from './entry-page';

/**
 * The position of the tab in the tab view, where 0 is the tab of active entries.
 */
const EXPIRED_TAB = 1;
const RULES_ID = 1308;

/** The lotteries that a customer takes part in, and those that are over. */
@Component({
  selector: 'qz-lottery-ticket-list-page',
  imports: [
    ContentStateComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    LoginButtonComponent,
    LotteryEntryComponent,
    NgTemplateOutlet,
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  providers: [SuperTabsService],
  templateUrl: './lottery-ticket-list.page.html',
  styleUrls: ['../../shared/text-link.css', './lottery-ticket-list.page.css'],
})
export class LotteryTicketListPage extends OnEnterPageBase {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly router = inject(Router);
  private readonly legalTextService = inject(LegalTextService);
  private readonly openInfoPage = injectOpenInfoPage();
  private readonly openInTab = injectOpenInTab();
  private readonly tell = injectNotice();
  /**
   * The configuration is read once, when the page is created, so a later change of it doesn't
   * reach this instance.
   */
  private readonly pages = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages;

  /** Where there is no tab bar, the header leads back. */
  protected readonly rootPage = !!inject(ActivatedRoute).snapshot.data['rootPage'];
  protected readonly config = { tabsButtonConfig: this.pages.lotteryTicketList?.tabsButtonConfig };
  /**
   * Evaluated while the page is being created, which happens during the navigation that leads
   * here. The getter uses the router, so this line has to stay below that field.
   */
  protected readonly initialTab = this.wantedTab;
  private readonly tabs = viewChild(SuperTabsComponent);

  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly successful = this.store.selectSignal(PreOrdersSelectors.getActiveSuccessfulPreOrders);
  private readonly upcoming = this.store.selectSignal(PreOrdersSelectors.getActiveUpcomingPreOrders);
  private readonly expired = this.store.selectSignal(PreOrdersSelectors.getExpiredPreOrders);
  /**
   * A group without entries is dropped, so that no title stands above an empty list: 2 successful
   * and 0 upcoming entries give one group. With both empty the array is empty, too.
   */
  protected readonly activeGroups = computed(() =>
    [
      { title: 'lottery-ticket-list.successful', preOrders: [...this.successful().values()] },
      { title: 'lottery-ticket-list.upcoming', preOrders: [...this.upcoming().values()] },
    ].filter(({ preOrders }) => preOrders.length),
  );
  protected readonly expiredPreOrders = computed(() => [...this.expired().values()]);
  protected readonly preOrderType = this.store.selectSignal(PreOrdersSelectors.getFirstPreOrderType);

  private readonly callState = this.store.selectSignal(PreOrdersSelectors.getPreOrdersLoading);
  /** Why a tab has no entries to show. */
  protected readonly lack = computed((): ContentState => {
    const callState = this.callState();
    // The state is either a LoadingState or an object that describes a failure. Whatever is
    // neither a failure nor LOADED counts as loading, including the time before the first request.
    if (typeof callState === 'object') return 'failed';
    return callState === LoadingState.LOADED ? 'empty' : 'loading';
  });

  /** Counts how often the user has come to the page. */
  private readonly entries = signal(0);

  constructor() {
    super();
    const hasSession = this.store.selectSignal(AuthSelectors.selectInitialized);
    const userId = this.store.selectSignal(AuthSelectors.selectUserId);
    effect(() => {
      // A counter, as setting a flag to true again wouldn't run the effect a second time. While it
      // is 0, nothing is loaded. If a signed-out user enters (0 to 1), the effect waits and loads
      // once the user id arrives; the next entry (1 to 2) loads again. The dispatch is untracked
      // so that signals read in its course don't become triggers of this effect.
      if (this.entries() && hasSession() && userId()) untracked(() => this.load());
    });
  }

  override onEnter(): void {
    this.entries.update((count) => count + 1);
    this.store.dispatch(PreOrdersActions.showPreOrderList());
    // On the first entry the tab view may not exist yet, and initialTab does the job instead. A
    // page that was kept alive needs this call to switch to the tab that the new navigation wants.
    this.tabs()?.selectTab(this.wantedTab, false);
  }

  protected load(): void {
    this.store.dispatch(PreOrdersActions.initPreOrders());
  }

  protected async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    const { initPreOrders, loadPreOrdersSuccess, loadPreOrdersFailure } = PreOrdersActions;
    // The failure is among the awaited answers, too. Otherwise the refresher would go on spinning
    // after a request that failed.
    await this.ask(initPreOrders(), [loadPreOrdersSuccess, loadPreOrdersFailure]);
    await target.complete();
  }

  protected onClickItem(preOrder: PreOrder): void {
    const { id, eventId, performanceId, order } = preOrder;
    // Called without a time, so the deadline is compared with the device's clock at the moment of
    // the tap. The cases cover the six values of EntryPage. As the method returns nothing, the
    // compiler wouldn't complain about a further value without a case, and a tap would then do
    // nothing.
    switch (entryPage(preOrder)) {
      case 'ticket':
        // The non-null assertions rest on entryPage, which answers 'ticket' only if the order has
        // at least one item. The first item is the one that is opened.
        return this.openInTab(['ticket-details', order!.orderItems![0].id]);
      case 'orders':
        return this.store.dispatch(RouterActions.navigate(['app', 'order-overview']));
      case 'cart':
        return this.store.dispatch(RouterActions.navigate(['lottery', 'cart', id]));
      case 'confirmation': {
        // The path of the confirmation route holds just the id of the entry, so the event and the
        // performance travel as query parameters.
        const queryParams = { eventId, performanceId };
        const page = ['lottery', 'confirmation', id];
        return this.store.dispatch(RouterActions.navigate(page, { queryParams }));
      }
      case 'too late':
        // The entry in the list may be older than what the back end knows after the deadline, so
        // it is fetched again while the notice tells why the cart doesn't open.
        this.store.dispatch(PreOrdersActions.fetchPreOrder({ id }));
        void this.tell({ message: 'lottery-ticket-list.payment-too-late' });
        return;
      case 'ended':
        void this.tell({ message: 'lottery-ticket-list.lottery-ended' });
    }
  }

  protected openToS(): void {
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }

  protected openLotteryRules(): void {
    void this.openInfoPage(RULES_ID);
  }

  protected gotToAvailableLotteries(): void {
    this.openInTab(['calendar-list']);
  }

  /** The tab of past lotteries, if the page of one of them has led here. */
  private get wantedTab(): number {
    // The router knows a current navigation only while one is running. Afterwards, or without the
    // 'expired' state, this gives the first tab.
    return this.router.currentNavigation()?.extras.state?.['expired'] ? EXPIRED_TAB : 0;
  }
}
