/*
 * Shows one membership with the others it requires, and leads through these until none is left.
 * Creation asks for the list of all memberships and entering the view for the user's own; both
 * arrive through the store, and the signals derived from them decide what is shown. A tap on a
 * step goes through login and a fresh check of the memberships before it navigates to the sign-up,
 * which is told how many pages to go back. An effect watches for the moment the last step is done
 * while the page is shown, and then returns to the booking by itself.
 */
import { Component, computed, effect, ElementRef, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward, checkmark, sync } from 'ionicons/icons';
import { LoginService } from '@app/account/login.service';
import { rollbar } from '@app/core/errors/rollbar';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Subscription, SubscriptionSignUpState, UserSubscription } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { IsActiveSubscriptionPipe } from '@app/shared/pipes/is-active-subscription.pipe';
import { IsRenewableSubscriptionPipe } from '@app/shared/pipes/is-renewable-subscription.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { isActive } from '../find-active-subscription';
import { SubscriptionProvider } from '../subscription.provider';
import { pagesToLeave } from '../way-back';
import { FilterSubscriptionsByActivationPossiblePipe } from './filter-subscriptions-by-activation-possible.pipe';
import { injectInfoPage } from './info-page';
import { RequiredSubscriptionsWithHigherPriorityPipe } from './required-subscriptions-with-higher-priority.pipe';
import { RequiredSubscriptionsWithLowerPriorityPipe } from './required-subscriptions-with-lower-priority.pipe';
import { stepLabel } from './step-label';

/** A membership for those who hold certain others, and the way to these, step by step. */
@Component({
  selector: 'qz-subscription-info',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    FilterSubscriptionsByActivationPossiblePipe,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IsActiveSubscriptionPipe,
    IsRenewableSubscriptionPipe,
    RequiredSubscriptionsWithHigherPriorityPipe,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  providers: [RequiredSubscriptionsWithLowerPriorityPipe],
  templateUrl: './subscription-info.page.html',
  styleUrl: './subscription-info.page.css',
})
export class SubscriptionInfoPage implements ViewDidEnter, ViewWillLeave {
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly loginService = inject(LoginService);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly stepsAfter = inject(RequiredSubscriptionsWithLowerPriorityPipe);
  protected readonly page = injectInfoPage();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  /**
   * A missing parameter becomes 0, since Number(null) is 0. The constructor reports that case.
   */
  private readonly subscriptionId = Number(this.params.get('subscriptionId'));
  /** What the membership is wanted for. */
  private readonly quotaId = Number(this.params.get('quotaId')) || undefined;
  /**
   * A missing or unreadable id gives 0 or NaN, and both are turned into undefined so that they
   * count as not given.
   */
  private readonly eventId = Number(this.params.get('eventId')) || undefined;
  /**
   * Kept as the string from the route, unlike the other ids, and handed on like that.
   */
  private readonly performanceId = this.params.get('performanceId') ?? undefined;

  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly userId = this.store.selectSignal(AuthSelectors.selectUserId);
  private readonly slice = this.store.selectSignal(SubscriptionsSelectors.selectSubscriptions);
  protected readonly subscription = this.store.selectSignal(
    SubscriptionsSelectors.selectSubscription(this.subscriptionId),
  );
  protected readonly mySubscriptions = this.store.selectSignal(SubscriptionsSelectors.selectMySubscriptions);
  /**
   * Looks for the current user's id, so an entry made for somebody else doesn't count as known
   * after a change of user.
   */
  private readonly isUserKnown = computed(() =>
    this.slice().subscriptionsWithMemberships.has(this.userId() ?? 0),
  );
  /**
   * Set once the list has arrived. It tells a membership that is not in the list from one that
   * just hasn't been loaded yet.
   */
  private readonly hasList = signal(false);
  /**
   * Stays set until a retry, but matters only while something is missing: lack looks at it last.
   */
  private readonly hasFailed = signal(false);
  /** Why a part of the page is missing. */
  protected readonly lack = computed((): ContentState | undefined => {
    // The order counts. With both parts there, an earlier failure is no longer of interest. If the
    // list came without this membership, the page is empty even when the user's memberships failed
    // to load, because trying again for those would not bring it.
    if (this.subscription() && this.isUserKnown()) return undefined;
    if (!this.subscription() && this.hasList()) return 'empty';
    return this.hasFailed() ? 'failed' : 'loading';
  });

  /**
   * Ionic keeps a page alive beneath the ones opened on top of it, so being created doesn't mean
   * being visible.
   */
  private readonly isShown = signal(false);
  /**
   * False when nothing is required, and also while the membership itself is unknown, which is why
   * the effect asks for lack first.
   */
  private readonly hasStepsLeft = computed(() => {
    const memberships = this.mySubscriptions();
    return !!this.subscription()?.requiredSubscriptions?.some(({ id }) => !isActive(id, memberships));
  });
  /**
   * Remembers that a step was open at some time while the page was shown. It is what separates
   * finishing the last step from arriving with all of them done. As a plain field, it can be
   * written in the effect without running it again.
   */
  private hadStepsLeft = false;

  protected readonly stepLabel = stepLabel;
  protected readonly plain = toPlainText;

  constructor() {
    addIcons({ arrowForward, checkmark, sync });
    if (!this.subscriptionId) {
      inject(rollbar).warning('Subscription Info opened without subscriptionId in URL');
    }
    // Subscribed before the first dispatch below, because actions are not replayed to those who
    // come late.
    const actions$ = inject(Actions);
    actions$
      .pipe(ofType(SubscriptionActions.fetchListSuccess), takeUntilDestroyed())
      .subscribe(() => this.hasList.set(true));
    actions$
      .pipe(
        ofType(SubscriptionActions.fetchListError, SubscriptionActions.fetchMyError),
        takeUntilDestroyed(),
      )
      .subscribe(({ error }) => this.hasFailed.set(!!error));
    this.store.dispatch(SubscriptionActions.fetchList());

    // While the page is hidden this stops early but still depends on isShown, so it runs again on
    // return. A purchase made on a page above is therefore noticed when that page is gone. The
    // return is untracked, so that signals read on the way don't become reasons to run again.
    effect(() => {
      if (this.lack() || !this.isShown()) return;
      if (this.hasStepsLeft()) this.hadStepsLeft = true;
      else if (this.hadStepsLeft) untracked(() => this.returnToBooking());
    });
  }

  /**
   * Runs on each return to the page as well, so the memberships are asked for again after a
   * sign-up.
   */
  ionViewDidEnter(): void {
    this.isShown.set(true);
    void this.fetchSubscriptionsAndInitialize();
  }

  ionViewWillLeave(): void {
    this.isShown.set(false);
  }

  protected retry(): void {
    // Cleared first, so that the page shows it is loading instead of the old failure.
    this.hasFailed.set(false);
    this.store.dispatch(SubscriptionActions.fetchList());
    this.store.dispatch(SubscriptionActions.fetchMy());
  }

  /** Some memberships are only to be had on a page outside. */
  protected takeStep(step: Subscription): void {
    // A step that can be activated here goes to the sign-up even if it has a link, too. One with
    // neither does nothing.
    if (step.activationPossible) void this.checkSubscriptionAndRoute(step);
    else if (step.externalSignUpLink) this.openExternalLink(step.externalSignUpLink);
  }

  private async checkSubscriptionAndRoute(step: Subscription): Promise<void> {
    if (!this.authenticated()) {
      // Starts over after the login with the same step, so the memberships are checked for the
      // user who has just signed in.
      const callback = () => void this.checkSubscriptionAndRoute(step);
      await this.subscriptionProvider.loginWithModal({ callback, subscription: step });
      return;
    }
    await this.page.checkSubscriptions((mine) => this.continueToSignUpOfSubscription(step, mine));
  }

  /** After the last step the sign-up returns past this page, to the one that asked for the membership. */
  private continueToSignUpOfSubscription(step: Subscription, mine: UserSubscription[]): Promise<boolean> {
    // Decided before any sign-up state is built: this route gets neither the booking's ids nor a
    // number of pages to pop.
    if (step.contributionOptionId) {
      return this.navController.navigateForward(['/contribution-option', step.contributionOptionId]);
    }
    const { requiredSubscriptions = [] } = this.subscription() ?? {};
    // Uses the memberships handed in by the check, and asks about the steps other than this one.
    // If the booking lies directly below this page, a last step gives 1 + 1 = 2 pages to pop, and
    // one with others after it 1 + 0 = 1.
    const hasStepsLeft = this.stepsAfter.transform(step, requiredSubscriptions, mine);
    const state: SubscriptionSignUpState = {
      allRequiredSubscriptionsActive: !hasStepsLeft,
      preventSignUpOthers: !step.signUpOthers,
      numberOfPagesToPop: 1 + pagesToLeave(this.routerService.trail, hasStepsLeft),
      quotaId: this.quotaId,
      eventId: this.eventId,
      performanceId: this.performanceId,
    };
    const route = this.subscriptionProvider.getSignUpRoute(step);
    return this.navController.navigateForward(['/', ...route], { state });
  }

  private openExternalLink(address: string): void {
    void this.systemBrowser.open(address);
  }

  protected refreshMySubscriptions(): void {
    void this.page.refreshSubscriptions();
  }

  private async fetchSubscriptionsAndInitialize(): Promise<void> {
    // Somebody signed in is not asked to log in. If the login is declined, the page goes back, as
    // it can't tell which steps are open.
    if (this.authenticated() || (await this.loginService.loginWithModal())) {
      this.store.dispatch(SubscriptionActions.fetchMy());
    } else {
      this.page.handleBackButton();
    }
  }

  /** The last step was bought, or done on a page outside: neither leads back by itself. */
  private returnToBooking(): void {
    // Passing false says that no steps are left, so the count reaches down to the booking. The
    // quota is selected there only if the route named all three ids; the short path has none of
    // them, and then the page is just left.
    void this.page.leavePages(pagesToLeave(this.routerService.trail, false), () => {
      const { quotaId, eventId, performanceId } = this;
      if (quotaId && eventId && performanceId) {
        this.store.dispatch(QuotaActions.select({ eventId, performanceId, quotaId }));
      }
    });
  }
}
