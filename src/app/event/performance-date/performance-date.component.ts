/*
 * Derives from an event, one of its performances and the current time what the template shows
 * about that date. The values are computed signals, so they follow when an input changes. Lottery
 * and presale are judged against the same now, which the parent passes in; the component reads no
 * clock itself. A tap leads to book, which tells the parent through qzBook and carries no data.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { castLine } from '@app/catalogue/cast-line';
import { presaleStart } from '@app/catalogue/presale-start';
import type { EventItem, Performance } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { LotteryPreorderStatusComponent } from '@app/lottery/lottery-preorder-status/lottery-preorder-status.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { isPreOrderAvailable } from '@app/shared/pipes/pre-order-available.pipe';
import { DateBlockComponent } from '../date-block/date-block.component';

/** One date in the list of an event's dates: who plays, and what is on offer. */
@Component({
  selector: 'qz-performance-date',
  imports: [
    DateBlockComponent,
    DateDisplayComponent,
    IonIcon,
    IonItem,
    IonLabel,
    LotteryPreorderStatusComponent,
    TranslatePipe,
  ],
  templateUrl: './performance-date.component.html',
  styleUrl: './performance-date.component.css',
})
export class PerformanceDateComponent {
  readonly eventItem = input.required<EventItem>();
  readonly performance = input.required<Performance>();
  readonly now = input.required<DateTime>();
  readonly qzBook = output();

  protected readonly timeZoneId = computed(() => this.eventItem().basicEventInfo.timeZoneId);
  protected readonly cast = computed(() => castLine(this.performance().persons));
  /**
   * Somebody who already has an active pre-order is not offered the lottery again.
   */
  protected readonly hasOpenLottery = computed(
    () => !this.performance().activePreOrder && isPreOrderAvailable(this.performance(), this.now()),
  );
  protected readonly presale = computed(() => {
    const { presalesStart } = this.performance();
    // Both sides are milliseconds since the epoch, so zones play no part in the comparison. A
    // start equal to now counts as begun, and a missing or unreadable date gives no note, as NaN
    // is greater than nothing. With now at 1 March 12:00 UTC, a start on 5 March passes.
    return presalesStart && Date.parse(presalesStart) > this.now().valueOf()
      ? presaleStart(presalesStart, this.timeZoneId())
      : undefined;
  });

  protected book(): void {
    this.qzBook.emit();
  }
}
