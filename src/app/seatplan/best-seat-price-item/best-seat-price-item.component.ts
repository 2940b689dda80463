/*
 * Shows what one ticket costs and emits it when the button is tapped. Label, price and sold-out
 * state are computed from the inputs, so nothing has to be kept in step by hand. A promotion takes
 * its price from one of the performance's price groups, while the emitted ticket names the price
 * group of the row itself. What becomes of the ticket is up to the parent.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import type { PriceGroup, Promotion, TicketPrice } from '@app/core/records';
import { SeatState, withFee } from '@app/core/records';
import { PriceRangePipe } from '@app/event/price-range.pipe';
import type { BestSeatTicket } from '../best-seat-ticket';

/** One way to buy a ticket of a price category. */
@Component({
  selector: 'qz-best-seat-price-item',
  imports: [IonButton, IonIcon, PriceRangePipe, TranslatePipe],
  template: `
    @let amount = price();
    @let priceText = amount === undefined ? '' : (amount | priceRange: amount : ticketPrice().currency);
    <p>
      <strong>{{ label() }}</strong>
      {{ priceText }}
    </p>
    <ion-button
      fill="outline"
      shape="round"
      [disabled]="isSoldOut()"
      [attr.aria-label]="
        ('button.add' | translate) +
        ', ' +
        ticketPrice().ticketCategory +
        ', ' +
        label() +
        (priceText ? ', ' + priceText : '')
      "
      (click)="addTicket($event)"
    >
      <ion-icon slot="icon-only" name="add" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      gap: 16px;
      align-items: center;
      min-height: 56px;
    }

    p {
      flex: 1;
      min-width: 0;
      margin: 0;
      line-height: 1.4;
      overflow-wrap: break-word;
      hyphens: auto;
    }

    strong {
      display: block;
      font-weight: 500;
    }

    ion-button {
      flex: none;
      width: 44px;
    }
  `,
})
export class BestSeatPriceItemComponent {
  readonly ticketPrice = input.required<TicketPrice>();
  readonly promotion = input<Promotion>();
  /** The performance's price groups. One of them tells what a promotion costs. */
  readonly priceGroups = input.required<readonly PriceGroup[]>();
  readonly priceGroup = input.required<PriceGroup>();

  readonly qzAddTicket = output<BestSeatTicket>();

  protected readonly isSoldOut = computed(() => this.ticketPrice().seatState === SeatState.FULL);
  /**
   * The most specific name wins. Only a missing label is passed over, whereas an empty one would
   * be shown as it is.
   */
  protected readonly label = computed(
    () =>
      this.promotion()?.promotionLabel ?? this.ticketPrice().priceGroupLabel ?? this.priceGroup().groupName,
  );
  /** With its fee. A promotion may be cheaper in some categories than in others. */
  protected readonly price = computed(() => {
    const [ticketPrice, promotion] = [this.ticketPrice(), this.promotion()];
    if (!promotion) return withFee(ticketPrice.price, ticketPrice);
    // The first group that lists the promotion counts. Groups without any promotionIds are passed
    // over.
    const group = this.priceGroups().find(({ promotionIds }) => promotionIds?.includes(promotion.id));
    const price = group?.ticketPrices.find(
      ({ ticketCategoryId }) => ticketCategoryId === ticketPrice.ticketCategoryId,
    );
    // The price for this very category goes before the group's minimum. A price of 0 is kept, as
    // only a missing one falls through.
    const amount = price?.price ?? group?.minSalesPriceBrutto;
    // Undefined leaves the price out of both the text and the button's label. The fee belongs to
    // the price that was found, or else to the regular ticket: a minimum of 10 with a fee of 1.5
    // on top gives 11.50.
    return amount === undefined ? undefined : withFee(amount, price ?? ticketPrice);
  });

  constructor() {
    // The template names the icon by a string, so its picture has to be registered under that
    // name.
    addIcons({ add });
  }

  /** The row around the button may have a tap of its own. */
  protected addTicket(tap: Event): void {
    // The tap is stopped before the sold-out check, so a tap that adds nothing doesn't reach the
    // row either.
    tap.stopPropagation();
    tap.preventDefault();
    if (this.isSoldOut()) return;
    // The price group is that of the row, also with a promotion. The group that told the
    // promotion's price isn't part of the ticket.
    this.qzAddTicket.emit({
      ticketCategoryId: this.ticketPrice().ticketCategoryId,
      priceGroupId: this.priceGroup().id,
      promotionId: this.promotion()?.id,
    });
  }
}
