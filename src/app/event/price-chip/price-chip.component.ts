import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import type { PriceGroup } from '@app/core/records';
import { BookingOptionsStore } from '../booking-options.store';
import { PriceRangePipe } from '../price-range.pipe';

/** From the cheapest to the dearest ticket of a price group. A tap opens its price list. */
@Component({
  selector: 'qz-price-chip',
  imports: [IonIcon, PriceRangePipe, TranslatePipe],
  template: `
    @if (range(); as range) {
      <button type="button" aria-haspopup="dialog" (click)="store.openPriceGroup($event, range.id)">
        {{ range.lowest | priceRange: range.highest : range.currency }}
        <ion-icon
          name="information-circle-outline"
          [attr.aria-label]="'performance.pricelist.title' | translate"
        />
      </button>
    }
  `,
  styleUrl: './price-chip.component.css',
})
export class PriceChipComponent {
  protected readonly store = inject(BookingOptionsStore);

  /** The groups of a package have no ticket prices, and no chip. */
  readonly priceGroup = input<Pick<PriceGroup, 'id'> & Partial<Pick<PriceGroup, 'ticketPrices'>>>();

  /** The ticket categories may come in any order. */
  protected readonly range = computed(() => {
    const { id, ticketPrices } = this.priceGroup() ?? {};
    if (!id || !ticketPrices?.length) return undefined;
    const prices = ticketPrices.map(({ price }) => price);
    return {
      id,
      lowest: Math.min(...prices),
      highest: Math.max(...prices),
      currency: ticketPrices[0].currency,
    };
  });

  constructor() {
    addIcons({ informationCircleOutline });
  }
}
