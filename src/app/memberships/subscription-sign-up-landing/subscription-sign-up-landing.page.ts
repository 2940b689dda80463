/*
 * Loads one membership of the signed-in user and shows how the request for it stands, or a loading
 * or failed state until the store has the record. On opening, the page asks the back end through
 * the store and listens for the outcome: a pending request is polled, and a membership without a
 * request leads on to the sign-up. What the embedded block emits is turned into navigation here.
 * The store holds the record, and the page itself keeps only the ids.
 */
import { Component, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map, take } from 'rxjs';
import type { SubscriptionSignUpState } from '@app/core/records';
import { SubscriptionMembershipState } from '@app/core/records';
import { injectLeavePages } from '@app/core/routing/leave-pages';
import { filterNotNull } from '@app/core/streams';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { SubscriptionSignUpLandingComponent } from './subscription-sign-up-landing.component';

/** Where mails and push messages lead that are about the user's request for a membership. */
@Component({
  selector: 'qz-page-subscription-sign-up-landing',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    SubscriptionSignUpLandingComponent,
    ToolbarComponent,
  ],
  template: `
    @let membership = subscription();
    <ion-header qzDynamicHeader showTitle [scrollContainer]="['#state']" [scope]="element">
      <qz-toolbar><span [innerHTML]="membership?.label | safeHtml"></span></qz-toolbar>
    </ion-header>
    <ion-content id="state">
      @if (membership && user) {
        <qz-subscription-sign-up-landing
          isAuthUser
          [subscriptionId]="subscriptionId"
          [user]="user"
          (qzTryAgain)="openSignUp()"
          (qzCancel)="openSignUp()"
          (qzAddExternalUser)="openSignUp({ addExternalUser: true })"
          (qzDismiss)="leave()"
        />
      } @else {
        <qz-content-state [state]="hasFailed() ? 'failed' : 'loading'" (retry)="check()" />
      }
    </ion-content>
  `,
})
export class SubscriptionSignUpLandingPage {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly read = injectRead();
  private readonly navController = inject(NavController);
  private readonly leavePages = injectLeavePages();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Route parameters are strings, but the ids in the actions are compared with `===`, so this has
   * to be a number.
   */
  protected readonly subscriptionId = Number(inject(ActivatedRoute).snapshot.paramMap.get('subscriptionId'));
  /** The page opens for signed-in users only. */
  protected readonly user = this.read(AuthSelectors.selectUser);
  /**
   * `user` is a value read once, not a signal, so the request keeps its ids as long as the page
   * lives. Without a user the id is 0, and the template shows the content state instead of the
   * block.
   */
  private readonly request = { subscriptionId: this.subscriptionId, userId: this.user?.id ?? 0 };
  private readonly subscription$ = this.store.select(
    SubscriptionsSelectors.selectOtherUserSubscription(this.request.userId, this.subscriptionId),
  );
  /**
   * Undefined until the store has the record, which keeps the template on the content state.
   */
  protected readonly subscription = toSignal(this.subscription$);
  /** The back end couldn't be asked how the request stands. An alert has told so, and the page offers another try. */
  protected readonly hasFailed = toSignal(
    this.actions$.pipe(
      ofType(SubscriptionActions.checkMembershipState, SubscriptionActions.stopPolling),
      filter(({ subscriptionId }) => subscriptionId === this.subscriptionId),
      map(({ type }) => type === SubscriptionActions.stopPolling.type),
    ),
    { initialValue: false },
  );

  constructor() {
    // Takes the first record the store has, which may date from before the check below. `take(1)`
    // means that polling is started here once at most, and later changes reach the page through
    // the signal alone.
    this.subscription$
      .pipe(filterNotNull(), take(1), takeUntilDestroyed())
      .subscribe(({ subscriptionMembership }) => {
        // In other states there is nothing to wait for, and the block shows the outcome as it is.
        if (subscriptionMembership?.subscriptionState === SubscriptionMembershipState.PENDING) {
          this.store.dispatch(SubscriptionActions.startPolling(this.request));
        }
      });
    // Only the first answer about this membership decides whether to move on to the sign-up.
    // Answers about other memberships pass through the same stream and are filtered out by id.
    this.actions$
      .pipe(
        ofType(SubscriptionActions.checkMembershipStateSuccess),
        filter(({ subscription }) => subscription.id === this.subscriptionId),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(({ subscription }) => {
        // There is no request to tell about yet.
        if (!subscription.subscriptionMembership) this.openSignUp();
      });
    // Has to come last. Actions aren't replayed, so `hasFailed` and the subscriptions above must
    // be listening before this one is dispatched.
    this.check();
  }

  /**
   * Also serves as the retry: the dispatched action sets `hasFailed` back to false, so the page
   * shows that it is loading again.
   */
  protected check(): void {
    this.store.dispatch(SubscriptionActions.checkMembershipState(this.request));
  }

  /**
   * Takes this page's place in the history, so that going back from the sign-up doesn't end up
   * here. `state` is passed along with the navigation and is undefined except when another person
   * is to be added.
   */
  protected openSignUp(state?: SubscriptionSignUpState): void {
    void this.navController.navigateForward(['app/home/subscription-sign-up', this.subscriptionId], {
      replaceUrl: true,
      state,
    });
  }

  /**
   * The membership state that `qzDismiss` carries isn't needed here.
   */
  protected leave(): void {
    void this.leavePages(1);
  }
}
