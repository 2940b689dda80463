/*
 * Prepares the memberships from the store for display and leads to the sign-up for one of them.
 * The constructor dispatches the fetch, the list comes back through a selector, and a computed
 * signal adds the texts and flags that the template needs. For a sign-up, the provider supplies
 * the route, and the navigation state tells the target whether somebody else is to be signed up.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest } from 'rxjs';
import { SubscriptionVisualisationLoaderComponent } from '@app/memberships/subscription-visualisation-loader/subscription-visualisation-loader.component';
import { WordsOnCardPipe } from '@app/memberships/subscription-visualisation-loader/words-on-card.pipe';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { FilterSubscriptionsToShowInProfilePipe } from '@app/shared/pipes/filter-subscriptions-to-show-in-profile.pipe';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import type { MembershipEntry } from './membership-entry';
import { addExternalUser, signUpLabel, statusLines } from './membership-entry';

/** The memberships that the user holds or could sign up for. */
@Component({
  selector: 'qz-user-discounts-overview',
  imports: [
    FilterSubscriptionsToShowInProfilePipe,
    IonButton,
    IonItem,
    IonLabel,
    IonList,
    KnownPipe,
    SafeHtmlPipe,
    SubscriptionVisualisationLoaderComponent,
    TranslatePipe,
    WordsOnCardPipe,
  ],
  templateUrl: './user-discounts-overview.component.html',
  styleUrl: './user-discounts-overview.component.css',
})
export class UserDiscountsOverviewComponent {
  private readonly store = inject(Store);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  /**
   * Read once, so all entries are judged by the same moment. The clock is no signal, and the
   * passing of time wouldn't make the computed list run again.
   */
  private readonly now = Date.now();
  private readonly subscriptions = this.store.selectSignal(
    SubscriptionsSelectors.selectAvailableAndSubscribed,
  );

  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  /**
   * Runs again when the store delivers another list. The fields of each membership are kept next
   * to the added ones, so a prepared entry can still be handed to signUp. For a mere offer
   * showsCard is falsy, as membershipIsActive is missing there.
   */
  protected readonly entries = computed(() =>
    this.subscriptions().map((entry: MembershipEntry) => ({
      ...entry,
      showsCard: entry.visualizeSubscription && entry.membershipIsActive,
      statusLines: statusLines(entry, this.now),
      signUpLabel: signUpLabel(entry),
    })),
  );

  constructor() {
    // combineLatest waits until both selectors have delivered a value and then emits at each
    // change of either. The handler ignores the second value, but it is needed as a trigger: a
    // sign-in or sign-out has the list fetched again.
    combineLatest([
      this.store.select(CookiesSelectors.cookiesInitialized),
      this.store.select(AuthSelectors.authenticated),
    ])
      .pipe(takeUntilDestroyed())
      .subscribe(([cookiesInitialized]) => {
        // Until the cookies are initialized nothing is requested; the change to true then causes
        // the first fetch.
        if (cookiesInitialized) this.store.dispatch(SubscriptionActions.fetchList());
      });
  }

  protected signUp(entry: MembershipEntry): void {
    // addExternalUser takes this flag as an argument. It has to be false for a sign-up on behalf
    // of others, so a member who can renew is led to the own renewal first.
    const { isRenewable } = this.subscriptionProvider.isRenewable(entry);
    // Relative routes start at the route of this component. An active member with signUpOthers and
    // nothing to renew arrives with addExternalUser true; somebody who holds no membership yet
    // arrives with false.
    void this.navController.navigateForward(this.subscriptionProvider.getSignUpRoute(entry), {
      relativeTo: this.route,
      state: { addExternalUser: addExternalUser(entry, isRenewable) },
    });
  }
}
