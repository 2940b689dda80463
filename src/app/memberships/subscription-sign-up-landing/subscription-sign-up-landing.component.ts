import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { SubscriptionId, User, SubscriptionMembershipState } from '@app/core/records';
import { ErrorContext, toPlainText } from '@app/core/records';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectSelect } from '@app/store/inject-select';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { SubscriptionProvider } from '../subscription.provider';
import { requestView } from './request-view';

/** Tells how somebody's request for a membership stands, and what can be done next. */
@Component({
  selector: 'qz-subscription-sign-up-landing',
  imports: [IonButton, IonSpinner, KnownPipe, SafeHtmlPipe, TranslatePipe],
  templateUrl: './subscription-sign-up-landing.component.html',
  styleUrl: './subscription-sign-up-landing.component.css',
})
export class SubscriptionSignUpLandingComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly destroyRef = inject(DestroyRef);

  readonly subscriptionId = input.required<SubscriptionId>();
  readonly user = input.required<User>();
  readonly isAuthUser = input(false, { transform: booleanAttribute });
  readonly preventSignUpOthers = input(false, { transform: booleanAttribute });
  /** An active membership closes the block at once, since something is to be bought with it. */
  readonly directlyRouteToPurchaseableEvent = input(false, { transform: booleanAttribute });

  readonly qzTryAgain = output();
  readonly qzDismiss = output<{ subscriptionMembershipState?: SubscriptionMembershipState }>();
  readonly qzCancel = output();
  readonly qzAddExternalUser = output();

  private readonly request = computed(() => ({
    subscriptionId: this.subscriptionId(),
    userId: this.user().id,
  }));
  protected readonly texts = 'subscription.signup.state.';
  protected readonly appName = inject(SALESCHANNEL_CONFIG)().AppName;
  protected readonly subscription = this.select(() =>
    SubscriptionsSelectors.selectOtherUserSubscription(this.user().id, this.subscriptionId()),
  );
  /** The text around it has no markup. */
  protected readonly label = computed(() => toPlainText(this.subscription()?.label));
  private readonly isPolling = this.select(() =>
    SubscriptionsSelectors.subscriptionIsPolling(this.subscriptionId(), this.user().id),
  );
  protected readonly view = computed(() =>
    requestView(this.subscription(), {
      isPolling: this.isPolling(),
      leadsOn: this.directlyRouteToPurchaseableEvent(),
    }),
  );
  protected readonly canSignUpOthers = computed(
    () => !!this.subscription()?.signUpOthers && !this.preventSignUpOthers(),
  );
  protected readonly isChecking = signal(false);

  constructor() {
    // The store renews the record now and then, and nobody should buy twice.
    const isActive = computed(() => !!this.subscription()?.membershipIsActive);
    effect(() => {
      if (isActive() && this.directlyRouteToPurchaseableEvent()) this.dismiss();
    });
    // Only one request is polled at a time. Once another's polling has stopped, it is this one's turn again.
    inject(Actions)
      .pipe(ofType(SubscriptionActions.stopPolling), takeUntilDestroyed())
      .subscribe(() => {
        if (this.isPolling()) this.checkAgain();
      });
  }

  /** Asks the back end first, as the request may have been approved meanwhile. */
  protected tryAgain(): void {
    if (this.isChecking()) return;
    this.isChecking.set(true);
    const [{ userId }, isAuthUser] = [this.request(), this.isAuthUser()];
    this.subscriptionProvider
      .checkSubscriptionMembershipStatus$(this.request())
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.isChecking.set(false)),
      )
      .subscribe({
        next: (subscription) => {
          if (!subscription.membershipIsActive) return this.qzTryAgain.emit();
          const answer = { subscription, userId, isAuthUser };
          this.store.dispatch(SubscriptionActions.checkMembershipStateSuccess(answer));
        },
        error: (error: unknown) =>
          void this.errorProvider.presentErrorAlert(error, ErrorContext.SUBSCRIPTION),
      });
  }

  /** Follows the request again after that has stopped, as when the back end could not be asked for a while. */
  protected checkAgain(): void {
    this.store.dispatch(SubscriptionActions.startPolling(this.request()));
  }

  protected cancel(): void {
    this.store.dispatch(SubscriptionActions.stopPolling(this.request()));
    this.qzCancel.emit();
  }

  protected dismiss(): void {
    const { subscriptionState } = this.subscription()?.subscriptionMembership ?? {};
    this.qzDismiss.emit({ subscriptionMembershipState: subscriptionState });
  }
}
