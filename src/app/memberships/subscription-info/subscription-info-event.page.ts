/*
 * Shows a membership that is bought through an event, and leads on to joining, renewing or paying.
 * The id from the address starts a request for the event, whose answer arrives as a store action
 * and may replace that id. The user's memberships are fetched separately, as soon as a user is
 * known and on each later visit, and decide what the button says. A tap doesn't rely on them: it
 * asks the back end again and chooses the step from the fresh answer, after a login if need be.
 */
import { Component, computed, effect, ElementRef, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { rollbar } from '@app/core/errors/rollbar';
import type { EventItem, SubscriptionOption, SubscriptionSignUpState } from '@app/core/records';
import { OnEnterPageBase } from '@app/core/routing/on-enter-page-base';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { EventsActions } from '@app/store/event-items/events.actions';
import { injectSelect } from '@app/store/inject-select';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { buyMembership } from '../buy-membership';
import { toMembershipMap } from '../find-active-subscription';
import { MembershipHeaderComponent } from '../membership-header/membership-header.component';
import { SubscriptionProvider } from '../subscription.provider';
import { injectInfoPage } from './info-page';
import { labelOf, nextStep } from './next-step';

/** A membership that is sold like an event. */
@Component({
  selector: 'qz-subscription-info',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    ContentStateComponent,
    DynamicHeaderDirective,
    FooterComponent,
    IonContent,
    IonHeader,
    MembershipHeaderComponent,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './subscription-info-event.page.html',
  styleUrl: './subscription-info-event.page.css',
})
export class SubscriptionInfoEventPage extends OnEnterPageBase {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly navController = inject(NavController);
  private readonly reporting = inject(rollbar);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  protected readonly page = injectInfoPage();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * A missing parameter becomes 0 and a text that is no number NaN. Both count as no id: nothing
   * is fetched, and the page shows its empty state.
   */
  private readonly eventId = signal(
    Number(inject(ActivatedRoute).snapshot.paramMap.get('purchaseableEventId')),
  );
  private readonly userId = this.store.selectSignal(AuthSelectors.selectUserId);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly mySubscriptions = this.store.selectSignal(SubscriptionsSelectors.selectMySubscriptions);
  protected readonly event = this.select(() => EventItemsSelectors.selectEventAtDate(this.eventId()));
  /** How the request for the event stands. Undefined once it is answered. */
  private readonly request = signal<ContentState | undefined>('loading');
  /** Why nothing is told of the event. The answer may have no details. */
  protected readonly lack = computed(() => (this.eventId() ? this.request() : 'empty'));

  /**
   * Without a login the label doesn't depend on the event. With one, there is no label until the
   * event is there; afterwards it changes with the user's memberships.
   */
  protected readonly button = computed(() => {
    const event = this.event();
    if (!this.authenticated()) return { translateKey: 'button.login' };
    return event && labelOf(nextStep(event, this.mySubscriptions()));
  });
  /** The user asks for a membership from before the app, which is looked up behind an overlay of its own. */
  protected readonly legacy = signal(false);

  /**
   * The effect in the constructor already covers the first visit, so the first onEnter fetches
   * nothing and the memberships aren't asked for twice.
   */
  private isFirstCall = true;

  constructor() {
    super();
    if (this.eventId()) {
      const actions$ = inject(Actions);
      // An old link may name an id that the event no longer has.
      actions$
        .pipe(ofType(EventsActions.fetchSuccess), takeUntilDestroyed())
        .subscribe(({ eventItem, formerId = eventItem.id }) => {
          // Answers for other events pass through the same stream. If the link says 7 and the
          // answer brings event 9 with formerId 7, it is taken; without a formerId the event's own
          // id is compared.
          if (formerId !== this.eventId()) return;
          // The event is selected by this id, so it would not be found under the old one. A later
          // fetch asks for the new id too.
          this.eventId.set(eventItem.id);
          this.request.set(undefined);
        });
      actions$
        .pipe(
          ofType(EventsActions.fetchError),
          filter(({ eventId }) => eventId === this.eventId()),
          takeUntilDestroyed(),
        )
        .subscribe(() => this.request.set('failed'));
      // Comes after both subscriptions, because the action stream doesn't repeat an answer that
      // was given before somebody listened.
      this.fetchEvent();
    } else {
      this.reporting.warning('Subscription Info opened without purchaseableEventId in URL');
    }
    // When the app starts with this page, there is no user yet.
    effect(() => {
      // Only the user's id may trigger this again. Untracked keeps the signals read inside, such
      // as the login state, from becoming further triggers.
      if (this.userId()) untracked(() => this.fetchSubscriptionsAndInitialize());
    });
  }

  onEnter(): void {
    if (!this.isFirstCall) this.fetchSubscriptionsAndInitialize();
    this.isFirstCall = false;
  }

  protected fetchEvent(): void {
    // Also clears an earlier failure, so a repeated request shows as loading.
    this.request.set('loading');
    const parts = { basic: true, details: true, additional: true, performanceinfo: true };
    this.store.dispatch(EventsActions.fetch({ queryData: { eventId: this.eventId(), ...parts } }));
  }

  /**
   * Runs once more from the start after a login, with the same legacy flag, because only then can
   * the user's memberships be asked for.
   */
  protected async checkSubscriptionsAndRoute({ legacy = false } = {}): Promise<void> {
    this.legacy.set(legacy);
    if (!this.authenticated()) {
      const callback = () => void this.checkSubscriptionsAndRoute({ legacy });
      await this.subscriptionProvider.loginWithModal({ callback, legacy });
      return;
    }
    // The callback runs only with an answer and while the user is still on the page. Its result is
    // returned so that the page stays busy until a navigation or alert it started is done.
    await this.page.checkSubscriptions((subscriptions) => {
      // Read only now, since the event may have arrived or changed while the memberships were
      // asked for.
      const event = this.event();
      if (!event) {
        this.reporting.warning('Subscription Info - Trying to register without event loaded');
        return undefined;
      }
      const step = nextStep(event, toMembershipMap(subscriptions));
      switch (step.kind) {
        case 'enjoy':
          return this.subscriptionProvider.showAlreadyActiveAndNotRenewableAlert({
            subscription: step.subscription,
            callback: this.page.handleBackButton,
          });
        case 'join':
          return this.join(step.options, event);
        // Buying and renewing take the same way to the payment.
        default:
          return this.continueToPayment(event);
      }
    });
  }

  /**
   * With a single membership there is nothing to choose, and its sign-up opens directly. With two
   * or more the user picks one first, and the page stays where it is.
   */
  private join(options: SubscriptionOption[], event: EventItem): Promise<boolean> | void {
    const legacy = this.legacy();
    const [subscription, ...others] = options;
    if (others.length) {
      this.subscriptionProvider.showSubscriptionOptions({ requiredSubscriptionOptions: options, legacy });
      return undefined;
    }
    // Hands the event on with the navigation, so that it travels along without being part of the
    // address.
    const state: SubscriptionSignUpState = {
      purchaseableThroughEvent: event,
      preventSignUpOthers: true,
      legacy,
    };
    const route = this.subscriptionProvider.getSignUpRoute(subscription);
    // The leading slash makes the route absolute, whatever page it is called from.
    return this.navController.navigateForward(['/', ...route], { state });
  }

  /**
   * The usual way dispatches the actions in the order in which buyMembership lists them. The
   * legacy way sends a single check instead, which needs the user's id and isn't sent without one.
   */
  private continueToPayment(eventItem: EventItem): void {
    const userId = this.userId();
    if (!this.legacy()) buyMembership(eventItem).forEach((action) => this.store.dispatch(action));
    else if (userId)
      this.store.dispatch(SubscriptionActions.checkLKLegacySubscription({ eventItem, userId }));
  }

  private fetchSubscriptionsAndInitialize(): void {
    // Does nothing without a login. The answer isn't awaited: it reaches the button through the
    // store.
    if (this.authenticated()) this.store.dispatch(SubscriptionActions.fetchMy());
  }
}
