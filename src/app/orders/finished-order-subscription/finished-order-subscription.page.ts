import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { displayDateInZone } from '@app/core/records';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionsSelectors } from '@app/store/subscriptions/subscriptions.selectors';
import { FinishedPurchaseBase } from '../finished-order/finished-purchase-base';
import { isPartOfPurchase } from '../finished-order/paid-pages.service';

/** Welcomes somebody to the membership that comes with the event they have bought. */
@Component({
  selector: 'qz-finished-order-subscription',
  imports: [BackgroundDirective, ImageComponent, IonButton, IonContent, IonIcon, SafeHtmlPipe, TranslatePipe],
  templateUrl: './finished-order-subscription.page.html',
  styleUrl: './finished-order-subscription.page.css',
})
export class FinishedOrderSubscriptionPage extends FinishedPurchaseBase {
  protected readonly eventItem = this.store.selectSignal(
    EventItemsSelectors.selectEventItem(Number(inject(ActivatedRoute).snapshot.paramMap.get('eventId'))),
  );
  private readonly subscription = this.store.selectSignal((state) => {
    const { subscription } = this.eventItem()?.additionalEventInfo?.addSubscriptionAction ?? {};
    return subscription && SubscriptionsSelectors.selectMyActiveSubscription(subscription.id)(state);
  });
  protected readonly validUntil = computed(() => {
    const date = this.subscription()?.subscriptionMembership?.validUntil;
    return date && displayDateInZone({ date, format: 'DDD' });
  });

  constructor() {
    super();
    addIcons({ arrowForward });
    this.store.dispatch(SubscriptionActions.fetchMy());
  }

  /** Often to the event that asked for the membership. */
  protected override async goBack(): Promise<boolean> {
    const { previousUrl } = this.routerService;
    const isOpen = previousUrl && !isPartOfPurchase(previousUrl);
    return (
      (isOpen && (await this.navController.navigateForward(previousUrl, { replaceUrl: true }))) ||
      super.goBack()
    );
  }
}
