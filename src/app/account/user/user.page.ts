/*
 * Feeds the account page with subscriptions and donations. The constructor starts a lasting watch
 * on cookies and sign-in, and each entry to the page adds one fetch for the state of that moment;
 * both go through `fetchData`. Subscriptions live in the global store: the page dispatches the
 * fetch actions and reads the result through a selector. Donations live in a UserStore that the
 * page provides itself, so they last only as long as the page does.
 */
import { Component, computed, DestroyRef, ElementRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest, identity, take } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FilterSubscriptionsToShowInProfilePipe } from '@app/shared/pipes/filter-subscriptions-to-show-in-profile.pipe';
import { LocalePipe } from '@app/shared/pipes/locale.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { TabbarHeaderComponent } from '../tabbar-header/tabbar-header.component';
import { UserAccountOverviewComponent } from './user-account-overview/user-account-overview.component';
import { UserContributionOverviewComponent } from './user-contribution-overview/user-contribution-overview.component';
import { UserDiscountsOverviewComponent } from './user-discounts-overview/user-discounts-overview.component';
import { UserLegalOverviewComponent } from './user-legal-overview/user-legal-overview.component';
import { UserPaymentOverviewComponent } from './user-payment-overview/user-payment-overview.component';
import { UserProfileOverviewComponent } from './user-profile-overview/user-profile-overview.component';
import { UserSettingsOverviewComponent } from './user-settings-overview/user-settings-overview.component';
import { UserTicketsOverviewComponent } from './user-tickets-overview/user-tickets-overview.component';
import { UserVoucherCreditOverviewComponent } from './user-voucher-credit-overview/user-voucher-credit-overview.component';
import { UserStore } from './user.store';

/** The account area: the sections that fit the edition and the user, one below the other. */
@Component({
  selector: 'qz-page-user',
  imports: [
    BackgroundDirective,
    DynamicHeaderDirective,
    FilterSubscriptionsToShowInProfilePipe,
    IonContent,
    IonHeader,
    LocalePipe,
    TabbarHeaderComponent,
    TranslatePipe,
    UserAccountOverviewComponent,
    UserContributionOverviewComponent,
    UserDiscountsOverviewComponent,
    UserLegalOverviewComponent,
    UserPaymentOverviewComponent,
    UserProfileOverviewComponent,
    UserSettingsOverviewComponent,
    UserTicketsOverviewComponent,
    UserVoucherCreditOverviewComponent,
  ],
  providers: [UserStore],
  templateUrl: './user.page.html',
  styleUrl: './user.page.css',
  // The styles also apply to the section components.
  encapsulation: ViewEncapsulation.None,
})
export class UserPage implements ViewDidEnter {
  private readonly store = inject(Store);
  /**
   * Comes from the component's own providers, so each instance of the page begins with the initial
   * state.
   */
  private readonly userStore = inject(UserStore);
  private readonly navController = inject(NavController);
  /**
   * Passed to `takeUntilDestroyed` by hand, since `ionViewDidEnter` runs outside an injection
   * context, where the operator can't look it up itself.
   */
  private readonly destroyRef = inject(DestroyRef);
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The configuration is a signal, so a change of it reaches whatever reads the edition.
   */
  protected readonly edition = computed(() => this.saleschannelConfig().APP_CONFIG);
  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  protected readonly contributions = this.userStore.contributions;
  protected readonly subscriptions = this.store.selectSignal(
    SubscriptionsSelectors.selectAvailableAndSubscribed,
  );

  constructor() {
    // This subscription lasts until the page is destroyed. It catches cookies that become ready
    // late and a sign-in that happens while the page exists.
    this.fetchData();
  }

  ionViewDidEnter(): void {
    // Ionic can keep a page alive while another one covers it, and a return then doesn't run the
    // constructor again. This call refreshes the data on such a return.
    this.fetchData({ once: true });
  }

  /** Follows the session, or with `once` looks at it as it is now. */
  private fetchData({ once = false } = {}): void {
    // Both selectors emit their current value on subscription, so the first pair arrives at once.
    // Without `once`, another pair follows for each change of either value.
    combineLatest([
      this.store.select(CookiesSelectors.cookiesInitialized),
      this.store.select(AuthSelectors.authenticated),
    ])
      .pipe(once ? take(1) : identity, takeUntilDestroyed(this.destroyRef))
      .subscribe(([cookiesInitialized, authenticated]) => {
        // With `once` this uses up the only pair, and the entry fetches nothing. The subscription
        // from the constructor still fetches as soon as the cookies are ready.
        if (!cookiesInitialized) return;
        // Visitors get this list too; the requests below need a customer. When a visitor signs in,
        // the pair goes from [true, false] to [true, true], so the list is fetched once more, now
        // together with the user's own data.
        this.store.dispatch(SubscriptionActions.fetchList());
        if (!authenticated) return;
        this.store.dispatch(SubscriptionActions.fetchMy());
        this.userStore.loadContributions();
      });
  }

  protected openIntro(): void {
    void this.navController.navigateForward('/intro');
  }
}
