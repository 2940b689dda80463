/*
 * Adds the cast to what the base class derives from the selected performance and renders it with a
 * template of its own. It therefore brings its own imports instead of the shared card list, and
 * has no `lotteryNote`.
 */
import { Component, computed } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { LotteryPreorderStatusComponent } from '@app/lottery/lottery-preorder-status/lottery-preorder-status.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { castLine } from '../../cast-line';
import { CalendarListEventItemBase } from '../calendar-list-event-item-base';

/** A line of text alone: the title large, then who plays and what is on offer. */
@Component({
  selector: 'qz-calendar-list-event-item-glimmer',
  imports: [DateDisplayComponent, IonIcon, LotteryPreorderStatusComponent, SafeHtmlPipe, TranslatePipe],
  templateUrl: './calendar-list-event-item-glimmer.component.html',
  styleUrls: [
    '../../../shared/card-button.css',
    '../ruled-row.css',
    './calendar-list-event-item-glimmer.component.css',
  ],
})
export class CalendarListEventItemGlimmerComponent extends CalendarListEventItemBase {
  /**
   * Follows the `item` input; without a performance `castLine` gets undefined. The spec's Ann, Ben
   * (type OTHER) and Cem come out as 'Ann, Ben; Cem'.
   */
  protected readonly cast = computed(() => castLine(this.item()?.selectedPerformance?.persons));
}
