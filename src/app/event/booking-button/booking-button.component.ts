/*
 * Shows a booking button whose label and state come from the store, and hands a tap back to that
 * store. The two inputs narrow the booking to a promotion or a price group; with neither, the
 * chosen date is booked as it is.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import type { PriceGroup, Promotion } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { BookingOptionsStore } from '../booking-options.store';

/** Books the chosen date: at the regular price, or as the card around the button offers it. */
@Component({
  selector: 'qz-booking-button',
  imports: [IonButton, SafeHtmlPipe, TranslatePipe],
  template: `
    @let labels = button();
    <ion-button [disabled]="labels.disabled" (click)="book()">
      <span
        [innerHTML]="labels.primaryLabel | translate: labels.primaryLabelTranslateParams | safeHtml"
      ></span>
    </ion-button>
    @if (labels.secondaryLabel; as label) {
      <small [innerHTML]="label | translate: labels.secondaryLabelTranslateParams | safeHtml"></small>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 8px;
      align-items: flex-end;
      text-align: end;
    }

    small {
      color: var(--ion-color-medium);
      font-size: 0.875rem;
    }
  `,
})
export class BookingButtonComponent {
  protected readonly store = inject(BookingOptionsStore);

  readonly promotion = input<Promotion>();
  readonly priceListGroup = input<PriceGroup>();

  /**
   * The quotas of the promotion win over the quota of the price group, and with neither the list
   * is empty. A promotion with an empty list of quotas doesn't fall back to the group, as `??`
   * only replaces a missing list.
   */
  protected readonly button = computed(() => {
    const quotaId = this.priceListGroup()?.quotaId;
    return this.store.getBookingButton(this.promotion()?.quotaIds ?? (quotaId ? [quotaId] : []));
  });

  protected book(): void {
    const eventId = this.store.eventId();
    // Without an event there is nothing to book, and the tap has no effect.
    if (!eventId) return;
    this.store.checkBookingPreConditions({
      eventId,
      performance: this.store.performance(),
      promotion: this.promotion(),
      priceListGroup: this.priceListGroup(),
    });
  }
}
