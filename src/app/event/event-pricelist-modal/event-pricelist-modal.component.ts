/*
 * Shows what one performance costs, together with the promotions of its event unless a single
 * price group is asked for. Everything on display is derived from the inputs and the store, and
 * prices are requested on opening only when they are not loaded yet. A promotion can be left in
 * two ways: a date picked in an alert closes the modal with that choice, while a link closes the
 * modal first and is followed only if the closing succeeded.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { isPerformanceBookable } from '@app/catalogue/booking-rules';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import type {
  EventId,
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  Promotion,
  PromotionLinkTarget,
} from '@app/core/records';
import { displayDateInZone } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { injectSelect } from '@app/store/inject-select';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { injectOpenPromotionLink } from '../open-promotion-link';
import { TicketPricesComponent } from '../ticket-prices/ticket-prices.component';

/** What the modal closes with when the user has chosen a date for a promotion. */
export interface PricelistChoice {
  eventId: EventId;
  performanceId: PerformanceId;
}

/** What the seats of a performance cost, and the promotions of its event. */
@Component({
  selector: 'qz-event-pricelist-modal',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    SafeHtmlPipe,
    TicketPricesComponent,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './event-pricelist-modal.component.html',
  styleUrl: './event-pricelist-modal.component.css',
})
export class EventPricelistModalComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly openPromotionLink = injectOpenPromotionLink();
  private readonly alerts = inject(AlertService);
  private readonly modalController = inject(ModalController);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG)();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly eventId = input.required<EventId>();
  readonly performanceId = input.required<PerformanceId>();
  /** Leaves out everything else, promotions as well. */
  readonly onlyShowSinglePriceGroupId = input<PriceGroupId>();

  private readonly isLoaded = this.select(() => PricesSelectors.isLoaded(this.performanceId()));
  private readonly isFetching = this.select(() => PricesSelectors.isFetching(this.performanceId()));
  /**
   * The selector depends on the inputs, so its signal is made inside the computed and read at
   * once, which makes the result follow both the inputs and the store. A single group is wrapped
   * in an array so that the template deals with one shape; an id that the store does not know
   * gives an empty list, and then the state below says why.
   */
  protected readonly prices = computed((): PriceGroup[] => {
    const [performanceId, groupId] = [this.performanceId(), this.onlyShowSinglePriceGroupId()];
    if (groupId === undefined) {
      return this.store.selectSignal(PricesSelectors.selectListPriceGroupsForPerformance(performanceId))();
    }
    // The one that was tapped may as well belong to a promotion.
    const group = this.store.selectSignal(PricesSelectors.selectPriceGroupById(performanceId, groupId))();
    return group ? [group] : [];
  });
  /** Why there are no prices. */
  protected readonly state = computed((): ContentState => {
    // Fetching is asked first, so that a new attempt after a failure shows as loading. When
    // nothing is under way, loaded means that there really are no prices, and not loaded means
    // that the attempt has failed.
    if (this.isFetching()) return 'loading';
    return this.isLoaded() ? 'empty' : 'failed';
  });
  /**
   * Each promotion is copied with the link for the current sales channel added, which leaves the
   * objects in the store untouched. The link is undefined if the promotion has none at all or none
   * for this channel.
   */
  protected readonly promotions = computed(() =>
    this.onlyShowSinglePriceGroupId()
      ? []
      : this.store
          .selectSignal(PromotionSelectors.selectPromotionsForEvent(this.eventId()))()
          .map((promotion) => ({
            ...promotion,
            link: promotion.allQueryItemLinks?.[this.saleschannelConfig.SALESCHANNEL],
          })),
  );

  /** A second tap must not open a second alert over the first. */
  private readonly chooseDateAlone = createRunAlone();

  ngOnInit(): void {
    // Required inputs cannot be read in the constructor yet, so the check waits for this hook.
    // Prices that are loaded already are not requested again.
    if (!this.isLoaded()) this.fetchPrices();
  }

  protected fetchPrices(): void {
    this.store.dispatch(PricesActions.fetch({ performanceId: this.performanceId() }));
  }

  /**
   * Without a choice the modal closes with undefined. The boolean tells whether this call has
   * closed it, and openQueryItemPage relies on that.
   */
  protected dismiss(choice?: PricelistChoice): Promise<boolean> {
    return this.modalController.dismiss(choice);
  }

  protected openDateSelection(promotion: Promotion): Promise<void> {
    return this.chooseDateAlone(async () => {
      const performanceId = await this.chooseDate(promotion);
      // No id comes back when the alert was cancelled or confirmed without a date; the price list
      // then stays open.
      if (performanceId) await this.dismiss({ eventId: this.eventId(), performanceId });
    });
  }

  protected async openQueryItemPage(queryItem: PromotionLinkTarget): Promise<void> {
    // A second tap finds the modal closing already.
    if (await this.dismiss()) this.openPromotionLink(queryItem);
  }

  /**
   * Offers the dates that belong to both the event and the promotion. If the event has the dates
   * 45, 46 and 47 and the promotion names 46 and 47, only these two are listed; 46 is ticked
   * beforehand if the modal was opened for it, and nothing is if it was opened for 45. Without the
   * event in the store no alert appears.
   */
  private async chooseDate({ id }: Promotion): Promise<PerformanceId | undefined> {
    const eventId = this.eventId();
    const event = this.read(EventItemsSelectors.selectEventItem(eventId));
    const ids = this.read(PromotionSelectors.selectPerformanceIds(id, eventId));
    if (!event) return undefined;

    // Labels use the time zone of the event, so that a user elsewhere reads the local time of the
    // performance.
    const { timeZoneId } = event.basicEventInfo;
    const alert = await this.alerts.show({
      cssClass: 'scroll-shadow',
      header: 'performance.pricelist.promotions.toast.title',
      inputs: (event.relevantPerformances ?? [])
        .filter((performance) => ids.includes(performance.id))
        .map((performance) => ({
          type: 'radio',
          label: displayDateInZone({ date: performance.date, timeZoneId, format: 'EEE, ff' }),
          value: performance.id,
          checked: performance.id === this.performanceId(),
          disabled: !isPerformanceBookable(performance),
        })),
      buttons: [
        { text: this.text('button.close'), role: 'cancel' },
        { text: this.text('performance.pricelist.promotions.toast.choosedate'), role: 'confirm' },
      ],
    });
    // With radio inputs Ionic returns the one ticked value instead of an array, and undefined if
    // none is ticked. Closing by the backdrop gives a role other than confirm, so it counts as
    // cancelling.
    const { role, data } = await alert.onDidDismiss<{ values?: PerformanceId }>();
    return role === 'confirm' ? data?.values : undefined;
  }
}
