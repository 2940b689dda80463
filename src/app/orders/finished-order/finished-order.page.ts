import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { catchError, of, tap, timeout } from 'rxjs';
import { EventShareComponent } from '@app/community/event-share/event-share.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { InAppReviewService } from '@app/core/device/in-app-review.service';
import { injectText } from '@app/core/overlays/inject-text';
import type { ContributionOption } from '@app/core/records';
import {
  ContributionOptionType,
  ETicketWalletType,
  joinWithLastSeparator,
  PerformanceComponents,
} from '@app/core/records';
import { pagesToSteps } from '@app/memberships/way-back';
import { ContributionService } from '@app/payment/contribution.service';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { TrueTicketButtonComponent } from '../true-ticket-button/true-ticket-button.component';
import { FinishedPurchaseBase } from './finished-purchase-base';

/** In milliseconds. Somebody who has just paid doesn't wait longer for a word of thanks. */
const OPTION_TIMEOUT = 10_000;
/** In milliseconds. After this, an order that has been paid is on the list everywhere. */
const LISTING_TIME = 10_000;

/** Thanks for an order of tickets, for a donation, or for both. */
@Component({
  selector: 'qz-finished-order',
  imports: [
    BackgroundDirective,
    EventShareComponent,
    FooterComponent,
    IonContent,
    IonSpinner,
    SafeHtmlPipe,
    TranslatePipe,
    TrueTicketButtonComponent,
  ],
  templateUrl: './finished-order.page.html',
  styleUrl: './finished-order.page.css',
})
export class FinishedOrderPage extends FinishedPurchaseBase implements ViewDidLeave {
  private readonly text = injectText();
  private readonly contributionService = inject(ContributionService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  protected readonly hasTicketWallet =
    inject(SALESCHANNEL_CONFIG)().APP_CONFIG.externalTicketWallet?.type === ETicketWalletType.TrueTicket;
  protected readonly email = this.store.selectSignal(AuthSelectors.selectUserEmail);
  protected readonly eventItem = this.store.selectSignal(
    EventItemsSelectors.selectEventAtDate(Number(this.query.get('eventId')), this.query.get('performanceId')),
  );
  /** What has been given. Undefined while that is being asked, null for nothing. */
  protected readonly contributionOption = toSignal(this.fetchContributionOption$());

  protected readonly canShare = computed(() => {
    const event = this.eventItem();
    return event && !event.basicEventInfo.hiddenComponents?.includes(PerformanceComponents.SHARE);
  });
  /** The memberships that come with what has been given. */
  protected readonly memberships = computed(() => {
    const { type, subscriptions = [] } = this.contributionOption() ?? {};
    if (type !== ContributionOptionType.Membership) return '';
    const and = this.text('finished-order.contribution.and');
    const labels = subscriptions.map(({ label }) => label);
    return joinWithLastSeparator(labels, and);
  });

  constructor() {
    super();
    this.fetchOrders();
    void inject(InAppReviewService).showRating();
  }

  /**
   * Some back ends list an order only seconds after it has been paid, and the tab with the tickets doesn't ask by itself.
   * Most people don't stay here that long.
   */
  ionViewDidLeave(): void {
    this.fetchOrders();
    setTimeout(() => this.fetchOrders(), LISTING_TIME);
  }

  /** A membership that is paid like a donation may be a step to another. */
  protected override goBack(): Promise<boolean> {
    const pages = pagesToSteps(this.routerService.trail);
    return pages ? this.routerService.leavePages(pages) : super.goBack();
  }

  private fetchOrders(): void {
    this.store.dispatch(OrdersActions.fetchCurrent(FIRST_PAGE));
  }

  private fetchContributionOption$(): Observable<ContributionOption | null> {
    const [contributionOptionId] = this.query.getAll('contributionOptionIds').map(Number);
    if (!contributionOptionId) return of(null);
    return this.contributionService.getContributionOption$({ contributionOptionId }).pipe(
      timeout(OPTION_TIMEOUT),
      tap(({ type }) => {
        if (type !== ContributionOptionType.Membership) return;
        this.store.dispatch(SubscriptionActions.fetchMy());
        this.store.dispatch(SubscriptionActions.resetAfterSuccess());
      }),
      catchError(() => of(null)),
    );
  }
}
