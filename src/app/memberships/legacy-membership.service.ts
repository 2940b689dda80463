import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { delay, firstValueFrom, retry, timeout } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { EventItem, UserId } from '@app/core/records';
import { ErrorContext, SubscriptionMembershipState } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import type { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { buyMembership } from './buy-membership';
import { SubscriptionProvider } from './subscription.provider';

type Request = Omit<ReturnType<typeof SubscriptionActions.checkLKLegacySubscription>, 'type'>;

const TEXTS = 'subscription.signup.lklegacy.alert.';
const WELCOME = 'subscription.signup.state.ACTIVE.text';

/** Activates a membership from before the app, so that the customer doesn't buy another one. */
@Injectable({ providedIn: 'root' })
export class LegacyMembershipService {
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly alerts = inject(AlertService);
  private readonly whileLoading = injectWhileLoading();
  private readonly webView = inject(WebViewPort);
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly rememberPage = injectStillHere();

  /**
   * Asks the back end for the membership of old, and gives what follows from its answer. The browser's back button works
   * under the overlay: whoever has left is only told of a success.
   */
  async activate({ eventItem, userId, fromSignUp }: Request): Promise<Action[]> {
    const back = fromSignUp ? [backToEvent(eventItem)] : [];
    const isStillHere = this.rememberPage();
    try {
      const state = await this.whileLoading(this.request(userId));
      if (!isStillHere()) return state === SubscriptionMembershipState.ACTIVE ? [showToast(WELCOME)] : [];
      switch (state) {
        case SubscriptionMembershipState.ACTIVE:
          return [welcome(eventItem)];
        case SubscriptionMembershipState.PENDING_MANUAL:
          return (await this.offerPurchase()) ? buyMembership(eventItem, {}) : back;
        default:
          return [];
      }
    } catch (error) {
      if (!isStillHere()) return [];
      await this.alerts.ask({
        header: this.errorProvider.getErrorMessage(error, ErrorContext.SUBSCRIPTION),
        buttons: [{ text: this.text('button.ok'), role: 'cancel' }],
      });
      return back;
    }
  }

  /** Asks up to four times, and holds the answer back for a moment: the back end needs time until it knows. */
  private async request(userId: UserId): Promise<SubscriptionMembershipState | undefined> {
    const { legacySubscriptionId: subscriptionId = 0 } = this.saleschannelConfig();
    const answer$ = this.subscriptionProvider
      .addSubscriptionMembership$({ subscriptionId, idDocs: [], userId })
      .pipe(delay(1300), retry({ count: 3, delay: 2000 }), timeout(ANSWER_TIMEOUT_MS));
    return (await firstValueFrom(answer$))?.subscriptionMembership?.subscriptionState;
  }

  /** Asks a customer without such a membership whether to buy one, or to write to the support. True for the former. */
  private async offerPurchase(): Promise<boolean> {
    const role = await this.alerts.ask({
      header: `${TEXTS}header`,
      subHeader: `${TEXTS}subHeader`,
      buttons: [
        { text: this.text(`${TEXTS}help`), role: 'help' },
        { text: this.text(`${TEXTS}member`), role: 'member' },
      ],
    });
    if (role === 'help') {
      const { SUPPORT_MAIL = '' } = this.saleschannelConfig();
      this.webView.load(`mailto:${SUPPORT_MAIL}?subject=${encodeURIComponent(this.text(`${TEXTS}subject`))}`);
    }
    return role === 'member';
  }
}

const welcome = ({ id }: EventItem): Action =>
  RouterActions.navigate(['finishedorder-subscription', id], {
    replaceUrl: true,
    animated: true,
    animationDirection: 'forward',
  });

const backToEvent = ({ id }: EventItem): Action =>
  RouterActions.navigate(['subscription-info', 'event', id], {
    replaceUrl: true,
    animationDirection: 'back',
  });
