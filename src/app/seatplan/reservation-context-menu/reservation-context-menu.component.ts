/*
 * Shows what a customer can set around a reservation, such as the number of tickets, the quota and
 * the promotion whose seats are highlighted, along with the prices. Everything shown derives from
 * the inputs and the sales channel's configuration. Choices leave in two ways: quotas and numbers
 * of tickets go to the parent as outputs, while seat filters and the refusal of further tickets go
 * to the store. Choosing a quota or a filter first closes the menu and waits for that, so the
 * effect appears on the uncovered page.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { MenuController } from '@ionic/angular/menu-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type {
  EventItem,
  Performance,
  PerformanceId,
  PerformanceReservationState,
  PriceGroup,
  Promotion,
  PromotionId,
  Quota,
  QuotaId,
} from '@app/core/records';
import { maxTicketsInCart, NO_QUOTA, SeatplanType } from '@app/core/records';
import { TicketPricesComponent } from '@app/event/ticket-prices/ticket-prices.component';
import { GetDefaultPriceGroupPipe } from '@app/shared/pipes/get-default-price-group.pipe';
import { GetListPriceGroupsPipe } from '@app/shared/pipes/get-list-price-groups.pipe';
import { GetNonDefaultPriceGroupsPipe } from '@app/shared/pipes/get-non-default-price-groups.pipe';
import { MergeTicketCategoriesWithSameNamePipe } from '@app/shared/pipes/merge-ticket-categories-with-same-name.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectRead } from '@app/store/inject-read';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { injectRefuseTicket } from '../inject-refuse-ticket';
import { NumberOfTicketsComponent } from '../number-of-tickets/number-of-tickets.component';
import type { QuotaChoice } from '../quota-choice';
import { availableQuotas, hasRegularSeats } from '../quota-options';

/** What shapes a reservation besides its seats, in the menu at the side. */
@Component({
  selector: 'qz-reservation-context-menu',
  imports: [
    GetDefaultPriceGroupPipe,
    GetListPriceGroupsPipe,
    GetNonDefaultPriceGroupsPipe,
    IonAccordion,
    IonAccordionGroup,
    IonItem,
    IonLabel,
    IonRadio,
    IonRadioGroup,
    MergeTicketCategoriesWithSameNamePipe,
    NumberOfTicketsComponent,
    SafeHtmlPipe,
    TicketPricesComponent,
    TranslatePipe,
  ],
  templateUrl: './reservation-context-menu.component.html',
  styleUrl: './reservation-context-menu.component.css',
})
export class ReservationContextMenuComponent {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly refuseTicket = injectRefuseTicket();
  private readonly menuController = inject(MenuController);
  /**
   * The configuration is read once, when the menu is created, and later changes to it are not
   * followed. It has to stand above the fields that take their values from it.
   */
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG)();

  readonly menuId = input.required<string>();
  readonly eventItem = input<EventItem>();
  readonly performance = input<Performance>();
  readonly quotas = input<readonly Quota[]>([]);
  readonly promotions = input<readonly Promotion[]>([]);
  readonly reservationState = input<PerformanceReservationState>();
  readonly priceGroups = input<readonly PriceGroup[]>([]);
  readonly numberOfTickets = input<number>();
  readonly highlightSeatsWithPromotionId = input<PromotionId>();
  readonly selectedQuotaId = input<QuotaId>();
  /** The menu lies beside a plan. */
  readonly hasPlan = input(false, { transform: booleanAttribute });

  /**
   * Goes out after the menu has closed, and only if both the event and the performance were known
   * at the tap.
   */
  readonly qzSelectQuota = output<QuotaChoice>();
  /**
   * Asks for more tickets if increment is true and for fewer otherwise. The number itself belongs
   * to the parent and comes back through numberOfTickets.
   */
  readonly qzChangeNumberOfPersons = output<{ performanceId: PerformanceId; increment: boolean }>();

  /**
   * A template can reach only members of its class, so the imported constant is repeated here.
   */
  protected readonly NO_QUOTA = NO_QUOTA;
  protected readonly icons = this.saleschannelConfig.APP_CONFIG.icons;
  protected readonly seatplanConfig = this.saleschannelConfig.APP_CONFIG.pages.seatplan;
  protected readonly mergesCategories =
    this.saleschannelConfig.APP_CONFIG.pages.reservationContextMenu?.mergeTicketCategoriesWithSameName;
  /** All of them begin open. */
  protected readonly sections = ['numberOfPersons', 'quotas', 'promotions', 'seatTypes', 'prices'];

  protected readonly availableQuotas = computed(() => availableQuotas(this.quotas(), this.performance()));
  protected readonly hasRegularSeats = computed(() => hasRegularSeats(this.performance()));
  /**
   * Stays undefined until a reservation with a seat gap configuration has arrived, which counts as
   * a no.
   */
  protected readonly userDecidesTicketAmount = computed(
    () => this.reservationState()?.selected?.seatGapConfiguration?.userDecidesTicketAmount,
  );
  /**
   * Looks at what the reservation requires, whether or not the promotion is among those offered.
   * An empty list counts like a missing one.
   */
  protected readonly hasRequiredPromotions = computed(
    () => !!this.reservationState()?.selected?.requiredPromotions?.length,
  );
  /** Only a plan that is drawn whole can show which seats a promotion is for. */
  protected readonly canShowSeats = computed(
    () => this.hasPlan() && this.performance()?.seatplanType === SeatplanType.SIMPLE,
  );

  protected availableSeatColor(defaultGroup?: PriceGroup): string {
    // A colour can stand for all available seats only if there is a single price. With two prices
    // of different colours neither would be right, so none is taken.
    const onlyPrice = defaultGroup?.ticketPrices.length === 1 ? defaultGroup.ticketPrices[0] : undefined;
    // A configured colour comes first, then that of the only price. A group with one blue price
    // gives blue, one with several prices gives black, and so does a missing group.
    return this.seatplanConfig?.overrideSeatColor ?? onlyPrice?.color ?? 'black';
  }

  /**
   * Without an argument the call means fewer tickets.
   */
  protected changeNumberOfPersonsHandler(increment = false): void {
    const performanceId = this.performance()?.id;
    if (!performanceId) return;
    // The maximum is read at each tap, as it can change while the menu is open. The general one
    // applies if the store has none for this performance.
    const { maxTicketsInCart: most = maxTicketsInCart } = this.read(
      CartSelectors.selectCartPreferences(performanceId),
    );
    // With 4 tickets and a maximum of 4, a further one is refused with a message and the parent
    // hears nothing. A missing number counts as 0. Fewer tickets are passed on without regard to
    // the maximum.
    if (increment && (this.numberOfTickets() ?? 0) >= most) this.store.dispatch(this.refuseTicket(most));
    else this.qzChangeNumberOfPersons.emit({ performanceId, increment });
  }

  protected async selectQuotaHandler(quotaId: QuotaId): Promise<void> {
    // Both values are taken before the wait, so that the choice belongs to the performance it was
    // made for, even if the inputs change while the menu closes.
    const [eventItem, performance] = [this.eventItem(), this.performance()];
    // The parent starts checking the quota when it hears of it, so the menu has to be gone by
    // then.
    await this.dismiss();
    if (eventItem && performance) {
      this.qzSelectQuota.emit({ quotaId, eventId: eventItem.id, performance });
    }
  }

  /** Without a promotion all seats show alike again. */
  protected async filterSeats(promotionId?: PromotionId): Promise<void> {
    // The performance is held from before the wait, like the quota choice above. Without one the
    // menu still closes, but no filter is set.
    const performance = this.performance();
    await this.dismiss();
    if (!performance) return;
    const [performanceId, quotaId] = [performance.id, this.selectedQuotaId()];
    // The promotion may be undefined, which lifts the filter. The quota goes along as it is
    // selected once the menu has closed.
    this.store.dispatch(SeatplanActions.filterSeats({ promotionId, performanceId, quotaId }));
  }

  /**
   * Both callers wait for the closing but ignore the result, so a menu that was not open does not
   * hold up the choice.
   */
  private dismiss(): Promise<boolean> {
    return this.menuController.close(this.menuId());
  }
}
