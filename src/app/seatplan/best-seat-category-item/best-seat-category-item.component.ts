/*
 * Gathers all ways to buy one price category and puts them in order. The inputs and the promotions
 * from the store flow into categoryRows, which returns a first row and the others. As these
 * sources are signals, the rows and the sold-out state follow each change of them. The component
 * keeps no choice of its own: a ticket leaves through addToCart.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type {
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  PromotionId,
  QuotaId,
  TicketPrice,
} from '@app/core/records';
import { SeatState } from '@app/core/records';
import { injectSelect } from '@app/store/inject-select';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { BestSeatPriceItemComponent } from '../best-seat-price-item/best-seat-price-item.component';
import type { BestSeatTicket } from '../best-seat-ticket';
import { categoryRows } from './category-rows';

/** One price category. It unfolds to show all ways to buy it. */
@Component({
  selector: 'qz-best-seat-category-item',
  imports: [BestSeatPriceItemComponent, IonAccordion, IonItem, IonLabel, TranslatePipe],
  templateUrl: './best-seat-category-item.component.html',
  styleUrl: './best-seat-category-item.component.css',
  host: {
    role: 'group',
    '[attr.aria-label]': 'ticketPrice().ticketCategory',
    '[style.--category-color]': 'overrideSeatColor || ticketPrice().color',
  },
})
export class BestSeatCategoryItemComponent {
  private readonly select = injectSelect();
  /**
   * Read once, when the component is created. If it is empty, the host binding takes the colour of
   * the category.
   */
  protected readonly overrideSeatColor =
    inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.seatplan?.overrideSeatColor;

  readonly performanceId = input.required<PerformanceId>();
  readonly quotaId = input<QuotaId>();
  /**
   * An id that no price group with this category has is no error: categoryRows then falls back to
   * the default group.
   */
  readonly highlightPriceRuleGroupId = input<PriceGroupId>();
  /** The category's price in the default price group. */
  readonly ticketPrice = input.required<TicketPrice>();
  readonly priceGroups = input.required<readonly PriceGroup[]>();
  readonly highlightPromotionId = input<PromotionId>();

  readonly addToCart = output<BestSeatTicket>();

  /**
   * The inputs are read inside the function, because a required input throws when it is read while
   * the fields are still being initialised.
   */
  private readonly promotions = this.select(() =>
    PromotionSelectors.selectPromotionsForPerformanceWithTicketCategoryId(
      this.performanceId(),
      this.ticketPrice().ticketCategoryId,
      this.quotaId(),
    ),
  );
  protected readonly rows = computed(() =>
    categoryRows({
      ticketPrice: this.ticketPrice(),
      priceGroups: this.priceGroups(),
      promotions: this.promotions(),
      priceGroupId: this.highlightPriceRuleGroupId(),
      promotionId: this.highlightPromotionId(),
    }),
  );
  /**
   * The first row speaks for the whole category. Without a first row the category doesn't count as
   * sold out.
   */
  protected readonly isSoldOut = computed(() => this.rows().first?.ticketPrice.seatState === SeatState.FULL);
}
