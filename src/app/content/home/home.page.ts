import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { RefresherCustomEvent, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { delay, filter, switchMap, tap, timer } from 'rxjs';
import { OnboardingService } from '@app/account/onboarding.service';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { CalendarListPage } from '@app/catalogue/calendar-list/calendar-list.page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RUNTIME } from '@app/core/platform/runtime';
import { SplashScreenPort } from '@app/core/platform/splash-screen.port';
import { StatusBarPort } from '@app/core/platform/status-bar.port';
import { nextTask } from '@app/core/streams';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SuperTabButtonComponent } from '@app/shared/tabs/super-tabs/super-tab-button.component';
import { SuperTabComponent } from '@app/shared/tabs/super-tabs/super-tab.component';
import type { SuperTabsConfig } from '@app/shared/tabs/super-tabs/super-tabs-config';
import { SuperTabsContainerComponent } from '@app/shared/tabs/super-tabs/super-tabs-container.component';
import { SuperTabsToolbarComponent } from '@app/shared/tabs/super-tabs/super-tabs-toolbar.component';
import { SuperTabsComponent } from '@app/shared/tabs/super-tabs/super-tabs.component';
import { SuperTabsService } from '@app/shared/tabs/super-tabs/super-tabs.service';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { preloadCard } from '../content-item/content-item-components';
import { injectTurn } from '../drawing-queue';
import { followGroup } from '../follow-group';
import { InAppComponentLoaderComponent } from '../in-app-component-loader/in-app-component-loader.component';
import { HomeHeaderComponent } from './home-header.component';
import { SearchFooterComponent } from './search-footer.component';

/** The first tab of the app: the feed, in some editions beside a second page. */
@Component({
  selector: 'qz-home',
  imports: [
    BackgroundDirective,
    CalendarListPage,
    ContentStateComponent,
    DynamicHeaderDirective,
    HomeHeaderComponent,
    InAppComponentLoaderComponent,
    IonContent,
    IonHeader,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    NgTemplateOutlet,
    SearchFooterComponent,
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
    TabbarHeaderComponent,
    TranslatePipe,
  ],
  providers: [SuperTabsService],
  templateUrl: './home.page.html',
  styles: `
    /* Keeps the search box below the screen, so that the feed has nothing to push away. */
    qz-content-state,
    qz-in-app-component-loader {
      min-height: 100%;
    }
  `,
})
export class HomePage implements ViewWillEnter {
  private readonly router = inject(Router);
  private readonly superTabs = inject(SuperTabsService);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** The tab bar and the page in one task would block a phone. */
  protected readonly hasTurn = injectTurn();
  /** The toolbar's buttons and the search box show only once the page is scrolled, so they come later. */
  protected readonly restHasTurn = injectTurn();
  protected readonly feed = followGroup('home');
  protected readonly cookiesInitialized = inject(Store).selectSignal(CookiesSelectors.cookiesInitialized);
  protected readonly pages = computed(() => this.saleschannelConfig().APP_CONFIG.pages);
  /** The side-menu edges, where the tabs ignore swipes, cover the whole screen: swipes belong to the rows of cards. */
  protected readonly tabsConfig = computed((): SuperTabsConfig | undefined => {
    const tabsButtonConfig = this.pages().dynamicContentPage?.tabsButtonConfig;
    return tabsButtonConfig && { sideMenu: 'both', sideMenuThreshold: 3000, tabsButtonConfig };
  });
  private readonly firstPicture = computed(
    () => this.feed.categories().find(({ queryUri, images }) => !queryUri && !!images?.length)?.images?.[0],
  );

  constructor() {
    // Building the tabs is enough for this task.
    void nextTask().then(() => preloadCard(this.pages().dynamicContentPage?.contentItems?.event));
    effect(() => preloadPicture(this.firstPicture()));
    if (inject(RUNTIME).isNative) this.endStartUpScreen();
  }

  ionViewWillEnter(): void {
    const index: unknown = this.router.lastSuccessfulNavigation()?.extras.state?.['initialTabIndex'];
    // Acts as a tap on the tab's button, which also reaches tabs that are drawn later.
    if (typeof index === 'number') this.superTabs.toolbarButtonClick(index);
  }

  protected async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    await this.feed.refresh();
    await target.complete();
  }

  /** The page gets a moment to paint first. If the onboarding is still due, its page hides the splash screen. */
  private endStartUpScreen(): void {
    const onboarding = inject(OnboardingService);
    const splashScreen = inject(SplashScreenPort);
    const statusBar = inject(StatusBarPort);
    timer(500)
      .pipe(
        switchMap(() => onboarding.isDue()),
        filter((isDue) => !isDue),
        tap(() => void splashScreen.hide()),
        delay(500),
        takeUntilDestroyed(),
      )
      .subscribe(() => void statusBar.setStyle('LIGHT'));
  }
}

/** The first picture fills most of the screen. It is requested before its card is drawn, and ahead of the others. */
function preloadPicture(src?: string): void {
  if (src) Object.assign(new Image(), { fetchPriority: 'high', src });
}
