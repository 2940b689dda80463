/*
 * Prepares the narrow card. A table turns the seat state into a label, and the head counts are
 * worked out independently of it, so the demand chips can put the word before the numbers.
 */
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SeatState } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { DemandChipsComponent } from '../demand-chips/demand-chips.component';
import { attendanceCounts } from '../event-chips';
import { EventItemBase } from '../event-item-base';
import { EventTagsComponent } from '../event-tags/event-tags.component';

/**
 * A state that isn't listed has no label, which leaves the place to the numbers.
 */
const DEMAND_LABELS: Partial<Record<SeatState, string>> = {
  [SeatState.LOW]: 'performance.popular',
  [SeatState.FULL]: 'performance.sold-out',
};

/** A narrow card for rows, all of whose texts stand under the picture. */
@Component({
  selector: 'qz-event-item-text-inside',
  imports: [
    DateDisplayComponent,
    DemandChipsComponent,
    EventTagsComponent,
    ImageComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './event-item-text-inside.component.html',
  styleUrls: ['../../../shared/card-button.css', './event-item-text-inside.component.css'],
  host: { '[style.--image-height.px]': 'config()?.imageHeight ?? 190' },
})
export class EventItemTextInsideComponent extends EventItemBase {
  protected readonly look = computed(() => this.cardConfig('eventItemTextInside'));
  /**
   * No state, as before the item arrives or during a lottery, is read as ENOUGH, which the table
   * lacks, so there is no label.
   */
  protected readonly demandLabel = computed(() => DEMAND_LABELS[this.seatState() ?? SeatState.ENOUGH]);
  /**
   * Unlike on the large card, a 0 that reaches the limit stays.
   */
  protected readonly counts = computed(() =>
    attendanceCounts(this.item()?.additionalEventInfo, this.saleschannelConfig().APP_CONFIG),
  );
}
