/*
 * Finds the bought event through the route, takes from it the subscription that it adds, and
 * follows that to the user's own membership to tell how long it is valid. These steps are signals
 * over the store, so the date appears by itself once the request dispatched by the constructor is
 * answered. The way back prefers a page that is still on the trail and falls back to the base
 * class.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { displayDateInZone } from '@app/core/records';
import { pagesToLeave } from '@app/memberships/way-back';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { FinishedPurchaseBase } from '../finished-order/finished-purchase-base';

/** Welcomes somebody to the membership that comes with the event they have bought. */
@Component({
  selector: 'qz-finished-order-subscription',
  imports: [BackgroundDirective, ImageComponent, IonButton, IonContent, IonIcon, SafeHtmlPipe, TranslatePipe],
  templateUrl: './finished-order-subscription.page.html',
  styleUrl: './finished-order-subscription.page.css',
})
export class FinishedOrderSubscriptionPage extends FinishedPurchaseBase {
  /**
   * The id is read once, from the snapshot. The store is a field of the base class and is
   * therefore set before this initializer runs.
   */
  protected readonly eventItem = this.store.selectSignal(
    EventItemsSelectors.selectEventItem(Number(inject(ActivatedRoute).snapshot.paramMap.get('eventId'))),
  );
  /**
   * The selector reads another signal, so it runs again when the event changes and not only when
   * the memberships do. It gives undefined for an event that adds no subscription.
   */
  private readonly subscription = this.store.selectSignal((state) => {
    const { subscription } = this.eventItem()?.additionalEventInfo?.addSubscriptionAction ?? {};
    return subscription && SubscriptionsSelectors.selectMyActiveSubscription(subscription.id)(state);
  });
  /**
   * Stays empty until an active membership with an end date is known.
   */
  protected readonly validUntil = computed(() => {
    const date = this.subscription()?.subscriptionMembership?.validUntil;
    return date && displayDateInZone({ date, format: 'DDD' });
  });

  constructor() {
    super();
    addIcons({ arrowForward });
    this.store.dispatch(SubscriptionActions.fetchMy());
  }

  /** Leads to the page that asked for the membership, which may be a seat plan: its seats are still to be paid. */
  protected override goBack(): Promise<boolean> {
    const { trail } = this.routerService;
    const pages = pagesToLeave(trail, true);
    // At least one page has to remain: 2 of 3 can be left, but leaving 1 of 1 would uncover
    // nothing.
    return pages < trail.length ? this.routerService.leavePages(pages) : super.goBack();
  }
}
